#include "client/ui/Backdrop.h"

#include "client/presentation/FreeView.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"

namespace game {

void Backdrop::make() {
    if (shown || !place) return;
    shown = clone(*place);
    shown->transform().setPosition({900, 0, 0});
}

bool Backdrop::prepare() {
    if (!shown) {
        make();
        if (shown) shown->hide();
    }
    return !shown || engine::prepare(*shown);
}

void Backdrop::onEnabled() {
    FullScreen::onEnabled();
    make();
    if (!shown) return;
    shown->show();
    if (auto* view = object().component<FreeView>()) view->camera = shown->below<Camera>();
}

void Backdrop::Centre(std::string_view part) {
    if (auto* view = object().component<FreeView>()) view->subject = shown ? shown->find(part) : nullptr;
}

void Backdrop::onDisabled() {
    if (shown) shown->destroy();
    FullScreen::onDisabled();
}

void Backdrop::onDestroyed() { // prepared, but never shown
    if (shown) shown->destroy();
}

REGISTER(Backdrop, FullScreen) { FIELDS(place); }

} // namespace game
