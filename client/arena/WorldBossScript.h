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

// The screen of the world boss: the player's score and rank, the reward, and the button for the fight. The lobby opens
// it and calls InitializePorcess.
class WorldBossScript : public Component {
public:
    // Set by the template. Of each pair of buttons, On and Off, one is shown.
    Ref<Object> RewardbtnOn, RewardbtnOff, EnterBtnOn, EnterBtnOff;
    Ref<TextureWidget> bossTexture;
    Ref<Label> bossName, remainTime, currentScore, currentRanking, EnterCount;
    Ref<WorldBossRankListScript> RankListScript; // hidden until the player opens the rankings

    Ref<Label> promise;
    std::vector<Ref<RewardSlot>> prizes; // the minimum reward of the season for every player who has fought

    void Initialize();
    void onFrame() override;
    Task<> InitializePorcess();
    // Whether the boss is closed now: from 0:00 to 1:00 on the weekdays that the server has set, and until the server
    // has sent these weekdays.
    static bool IsInspectionDungeon();
    void OnHelp();
    void OnReward();
    Task<> GetRewardProcess();
    void OnRankingCheck();
    void OnEnter();
    Task<> StartEnterWorldBoss();
    void OnClose();

    Shared<game::WorldBossInfo> WorldBossInfo; // null until the server has answered
    bool IsEnterInit = true; // false while OnEnter prepares the fight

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
