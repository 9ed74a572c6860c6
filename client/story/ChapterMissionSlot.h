#pragma once

#include "client/Game.h"
#include "client/lobby/ActKey.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

class HeroSlot;
struct QuestInformation;

// One of the four quests of an act's mission: its text and the player's progress. For a quest to defeat monsters, a
// button leads to a stage with them.
class ChapterMissionSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<Label> missionProgressLabel, missionContentsLabel;
    Color missionCompleteColor{1, 209 / 255.0f, 69 / 255.0f, 1}, missionUnderwayColor{1, 1, 1, 1};
    Ref<Object> missionClearObject;
    float ClearObjectSpeed = 0.35f; // seconds between the check marks of two slots, which appear one after another
    Ref<Object> clearIcon, goldIcon, allHeroIcon, heroWantedObject;
    Ref<HeroSlot> missionPortraitSlot; // portrait of the monster to be defeated
    Ref<HeroSlot> heroSlot;            // portrait of the hero to be collected
    Ref<Object> wayToStage;            // button to the stage with the monster; hidden while that stage is locked
    Ref<Object> shortCutToggle;        // the labelled part of wayToStage; hidden once the quest is done

    void Initialize(const Shared<QuestInformation>& questInfo, const ActKey& act, int SlotIndex); // SlotIndex: from 1
    void OnOpenStage();

    Shared<QuestInformation> currentInfo;

private:
    void ShowProgress();
    void ShowPicture();
    void ShowClearMark(int SlotIndex);
    Task<> TweenShow(int Count);
    Task<> OpenStage();
    int FindStage(int monster) const; // 0 if no stage of the act has the monster

    ActKey shownAct;
};

} // namespace game
