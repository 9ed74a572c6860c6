#pragma once

#include "client/ui/UtilPanels.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

// Tells the player that he has reached a new level, or several at once. UtilFunctions::CreateLevelUpPanel opens it.
class LevelUpScript : public Component {
public:
    using RewardType = UtilFunctions::RewardType;

    // Set by templates; all are optional.
    Ref<Label> prevLevel, newLevel;
    Ref<Label> prevKey, newKey; // the maximum number of keys before and after the new level
    Ref<Sprite> rewardIcon;
    Ref<Label> rewardAmount;
    Ref<Object> mailNote; // shown if a mail brings another gift

    int currentLevel = 0, levelBefore = 0;

    // Whether closing this panel opens others: messages about growth packages, or the list of gifts for high levels.
    static bool TellsOfGifts(int before, int level);

    void Initialize(const UtilFunctions::LevelUpInfo& info);
    void OnClose();

private:
    Task<> CloseProcess();
    bool isClosing = false;
};

} // namespace game
