#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace game {

// Shows icons over the head of a unit for the states that it is in, at most one of each type.
class EffectCharacterState final : public Component {
public:
    MEMBER_ENUM(TYPE, Null, Groggy, SpeedUp, Aggro, Defense, AttackUp, Vengeance);

    std::vector<Ref<Object>> characterStateEffectPrefabs; // templates, for example "Effect_CharacterState_Groggy"

    void Create(TYPE type, Vector3 position);
    void End(TYPE type);

private:
    OrderedMap<TYPE, Ref<Object>> effects;
};

} // namespace game
