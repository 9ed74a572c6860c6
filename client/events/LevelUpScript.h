#pragma once

#include "client/ui/UtilPanels.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

// Tells the player of a new level, or of several at once. UtilFunctions::CreateLevelUpPanel opens it.
class LevelUpScript : public Component {
public:
    using RewardType = UtilFunctions::RewardType;

    // Set by templates; all are optional.
    Ref<Label> prevLevel, newLevel;
    Ref<Label> prevKey, newKey; // how many keys the player can have
    Ref<Sprite> rewardIcon;
    Ref<Label> rewardAmount;
    Ref<Object> mailNote; // that a letter brings another gift

    int currentLevel = 0, levelBefore = 0;

    // Whether closing it tells of further gifts: those of growth packages, or of high levels.
    static bool TellsOfGifts(int before, int level);

    void Initialize(const UtilFunctions::LevelUpInfo& info);
    void OnClose();

private:
    Task<> CloseProcess();
    bool isClosing = false;
};

} // namespace game
