#include "client/ui/Backdrop.h"

#include <algorithm>
#include <vector>

#include "client/presentation/FreeView.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"

namespace game {

// Returns a free position for the scenery of a screen, and reserves it until `taker` is destroyed. Several screens can
// be open at once, and no camera may see the scenery of another screen.
static Vector3 takeSpot(Object& taker) {
    static std::vector<Ref<Object>> takers; // one for each spot; null: the spot is free
    constexpr float first = 2000, apart = 500; // metres: x of the first spot, and distance between the spots
    auto spot = std::ranges::find(takers, nullptr);
    if (spot == takers.end()) spot = takers.emplace(spot);
    *spot = taker;
    return {first + apart * static_cast<float>(spot - takers.begin()), 0, 0};
}

void Backdrop::make() {
    if (shown || !place) return;
    shown = clone(*place);
    shown->transform().setPosition(takeSpot(*shown));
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

void Backdrop::onDestroyed() { // a screen that was prepared but never shown gets no onDisabled
    if (shown) shown->destroy();
}

REGISTER(Backdrop, FullScreen) { FIELDS(place); }

} // namespace game
