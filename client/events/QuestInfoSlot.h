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
    Ref<Label> questCategoryLabel; // the name
    Ref<Label> questRequireCount;
    Ref<Label> summary; // optional: what is to be done
    Ref<Label> in_ProgressLabel, completedLabel, finishLabel; // one of them says how it stands
    Ref<Object> newObj;
    Ref<Object> clearObj; // takes the reward
    Ref<Object> disable; // lies over a finished quest
    Ref<Object> shortcut; // leads to where the quest is done
    Ref<Object> slotSelected;
    Ref<Object> lockTooltip; // optional, with its text
    Ref<Label> lockTooltipLabel;

    Shared<QuestInformation> questInfo;

    void Initialize(const Shared<QuestInformation>& quest);
    void ShowReceiveBtn();
    void ShowNew(bool on);
    void ShowSelectMarker(bool on);
    void ShowLockTooltip(const std::string& why); // for two seconds
    void HideLockTooltip();

    void onCreated() override;

private:
    std::optional<Color> nameColor, countColor; // those of the template
};

} // namespace game
