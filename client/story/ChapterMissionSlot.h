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

// A quest of a chapter's mission: what is wanted, how far the player is, and the way to a stage that has it.
class ChapterMissionSlot : public Component {
public:
    // Set by templates; all are optional.
    Ref<Label> missionProgressLabel, missionContentsLabel;
    Color missionCompleteColor{1, 209 / 255.0f, 69 / 255.0f, 1}, missionUnderwayColor{1, 1, 1, 1};
    Ref<Object> missionClearObject;
    float ClearObjectSpeed = 0.35f; // seconds between the clear marks of two slots
    Ref<Object> clearIcon, goldIcon, allHeroIcon, heroWantedObject;
    Ref<HeroSlot> missionPortraitSlot; // only for monsters to be defeated
    Ref<HeroSlot> heroSlot;            // for a hero to be collected
    Ref<Object> wayToStage;            // shown as soon as the player may enter the stage
    Ref<Object> shortCutToggle;        // lies on it while the quest is under way

    void Initialize(const Shared<QuestInformation>& questInfo, const ActKey& act, int SlotIndex); // from 1
    void OnOpenStage();

    Shared<QuestInformation> currentInfo;

private:
    void ShowProgress();
    void ShowPicture();
    void ShowClearMark(int SlotIndex);
    Task<> TweenShow(int Count);
    Task<> OpenStage();
    int FindStage(int monster) const; // 0: none has it

    ActKey place;
};

} // namespace game
