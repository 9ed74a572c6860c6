#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace game {

// Shows icons of states over the head of a unit, one of each type at a time.
class EffectCharacterState final : public Component {
public:
    MEMBER_ENUM(TYPE, Null, Groggy, SpeedUp, Aggro, Defense, AttackUp, Vengeance);

    std::vector<Ref<Object>> characterStateEffectPrefabs; // named "Effect_CharacterState_" and the type

    void Create(TYPE type, Vector3 position);
    void End(TYPE type);

private:
    OrderedMap<TYPE, Ref<Object>> effects;
};

} // namespace game
