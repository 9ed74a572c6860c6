#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// Marks a button that a beginner should press next. Screens send it "Initialize" when they open or change.
class TutorialGuideMaker : public Component {
public:
    MEMBER_ENUM(CONDITION, ADVENTURE, SUMMON_SHOP, RESULT_TOLOBBY)

    CONDITION Condition = CONDITION::ADVENTURE;
    bool ForcedDisable = false; // it has served its purpose

    void Initialize(); // shows or hides it
    bool CheckCondition();
    void onFrame() override; // a lesson has a hand of its own
};

} // namespace game
