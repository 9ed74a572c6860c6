#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Scenery behind a panel of the lobby, with its own camera and light: a hall, a tower, a camp. While the scenery is
// open, its camera replaces the lobby's. If several LobbyPlaces are open, only the last one is visible. The light has
// to be a child of the camera, so that both are hidden together.
//
// The template lies in the same folder as the panel's template, and is listed in PrefabLoadingManager with
// bUnderUICamera=false. Put the scenery some hundred metres away from the town, but less than 2000: farther away,
// Backdrop creates the scenery of other screens.
class LobbyPlace : public Component {
public:
    Ref<Object> view; // the camera; hidden while another LobbyPlace covers this one
    bool isBelow = false; // true: all other LobbyPlaces cover this one, even if they opened earlier
    Ref<Object> screen; // the widgets in front of the scenery; hidden together with `view`

    void onEnabled() override;
    void onDisabled() override;

private:
    bool Contains(const LobbyPlace& place) const;
    static void ShowLast();
    static inline std::vector<Ref<LobbyPlace>> places; // all that are open; only the last one is visible
};

} // namespace game
