#pragma once

#include <vector>

#include "client/battle_ui/result/ResultScript.h"

namespace game {

class RewardSlot;

// The result of a fight between two parties of heroes, in the arena and in a guild war: both parties, the rewards, and
// the buttons to go on. ResultScript shows this screen and calls Initialize.
class ArenaResultScript : public Component {
public:
    struct TeamInformation {
        Ref<HeroSlot> heroSlot; // hidden; copied for each hero
        Ref<Label> userLevel, userNickName;
        Ref<Object> scoreContainer, scoreUnderLine;
        Ref<Label> prevScore, curScore;
        Ref<ScrollView> scrollView;
        Ref<Grid> grid;
    };

    TeamInformation myTeamInfo, enemyTeamInfo;
    Ref<Object> winIcon, loseIcon, drawIcon;
    Ref<Label> honorRewardLabel, goldRewardLabel;
    Ref<Object> guildWarRewardContainer;
    std::vector<Ref<Object>> guildWarPointFlags; // one is shown for each flag that the player has taken
    Ref<Label> guildWarWinFlag, guildWarAllAliveFlag, guildWarOneMinuteFlag; // highlighted if the condition was met
    Ref<Label> guildWarPointLabel;
    Ref<RewardSlot> guildWarKeyReward;
    Ref<Label> guildScoreLabel;
    Ref<Object> guildScoreContainer;
    Ref<ScrollView> rewardScrollView;
    Ref<Object> rewardAnchorForArena, rewardAnchorForGuildWarBattle; // positions for rewardScrollView
    Ref<Object> rewardForGuildArena;
    Ref<Object> nextButton, exitButton, repeatButton;
    Ref<Object> leaveButton; // shown instead of exitButton if there is neither a next nor a repeat button
    Ref<Label> damageDealOwner, damageDealEnemy;
    Color upColor, downColor; // colours of a score that has risen or fallen

    static const Color flagOnColor, flagOffColor;

    void Initialize(const ResultScript::Outcome& outcome);
    Task<> ShowGuildWarBattleFlags(Shared<BattleResultInformation> result, bool won, bool allAlive, bool oneMinute);

    // Opens the party screen for another fight in the second arena.
    void OnArenaTwoRestart();

private:
    void ShowOutcome(ResultScript::eRESULT outcome);
    void ShowRewards(const ResultScript::Outcome& outcome, WORLD_TYPE world);
    void ShowGuildWarReward(const ResultScript::Outcome& outcome);
    void ShowOwnSide(const ArenaResultInfomation* result);
    void ShowOpponent(const ResultPendingInfo& info);
    void ShowScores(const TeamInformation& team, int before, int after, const std::string& text);
    void ShowHeroes(const ResultPendingInfo& info);
    void ShowDamage();
    void ShowButtons(WORLD_TYPE world);
    void AddHeroSlot(const TeamInformation& team, const Shared<CharacterInformation>& hero, bool isLeader);

    std::vector<Ref<Object>> heroSlots;
};

} // namespace game
