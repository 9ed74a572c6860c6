#pragma once

#include "client/battle/blows/AI_Base.h"

namespace game {

// The AI of a tower. Shows its Indicator while a skill charges and while it is cast.
class AI_Tower : public AI_Base {
public:
    Ref<Object> Indicator;

protected:
    Task<> PlaySkill(int slotNo, float coolTime, AggroType aggroType) override;
};

} // namespace game
