#include "client/lobby/LobbyPlace.h"

#include <algorithm>

#include "client/lobby/WorldMapScript.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

// Whether `place` is below `view` or `screen`, so that hiding them also hides `place`.
bool LobbyPlace::Contains(const LobbyPlace& place) const {
    return (view && place.object().isBelow(*view)) || (screen && place.object().isBelow(*screen));
}

void LobbyPlace::onEnabled() {
    std::erase(places, nullptr);
    if (Contains(*this)) {
        log::error("{0} cannot stand below its own view", object().path());
        view = screen = nullptr;
    }
    if (std::ranges::any_of(places, [this](auto& place) { return place->Contains(*this); }))
        return log::error("{0} cannot stand below the view of another place", object().path());
    places.emplace(isBelow ? places.begin() : places.end(), *this);
    ShowLast();
}

void LobbyPlace::onDisabled() {
    std::erase_if(places, [this](const Ref<LobbyPlace>& place) { return !place || place == this; });
    ShowLast();
}

void LobbyPlace::ShowLast() {
    std::erase(places, nullptr);
    for (auto& place : places) {
        const bool isSeen = place == places.back();
        setShown(place->view, isSeen);
        setShown(place->screen, isSeen);
    }
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript())
        if (Object* camera = lobby->GetMainCamera()) camera->show(places.empty());
}

REGISTER(LobbyPlace, Component) { FIELDS(view, isBelow, screen); }

} // namespace game
