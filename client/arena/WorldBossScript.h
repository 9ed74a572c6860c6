#pragma once

#include <vector>

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextureWidget;
} // namespace engine

namespace game {

class RewardSlot;
class WorldBossRankListScript;
struct WorldBossInfo;

// The world boss: what the player has reached against him, the reward, and the way into the fight. The lobby opens it and
// calls InitializePorcess.
class WorldBossScript : public Component {
public:
    // Set by the template. Of two buttons one is shown.
    Ref<Object> RewardbtnOn, RewardbtnOff, EnterBtnOn, EnterBtnOff;
    Ref<TextureWidget> bossTexture;
    Ref<Label> bossName, remainTime, currentScore, currentRanking, EnterCount;
    Ref<WorldBossRankListScript> RankListScript; // hidden until it is needed

    Ref<Label> promise;
    std::vector<Ref<RewardSlot>> prizes; // what the season pays at least to who has fought

    void Initialize();
    void onFrame() override;
    Task<> InitializePorcess();
    static bool IsInspectionDungeon(); // the scores are being counted: in the first hour of some days
    void OnHelp();
    void OnReward();
    Task<> GetRewardProcess();
    void OnRankingCheck();
    void OnEnter();
    Task<> StartEnterWorldBoss();
    void OnClose();

    Shared<game::WorldBossInfo> WorldBossInfo; // null until it is known
    bool IsEnterInit = true; // the player is not on his way already

private:
    Task<> ShowBoss();
    void ShowRemainTime();
    void ShowState();
    void ShowPrize();
    Task<> Renew();
    static Task<> TellRefusal();

    bool isTakingReward = false;
    HourWatch hour;
};

} // namespace game
