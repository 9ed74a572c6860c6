#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// Marks a button that a beginner should press next. Screens call Initialize() when they open or change.
class TutorialGuideMaker : public Component {
public:
    MEMBER_ENUM(CONDITION, ADVENTURE, SUMMON_SHOP, RESULT_TOLOBBY)

    CONDITION Condition = CONDITION::ADVENTURE;
    bool ForcedDisable = false; // the player doesn't need the mark any more

    void Initialize(); // shows or hides the mark
    bool CheckCondition();
    void onFrame() override; // hides the mark while a tutorial is on the screen, since that shows its own hand
};

} // namespace game
