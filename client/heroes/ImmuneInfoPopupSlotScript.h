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

// An effect that does nothing to a monster: its sign and its name.
class ImmuneInfoPopupSlotScript : public Component {
public:
    Ref<Sprite> sprite; // of the atlas "BattleHUD"
    Ref<Label> title;

    void Initialize(ImmuneType type);
    // The number of the sign "Debuff_004"; 0 for kinds that players are not told of.
    static int GetImmuneNumber(ImmuneType type);
    static std::vector<ImmuneType> Told(int flags); // the others
};

} // namespace game
