#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// Marks a numbered place of a zone scene where units stand at the start.
class CharacterPlace : public Component {
public:
    MEMBER_ENUM(EPLACE_TYPE, PLAYER, ENEMY, ARENA_ENEMY);
    EPLACE_TYPE PlaceType{};
    int PlaceIndex = 0;
};

} // namespace game
