#pragma once

#include <optional>
#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

struct QuestInformation;

// A row of a list of quests.
class QuestInfoSlot : public Component {
public:
    // Set by the template.
    Ref<Label> questCategoryLabel; // the name of the quest
    Ref<Label> questRequireCount;
    Ref<Label> summary; // optional: what the player has to do
    Ref<Label> in_ProgressLabel, completedLabel, finishLabel; // the state of the quest: at most one is shown
    Ref<Object> newObj;
    Ref<Object> clearObj; // the button that collects the reward
    Ref<Object> disable; // covers the row when the reward was collected
    Ref<Object> shortcut; // the button that leads to where the quest is done
    Ref<Object> slotSelected;
    Ref<Object> lockTooltip; // optional: shows why the quest cannot be done yet
    Ref<Label> lockTooltipLabel;

    Shared<QuestInformation> questInfo;

    void Initialize(const Shared<QuestInformation>& quest);
    void ShowReceiveBtn();
    void ShowNew(bool on);
    void ShowSelectMarker(bool on);
    void ShowLockTooltip(const std::string& why); // shows the reason for two seconds
    void HideLockTooltip();

    void onCreated() override;

private:
    std::optional<Color> nameColor, countColor; // colours of the labels for unfinished quests
};

} // namespace game
