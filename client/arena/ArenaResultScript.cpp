/*
 * Shows the result of a fight between two parties: an arena fight, a guild war battle or a fight
 * in ARENATWO. Initialize() passes the outcome through a row of methods, each of which fills one
 * part of the screen and hides what the kind of fight does not have. The kind follows from the
 * world and from which result records are present. Heroes and damage come partly from the battle
 * itself, so it should still exist at this time. Only the flags of a guild war appear with a
 * delay, in a task of their own.
 */
#include "client/arena/ArenaResultScript.h"

#include <algorithm>

#include "client/arena/ArenaTwo.h"
#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/Units.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/RewardSlot.h"
#include "client/model/PartyScreen.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ArenaRecords.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/NameLabel.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Log.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

// The parts are written out of 255 and divided, as colors here range from 0 to 1: 220 becomes
// about 0.86.
const Color ArenaResultScript::flagOnColor = {255 / 255.0f, 220 / 255.0f, 25 / 255.0f, 1};
const Color ArenaResultScript::flagOffColor = {144 / 255.0f, 140 / 255.0f, 115 / 255.0f, 1};

void ArenaResultScript::Initialize(const ResultScript::Outcome& outcome) {
    // The methods below rely on this check and use resultInfo without another one.
    if (!outcome.resultInfo) return;
    const ResultPendingInfo& info = *outcome.resultInfo;
    const WORLD_TYPE world = info.world;
    ShowOutcome(outcome.eWin);
    ShowOwnSide(info.arenaResult.get());
    ShowRewards(outcome, world);
    ShowButtons(world);
    ShowOpponent(info);
    ShowHeroes(info);
    ShowDamage();
    // Runs on the current ResultScript instead of this component; without one, no completed quest
    // is told.
    if (ResultScript* result = ResultScript::Current.get()) result->start(result->TellCompletedQuest());
}

void ArenaResultScript::ShowOutcome(ResultScript::eRESULT outcome) {
    setShown(winIcon, outcome == ResultScript::eRESULT::WIN);
    setShown(drawIcon, outcome == ResultScript::eRESULT::DRAW);
    setShown(loseIcon, outcome == ResultScript::eRESULT::LOSE);
}

// ---- Both sides ----

void ArenaResultScript::ShowScores(const TeamInformation& team, int before, int after, const std::string& text) {
    setShown(team.scoreContainer, true);
    setShown(team.scoreUnderLine, true);
    setText(team.prevScore, UtilFunctions::GetMoneyUnit(before));
    setText(team.curScore, text);
    // Equal scores keep the color of the template. The text comes from the caller, but the color
    // depends only on the two numbers.
    if (before != after) setColor(team.curScore, before < after ? upColor : downColor);
}

static void hideScores(const ArenaResultScript::TeamInformation& team) {
    setShown(team.scoreContainer, false);
    setShown(team.scoreUnderLine, false);
}

void ArenaResultScript::ShowOwnSide(const ArenaResultInfomation* result) {
    const UserInfo& self = *user().userinfo;
    setText(myTeamInfo.userLevel, format("Lv.{0}", self.level));
    setName(myTeamInfo.userNickName, self.username);
    // Fights without an arena result, such as those of a guild war, still show level and name but
    // no scores.
    if (!result) return hideScores(myTeamInfo);
    const int bonus = result->bonus_score;
    // The new score already contains the bonus, so it is taken out and shown apart: 850 with a
    // bonus of 50 reads 800(+50). The color still compares the full 850, so a previous score of
    // 820 counts as a rise.
    const std::string score = UtilFunctions::GetMoneyUnit(result->my_score_next - bonus);
    ShowScores(myTeamInfo, result->my_score_prev, result->my_score_next,
               bonus != 0 ? format("{0}(+{1})", score, bonus) : score);
}

void ArenaResultScript::ShowOpponent(const ResultPendingInfo& info) {
    // Generic, because the arena and the guild war keep their opponents in different records that
    // share level and name.
    auto name = [&](const auto& opponent) {
        setText(enemyTeamInfo.userLevel, format("Lv.{0}", opponent.level));
        setName(enemyTeamInfo.userNickName, opponent.name);
    };
    // An arena result comes first. Without it, the opponent is taken from the guild war result,
    // and if that is missing too, from the data with which the battle was entered.
    if (const ArenaResultInfomation* result = info.arenaResult.get()) {
        ShowScores(enemyTeamInfo, result->opponent_score_prev, result->opponent_score_next,
                   UtilFunctions::GetMoneyUnit(result->opponent_score_next));
        if (result->opponent_info) name(*result->opponent_info);
        return;
    }
    hideScores(enemyTeamInfo);
    if (!info.guildWarBattleResult) { // only the opponent's name is known, not his level
        const EnterBattleInfo* battle = Battle::BATTLE_INFO();
        setText(enemyTeamInfo.userLevel, "");
        return setName(enemyTeamInfo.userNickName, battle ? battle->arenaOpponentName : std::string());
    }
    if (info.guildWarBattleResult->opponent_info) return name(*info.guildWarBattleResult->opponent_info);
    log::error("[ArenaResultScript.Initialize] no found opponent info in guild war battle result.");
}

static Shared<CharacterInformation> opponentOf(const PlayerController& unit) {
    const EnterBattleInfo* battle = Battle::BATTLE_INFO();
    if (!battle || !unit.characterInfo) return nullptr;
    // Finds the hero's record by comparing its vnum with the No of the unit in battle; the first
    // match counts. Null means that no record fits.
    for (auto& hero : battle->arenaOpponentHeroes)
        if (hero && hero->vnum == unit.characterInfo->No) return hero;
    return nullptr;
}

void ArenaResultScript::AddHeroSlot(const TeamInformation& team, const Shared<CharacterInformation>& hero,
                                    bool isLeader) {
    // Adds a single copy to heroSlots, which holds the slots of both sides. ShowHeroes() therefore
    // empties it once, before the first call.
    fillSlots(heroSlots, team.heroSlot, std::vector{hero}, [&](HeroSlot& slot, auto& shown) {
        slot.Initialize(shown);
        slot.SetLeader(shown && isLeader);
    });
}

void ArenaResultScript::ShowHeroes(const ResultPendingInfo& info) {
    constexpr size_t partySize = 5;
    const auto& owned = user().charInfo;
    const Battle* battle = Battle::Current();
    clearSlots(heroSlots);
    for (size_t i = 0; i < partySize; i++) {
        // Each side is checked on its own: with 3 own heroes and 5 opponents, the positions 3 and
        // 4 add slots for the opponents only. An own hero who is no longer found still gets a
        // slot, without a record.
        if (i < info.players.size())
            AddHeroSlot(myTeamInfo, owned ? owned->valueOr(info.players[i].id, nullptr) : nullptr,
                        info.players[i].isLeader);
        if (!battle || i >= battle->Monsters().size()) continue;
        if (const PlayerController* unit = unitOf(battle->Monsters()[i].get()))
            AddHeroSlot(enemyTeamInfo, opponentOf(*unit), unit->Leader);
    }
    for (const TeamInformation* team : {&myTeamInfo, &enemyTeamInfo}) {
        // The slot that served as the pattern is hidden, or it would stand beside its copies as
        // one more hero.
        setShown(team->heroSlot, false);
        with(team->grid, [](Grid& grid) {
            grid.transform().setLocalScale({0.8f, 0.8f, 1});
            grid.Reposition();
        });
        // Follows the layout of the grid, so that the view returns to its start with the slots in
        // their final places.
        with(team->scrollView, [](ScrollView& view) { view.ResetPosition(); });
    }
}

// ---- Rewards ----

void ArenaResultScript::ShowRewards(const ResultScript::Outcome& outcome, WORLD_TYPE world) {
    const ResultPendingInfo& info = *outcome.resultInfo;
    const bool isWar = world == WORLD_TYPE::GUILDARENA;
    setShown(rewardForGuildArena, isWar);
    setShown(guildWarRewardContainer, info.reward && isWar);
    const int bonus = info.arenaResult ? info.arenaResult->bonus_honor : 0;
    // Shown if either part is not 0, so a bonus alone is enough: honor 0 with a bonus of 5
    // appears.
    setShown(honorRewardLabel, info.reward && !isWar && (info.reward->HONOR != 0 || bonus != 0));
    setShown(goldRewardLabel, info.reward && info.reward->GOLD > 0 && !isWar);
    if (!info.reward) {
        // Without a reward, the other parts are already hidden by the conditions above. These two
        // are otherwise set further down, or by ShowGuildWarReward().
        setShown(guildWarPointLabel, false);
        setShown(guildScoreContainer, false);
        return;
    }
    const RewardInformation& reward = *info.reward;
    setText(goldRewardLabel, localized("Text_ArenaResult_Gold", UtilFunctions::GetMoneyUnit(reward.GOLD)));
    if (isWar) ShowGuildWarReward(outcome);
    else
        setText(honorRewardLabel, bonus != 0 ? localized("Text_ArenaResult_Honor", reward.HONOR, bonus)
                                             : localized("Text_ArenaResult_HonorOnly", reward.HONOR));
    const Ref<Object>& anchor = isWar ? rewardAnchorForGuildWarBattle : rewardAnchorForArena;
    // Both kinds of fight share one scroll view, which is moved to the place intended for the kind
    // at hand.
    if (rewardScrollView && anchor) rewardScrollView->transform().setPosition(anchor->transform().position());

    const bool hasGuild = user().userinfo->guildId != 0;
    // A contribution is shown only to members of a guild; a guild ID of 0 means none.
    setShown(guildScoreContainer, hasGuild && reward.GuildContribution != 0);
    setText(guildScoreLabel, localized("Text_ArenaResult_GuildScore", reward.GuildContribution));
    with(rewardScrollView, [](ScrollView& view) {
        // The rows are arranged after their labels have been shown or hidden, and the view is
        // reset last.
        if (Grid* rows = view.object().component<Grid>()) rows->Reposition();
        view.ResetPosition();
    });
}

void ArenaResultScript::ShowGuildWarReward(const ResultScript::Outcome& outcome) {
    // Called only by ShowRewards() after its check that there is a reward.
    const int keys = outcome.resultInfo->reward->DUNGEON_COST;
    with(guildWarKeyReward, [keys](RewardSlot& slot) {
        slot.object().show(keys > 0);
        slot.Initialize(REWARD_TYPE::KEY, std::to_string(keys), "");
    });
    // The outcome is converted by its number, so eRESULT and BattleResult must number victory,
    // defeat and draw alike.
    const GuildWarGoals goals(static_cast<BattleResult>(outcome.eWin), outcome.playData.get());
    ResultScript::StartFor(*this, ShowGuildWarBattleFlags(outcome.resultInfo->guildWarBattleResult, goals.won,
                                                          goals.allAlive, goals.oneMinute));
}

Task<> ArenaResultScript::ShowGuildWarBattleFlags(Shared<BattleResultInformation> result, bool won, bool allAlive,
                                                  bool oneMinute) {
    // A missing result counts as no flags. With 2 flags taken, the first two of guildWarPointFlags
    // are shown, and the label reads 0 only if none was taken.
    const int taken = result ? result->take_flags : 0;
    for (int i = 0; i < static_cast<int>(guildWarPointFlags.size()); i++) setShown(guildWarPointFlags[i], i < taken);
    setShown(guildWarPointLabel, true);
    setText(guildWarPointLabel, taken > 0 ? "" : "0");
    const std::pair<Ref<Label>, bool> conditions[] = {{guildWarWinFlag, won},
                                                      {guildWarAllAliveFlag, allAlive},
                                                      {guildWarOneMinuteFlag, oneMinute}};
    for (auto& [label, holds] : conditions) {
        // The wait comes before each condition, so the three labels get their colors after about
        // 0.5, 1 and 1.5 seconds.
        co_await seconds(0.5);
        setColor(label, holds ? flagOnColor : flagOffColor);
    }
}

void ArenaResultScript::ShowDamage() {
    const Battle* battle = Battle::Current();
    // The damage is shown only if it decided the fight; otherwise both labels are hidden and keep
    // their old text.
    const bool isDecidedByDamage = battle && battle->ArenaResultByDeals;
    setShown(damageDealOwner, isDecidedByDamage);
    setShown(damageDealEnemy, isDecidedByDamage);
    if (!isDecidedByDamage) return;
    auto text = [](int damage) { return localized("Text_ArenaResult_Damage", UtilFunctions::GetMoneyUnit(damage)); };
    setText(damageDealOwner, text(battle->ArenaOwnerDeals));
    setText(damageDealEnemy, text(battle->ArenaEnemyDeals));
}

// ---- Buttons ----

void ArenaResultScript::ShowButtons(WORLD_TYPE world) {
    const bool hasNext = world == WORLD_TYPE::ARENA_OFFENSE, isRepeatable = world == WORLD_TYPE::ARENATWO;
    setShown(nextButton, hasNext);
    setShown(repeatButton, isRepeatable);
    // ARENA_OFFENSE shows next and exit, ARENATWO shows repeat and exit. Other worlds show the
    // leave button, or exit if the template has no leave button, so that there is a way out.
    setShown(exitButton, hasNext || isRepeatable || !leaveButton);
    setShown(leaveButton, !hasNext && !isRepeatable);
}

static void removeOpponents() {
    for (Object* old : UtilFunctions::GetPlayers("Monster")) {
        PlayerController* unit = unitOf(old);
        // An object without a unit is logged and left as it is, and the loop goes on with the
        // others.
        if (!unit) {
            log::error("[OnArenaTwoRestart] Invalid oldEnemy");
            continue;
        }
        unit->SetDontDestroyOnLoad(false);
        // The new name and tag and the hiding come before destroy(), so that a search for the tag
        // Monster does not find the old opponent next to the new ones.
        old->setName("Deleted");
        old->setTag("Untagged");
        old->hide();
        old->destroy();
    }
}

static void enterArenaTwoBattle(const Shared<Party>& party) {
    // Without a party, no battle begins.
    if (party) user().start(UtilFunctions::BattleProcess(party));
}

void ArenaResultScript::OnArenaTwoRestart() {
    ResultScript::EndSeries(); // ends the automatic repetition, which would keep the party screen hidden
    // The old opponents are removed only if the party screen really opens; otherwise they stay in
    // the scene behind the result.
    if (PartyScreen::Open({.world = WORLD_TYPE::ARENATWO,
                           .act = 1,
                           .stage = 1,
                           .difficulty = DUNGEON_DIFFICULTY::EASY,
                           .function_enter = enterArenaTwoBattle}))
        removeOpponents();
}

RECORD(ArenaResultScript::TeamInformation) {
    FIELDS(heroSlot, userLevel, userNickName, scoreContainer, scoreUnderLine, prevScore, curScore, scrollView, grid);
}
REGISTER(ArenaResultScript, Component) {
    FIELDS(myTeamInfo, enemyTeamInfo, winIcon, loseIcon, drawIcon, honorRewardLabel, goldRewardLabel,
           guildWarRewardContainer, guildWarPointFlags, guildWarWinFlag, guildWarAllAliveFlag, guildWarOneMinuteFlag,
           guildWarPointLabel, guildWarKeyReward, guildScoreLabel, guildScoreContainer, rewardScrollView,
           rewardAnchorForArena, rewardAnchorForGuildWarBattle, rewardForGuildArena, nextButton, exitButton,
           repeatButton, leaveButton, damageDealOwner, damageDealEnemy, upColor, downColor);
    OPERATIONS(Initialize, OnArenaTwoRestart);
}

} // namespace game
