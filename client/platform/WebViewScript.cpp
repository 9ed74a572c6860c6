#include "client/platform/WebViewScript.h"

#include "client/platform/PlatformScript.h"
#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"

namespace game {

void WebViewScript::onStarted() {
    if (Object* title = object().find("TitleLabel")) setText(title->component<Label>(), Subject);
    OnOpen();
}

void WebViewScript::OnOpen() {
    Object* place = object().find("ViewRect");
    TextureWidget* frame = place ? place->component<TextureWidget>() : nullptr;
    if (!frame) return;
    const Rect rect = Touches::screenRect(*frame);
    PlatformScript::OpenWebView(URL, static_cast<int>(rect.x),
                                Graphics::height() - static_cast<int>(rect.y + rect.height),
                                static_cast<int>(rect.x + rect.width) - 1,
                                Graphics::height() - static_cast<int>(rect.y) - 1);
}

void WebViewScript::OnClose() {
    PlatformScript::CloseWebView();
    object().destroy();
}

REGISTER(WebViewScript, Component) {
    FIELDS(Subject); // URL is left out: a template must not choose the page
    OPERATIONS(OnClose, OnOpen);
}

} // namespace game
