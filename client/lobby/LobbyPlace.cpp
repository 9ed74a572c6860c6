#include "client/lobby/LobbyPlace.h"

#include "client/lobby/WorldMapScript.h"
#include "engine/widgets/Set.h"

namespace game {

void LobbyPlace::onEnabled() {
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
