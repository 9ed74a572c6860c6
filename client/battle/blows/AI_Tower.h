#pragma once

#include "client/battle/blows/AI_Base.h"

namespace game {

// Shows a sign while it casts.
class AI_Tower : public AI_Base {
public:
    Ref<Object> Indicator;

protected:
    Task<> PlaySkill(int slotNo, float coolTime, AggroType aggroType) override;
};

} // namespace game
