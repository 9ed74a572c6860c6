#include "client/platform/WebViewScript.h"

#include "client/platform/PlatformScript.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

void WebViewScript::onStarted() {
    if (Object* title = object().find("TitleLabel")) setText(title->component<Label>(), Subject);
    Object* place = object().find("ViewRect");
    TextureWidget* frame = place ? place->component<TextureWidget>() : nullptr;
    Camera* camera = object().below<Camera>();
    if (!frame || !camera) return;
    const Rect rect = frame->rect();
    auto pixel = [&](float x, float y) { return camera->worldToScreen(place->transform().toWorld({x, y, 0})); };
    const Vector3 lower = pixel(rect.x, rect.y), upper = pixel(rect.x + rect.width, rect.y + rect.height);
    PlatformScript::OpenWebView(URL, static_cast<int>(lower.x), Graphics::height() - static_cast<int>(upper.y),
                                static_cast<int>(upper.x) - 1, Graphics::height() - static_cast<int>(lower.y) - 1);
}

void WebViewScript::OnClose() {
    PlatformScript::CloseWebView();
    object().destroy();
}

REGISTER(WebViewScript, Component) {
    FIELDS(Subject); // not URL: a template must not choose the page
    OPERATIONS(OnClose);
}

} // namespace game
