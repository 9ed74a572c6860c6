#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class ProgressBar;
class TweenScale;
} // namespace engine

namespace game {

class WorldInfoScript;

// The progress of an act's mission, on the panel over the story's map: a bar with a lamp for each quest, and a chest
// that opens when all are done.
class RewardSummaryScript : public Component {
public:
    // Set by the template.
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Object> BoxLock, BoxUnLock; // the closed and the open chest
    std::vector<Ref<Object>> NumbersOff, NumbersOn; // dark lamps, and lit lamps that show how many quests are done
    Ref<Object> Disable; // shown in place of this object while the act has no mission
    Ref<TweenScale> twwnScale; // makes the open chest pulse

    void Initialize(); // only the first call has an effect
    void ActiveShow(bool bActive);
    void CalculatValue(); // updates the bar, the lamps and the chest for the panel's act and difficulty

    float RewardProgressValue() const; // 0 to 1; -1 without a bar
    void RewardProgressValue(float value);

    void onStarted() override { CalculatValue(); }
    void onFrame() override;
    void onDisabled() override { PreAct = 0; } // so that onFrame updates the progress when this object is shown again

private:
    bool ExceptionCheck();
    void CheckData();
    void PlayTween();
    void StopTween();

    Ref<WorldInfoScript> WorldInfo;
    bool bInitialize = false, bPlayTween = false;
    int PreAct = 0, PreChapter = 0;
    DUNGEON_DIFFICULTY PreDifficult{};
};

} // namespace game
