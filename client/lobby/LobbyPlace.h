#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A place in the world behind a panel of the lobby, with a camera and a light of its own: a hall, a tower, a camp. While
// it is shown, its camera replaces the lobby's. If a place opens over another, only the last one is seen: its light lies
// below its camera, so that both go together.
//
// The template lies in the folder of the panel and is listed in PrefabLoadingManager with bUnderUICamera=false. Give it a
// place of its own, hundreds of metres away from the town; from 2000 metres on stand the places of Backdrops.
class LobbyPlace : public Component {
public:
    Ref<Object> view; // the camera. No place may stand below it
    bool isBelow = false; // other places cover it, also those that were shown before
    Ref<Object> screen; // what stands before the place: hidden while another place covers it. Set by the panel

    void onEnabled() override;
    void onDisabled() override;

private:
    bool Hides(const LobbyPlace& place) const; // when it is covered
    static void ShowLast();
    static inline std::vector<Ref<LobbyPlace>> places; // those that are shown, the last one on top
};

} // namespace game
