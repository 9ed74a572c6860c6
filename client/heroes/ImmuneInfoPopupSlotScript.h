#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

// A row in the list of immunities: icon and name of an effect that can't harm a monster.
class ImmuneInfoPopupSlotScript : public Component {
public:
    Ref<Sprite> sprite; // an icon of the atlas "BattleHUD"
    Ref<Label> title;

    void Initialize(ImmuneType type);
    // Returns the number of the icon, such as 4 for "Debuff_004", or 0 for immunities that are not shown to players.
    static int GetImmuneNumber(ImmuneType type);
    static std::vector<ImmuneType> Told(int flags); // the immunities in `flags` that are shown to players
};

} // namespace game
