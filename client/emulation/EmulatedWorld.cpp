#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/data/Stages.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GuildWars.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/PackagePromises.h"
#include "client/emulation/RuneLuck.h"
#include "client/emulation/StageRanking.h"
#include "client/emulation/TowerSeason.h"
#include "client/emulation/requests/EmulatedWorldRequests.h"
#include "client/model/BattleBonus.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/Money.h"
#include "client/model/StageProgress.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

namespace {
struct Battles {
    bool bInDungeon = false; // a battle was entered and not left yet
    int enteredStage = 0; // id of the stage; 0: no battle, or the tables have no such stage
    DateTime entered;
    RuneLuck luck; // chances of additional loot from the runes of the party
    bool hasRankedClear = false; // the result screen shows the player's rank if he wins
    struct ClearTimes {
        int last = 0, best = 0; // seconds
    };
    std::map<int, ClearTimes> clearTimes; // by stage id: all stages that were won
    // Dungeons that the player has opened with crystals: the time when each closes, by act.
    Shared<OrderedMap<int, DateTime>> unlockedPropDungeonInfos = make<OrderedMap<int, DateTime>>();
};
} // namespace

bool UserDataManagerStandalone::HasWon(int stage) const { return State<Battles>().clearTimes.contains(stage); }

bool UserDataManagerStandalone::HasCleared(int stage) const {
    return kindOf(GameDataTable::Instance().GetWorldDungeonInfo(stage).world).isTower
               ? TowerSeason::Of(*this).HasCleared(stage)
               : beginning->HasCleared(stage);
}

static bool isPlannedToday(const WorldDungeonRewardData& stage) {
    return std::ranges::count(stage.open_day, static_cast<int>(UserDataManager::Today().weekday())) > 0;
}

Request<> EmulatedWorldRequests::GetWorldInfo(WORLD_TYPE world) {
    co_await WaitForRandom();
    ActInfos* acts = GetActInfos(world);
    if (!acts) co_return;
    const ActInfos known = std::exchange(*acts, {});
    const DateTime now = Now(), today = now.date();
    const Battles& battles = State<Battles>();
    for (auto& row : GameDataTable::Instance().GetDungeonInfos(world)) {
        if (!row.openflag_stage_desc.empty() && !HasCleared(toInt(row.openflag_stage_desc))) continue;
        Shared<ActInfo>& act = (*acts)[GetActKey(world, row.act, row.difficulty)];
        if (!act) act = make<ActInfo>();
        auto open = [&](DateTime from, DateTime until) {
            auto stage = make<StageInfo>();
            stage->clear = HasCleared(row.id);
            if (stage->clear) stage->clearTS = now;
            stage->openDate = from;
            stage->closeDate = until;
            // A stage has no times if it was cleared when the account began.
            if (const auto times = battles.clearTimes.find(row.id); times != battles.clearTimes.end()) {
                stage->lastPlayTime = times->second.last;
                stage->bestPlayTime = times->second.best;
            }
            stage->useRankMode = stage->useUserForum =
                world == WORLD_TYPE::DUNGEON && row.difficulty == DUNGEON_DIFFICULTY::HELL;
            act->stageInfos.set(std::to_string(row.stage), stage);
        };
        if (kindOf(world).isTower) open(now, TowerSeason::Of(*this).End());
        else if (world != WORLD_TYPE::PROP) open(now, UtilFunctions::Endless());
        else if (isPlannedToday(row)) open(today, today.addDays(1));
        else if (auto* until = battles.unlockedPropDungeonInfos->find(row.act)) open(now, *until);
    }
    if (world == WORLD_TYPE::DUNGEON) markNewStages(known, *acts);
}

Request<> EmulatedWorldRequests::GetWorldBuffInfo() {
    co_await WaitForRandom();
    if (userinfo->world_buff) co_return; // keeps the buffs that the guild has added
    userinfo->world_buff.emplace();
    beginning->AddWorldBuffs();
}

Request<> EmulatedWorldRequests::GetDungeonOpenInfo(WORLD_TYPE world, bool) {
    co_await WaitForRandom();
    if (!dungeonCloseTimes.contains(world)) dungeonCloseTimes.set(world, UtilFunctions::Endless());
    co_await nextFrame();
}

Request<bool, bool> EmulatedWorldRequests::DungeonEnter(WORLD_TYPE world, int act, int stage, Shared<Party> enterParty,
                                                        DUNGEON_DIFFICULTY difficulty, bool isAutoRepeat,
                                                        Callback<bool, bool> responseSuccess) {
    co_await WaitForRandom();
    Battles& battles = State<Battles>();
    battles.bInDungeon = true;
    const WorldDungeonRewardData row = GameDataTable::Instance().GetStageRewardInfo(world, act, stage, difficulty);
    battles.hasRankedClear = (world == WORLD_TYPE::DUNGEON && difficulty == DUNGEON_DIFFICULTY::HELL) ||
                             (world == WORLD_TYPE::EXAM && row.id != 0 && row.next_stage_id_1.empty());
    const EntryPrice* price = kindOf(world).price;
    if (price && !pay(*this, priceOf(price->currency, row.cost))) co_return responseSuccess(false, false);
    if (world == WORLD_TYPE::GUERILLA) userinfo->guerillaCost--;
    if (isAutoRepeat) userinfo->gold -= Constants::GetAutoBattleNeedGold(difficulty);
    battles.enteredStage = row.id;
    battles.entered = Now();
    battles.luck = enterParty ? RuneLuck::Of(*enterParty) : RuneLuck();
    SetGoldenCatCoinCurrentBattle(0);
    // A floor that is already cleared gives no rewards until the tower is reset.
    const bool isTaken = kindOf(world).isTower && HasCleared(row.id);
    battleRewards = isTaken ? std::vector<Shared<RewardInfo>>() : beginning->Promise(row);
    responseSuccess(true, false);
}

void UserDataManagerStandalone::GainUserExp(int exp) {
    const auto& tables = GameDataTable::Instance();
    const int before = userinfo->level;
    userinfo->exp += exp;
    while (userinfo->level < tables.GetUserMaxLevel()) {
        const int needed = tables.GetUserExpData(userinfo->level)->NeedExp;
        if (userinfo->exp < needed) break;
        userinfo->exp -= needed;
        userinfo->level++;
        userinfo->cash += Constants::GetLevelupReward(userinfo->level);
        sendLevelGift(*this);
    }
    NoteNewLevels(before);
    sendGrowthGifts(*this, before);
    if (userinfo->level > before) RaiseQuestRewards();
    CountQuests(QUEST_TYPE::USER_LEVEL, userinfo->level);
}

Request<Shared<DungeonFinishInfo>> EmulatedWorldRequests::DungeonLeave(
    DungeonLeaveReason reason, Shared<UserPlayData> playData, Callback<Shared<DungeonFinishInfo>> responseSuccess,
    bool isLoaded) {
    co_await WaitForRandom();
    if (!userinfo) userinfo = make<UserInfo>();
    const auto& war = GuildWars::Of(*this).war;
    const bool givesUpWar = reason == DungeonLeaveReason::SURRENDER && war && war->fight.target != 0;
    if (givesUpWar) co_await guild().LeaveGuildWarBattle(static_cast<int>(BattleResult::LOSE), {}, nullptr, {});
    Battles& battles = State<Battles>();
    const int enteredStage = std::exchange(battles.enteredStage, 0); // 0 if the player gives up a guild raid or war
    if (!battles.bInDungeon) log::warning("bInDungeon false");
    const WorldDungeonRewardData row = GameDataTable::Instance().GetWorldDungeonInfo(enteredStage);
    auto finish = make<DungeonFinishInfo>();
    RewardInformation earned; // gold and experience besides the drops
    if (row.id != 0) earned.GOLD = loot_battle_coins; // gold from hits on a golden cat
    if (reason == DungeonLeaveReason::CLEAR) {
        earned.GOLD += row.gold;
        earned.EXP = raisedExp(*this, row.exp); // the result screen gives it to the heroes
        earned.USER_EXP = raisedExp(*this, row.exp * 4 / 5);
        if (enteredStage == lastProtectedStage) bTutorialEnd = true; // from now on, heroes can die in battles
        NoteGrowingHeroes();
        GainUserExp(earned.USER_EXP);
        if (battleRewards && !(playData && playData->cat_died)) // no golden ticket if the golden cat has escaped
            std::erase_if(*battleRewards, [](auto& find) { return find->reward == REWARD_TYPE::GOLDEN_TICKET; });
        finish->reward = beginning->Spoils(row, !HasWon(enteredStage));
        battles.luck.Improve(*this, *finish->reward);
        const int time = playData ? playData->play_time : 0;
        Battles::ClearTimes& times = battles.clearTimes[enteredStage];
        times.last = time;
        if (times.best == 0 || time < times.best) finish->prevBestPlayTime = std::exchange(times.best, time);
        const int tower = kindOf(row.world).isTower ? TowerSeason::Of(*this).Clear(row, battles.entered) : 0;
        if (battles.hasRankedClear) {
            const auto climb = row.world == WORLD_TYPE::EXAM ? TowerSeason::Of(*this).OwnIn(tower) : nullptr;
            finish->rankInfo = make<DungeonRankInfo>();
            finish->rankInfo->rank = climb ? climb->rank : StageRanking{enteredStage, times.best}.Rank();
            finish->rankInfo->timespan = climb ? climb->timespan : times.best;
        }
    }
    const bool isLostOnEasy = reason == DungeonLeaveReason::DEFEATED && row.world == WORLD_TYPE::DUNGEON &&
                              row.difficulty == DUNGEON_DIFFICULTY::EASY;
    if (isLostOnEasy) { // beginners have few keys, so they get these back to try again
        finish->keysBack = row.cost;
        give(*this, REWARD_TYPE::KEY, finish->keysBack);
    }
    battleRewards.reset(); // a golden ticket left in it would make a golden cat appear in the next guild raid
    if (!finish->reward) finish->reward = make<RewardInformation>();
    finish->bFirstDefeat = reason == DungeonLeaveReason::CLEAR || beginning->IsFirstDefeat();
    RewardInformation& reward = *finish->reward;
    const int found = reward.GOLD; // gold that Spoils() has already given to the player
    reward.GOLD = raisedGold(*this, found + earned.GOLD);
    give(*this, REWARD_TYPE::GOLD, reward.GOLD - found);
    reward.EXP += earned.EXP;
    reward.USER_EXP += earned.USER_EXP;
    Guilds::Of(*this).Contribute(row, reason == DungeonLeaveReason::CLEAR);
    if (std::exchange(battles.bInDungeon, false))
        CountBattle(row, reason == DungeonLeaveReason::CLEAR, playData.get(), reward.GOLD);
    responseSuccess(finish);
}

Request<bool> EmulatedWorldRequests::DungeonRevive(Callback<bool> response) {
    co_await WaitForRandom();
    const int price = GameDataTable::Instance().GetWorldDungeonInfo(State<Battles>().enteredStage).retake;
    response(pay(*this, {{REWARD_TYPE::CASH, price}}));
}

Request<bool, ListOf<DungeonRankInfo>> EmulatedWorldRequests::GetDungeonRankInfo(
    DUNGEON_RANK_MODE mode, WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty,
    Callback<bool, ListOf<DungeonRankInfo>> responseSuccess) {
    co_await WaitForRandom();
    const int id = GameDataTable::Instance().GetStageRewardInfo(world, act, stage, difficulty).id;
    const auto& times = State<Battles>().clearTimes;
    const auto own = times.find(id);
    const StageRanking all{id, own == times.end() ? 0 : own->second.best};
    auto ranking = make<std::vector<Shared<DungeonRankInfo>>>(all.Rows(*this, mode));
    responseSuccess(!ranking->empty(), ranking);
    co_await nextFrame();
}

Request<Shared<OrderedMap<int, DateTime>>> EmulatedWorldRequests::GetUnlockedPropDungeonInfo(
    Callback<Shared<OrderedMap<int, DateTime>>> response) {
    co_await WaitForRandom();
    response(State<Battles>().unlockedPropDungeonInfos);
}

Request<bool> EmulatedWorldRequests::UnlockPropDungeon(int propNo, Callback<bool> response) {
    co_await WaitForRandom();
    auto& unlocked = *State<Battles>().unlockedPropDungeonInfos;
    const auto first =
        GameDataTable::Instance().GetWorldDungeonInfo(WORLD_TYPE::PROP, propNo, 1, DUNGEON_DIFFICULTY::EASY);
    const auto* until = unlocked.find(propNo);
    if (isPlannedToday(first) || (until && Now() < *until)) co_return response(true); // open already
    if (!pay(*this, {{REWARD_TYPE::CASH, Constants::UNLOCK_PROP_DUNGEON_CASH_PRICE}})) co_return response(false);
    unlocked.set(propNo, Now().addMinutes(60));
    Shared<ActInfo>& act = propDungeonInfos[GetActKey(WORLD_TYPE::PROP, propNo, DUNGEON_DIFFICULTY::EASY)];
    if (!act) act = make<ActInfo>();
    response(true);
}

} // namespace game
