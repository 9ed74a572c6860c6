#include "client/arena/WorldBossScript.h"

#include <algorithm>
#include <optional>

#include "client/arena/WorldBossRankListScript.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/data/UtilTexts.h"
#include "client/items/RewardSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/PartyRules.h"
#include "client/model/RefusedEntry.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/WorldBossPrize.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/RewardInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/StagePicture.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

constexpr int maxEntries = Constants::WORLDBOSS_ENTER_MAXKEY;

void WorldBossScript::Initialize() { start(InitializePorcess()); }

bool WorldBossScript::IsInspectionDungeon() {
    const auto& days = user().worldBossInspectionDay;
    const DateTime now = UserDataManager::Now();
    return !days || (now.hour() == 0 && std::ranges::count(*days, static_cast<int>(now.weekday())) > 0);
}

// ---- The state of the season ----

Task<> WorldBossScript::InitializePorcess() {
    if (IsInspectionDungeon()) {
        co_await MessageBox::Tell("Text_WorldBoss_Inspection");
        co_return OnClose();
    }
    WorldBossInfo = nullptr;
    {
        const BusySign busy;
        const auto [isKnown, info] = co_await user().arena().GetWorldBossInfo();
        if (isKnown) WorldBossInfo = info;
    }
    if (!WorldBossInfo) co_return OnClose(); // GetWorldBossInfo has shown the reason already
    if (WorldBossInfo->boss_id == 0) {
        co_await MessageBox::Tell("Text_WorldBoss_Closed");
        co_return OnClose();
    }
    co_await ShowBoss();
    ShowState();
    co_await TellRefusal();
}

// Shows the remaining time of the season. Loads the season's state again each hour, since a new day or a new season may
// have begun.
void WorldBossScript::onFrame() {
    if (!WorldBossInfo) return;
    ShowRemainTime();
    if (!IsInspectionDungeon() && hour.HasChanged()) start(Renew());
}

Task<> WorldBossScript::Renew() {
    const auto [isKnown, info] = co_await user().arena().GetWorldBossInfo();
    if (!isKnown || info->boss_id == 0) co_return;
    WorldBossInfo = info;
    ShowState();
}

Task<> WorldBossScript::ShowBoss() {
    const BusySign busy;
    const int boss = WorldBossInfo->boss_id;
    const auto picture = bossPicture(boss);
    co_await until([picture] { return !picture || warmUp(*picture); });
    setTexture(bossTexture, picture);
    setText(bossName, localized(GameDataTable::Instance().GetStageName(WORLD_TYPE::WORLDBOSS, boss, 1,
                                                                       DUNGEON_DIFFICULTY::EASY)));
}

void WorldBossScript::ShowRemainTime() {
    const auto& player = user();
    setShown(remainTime, player.NextWorldBossDay().has_value());
    setText(remainTime, UtilFunctions::MakeRemainTimeStr(player.WORLD_BOOS_REMAIN()));
}

void WorldBossScript::ShowState() {
    const auto& info = *WorldBossInfo;
    setShown(RewardbtnOn, !info.bReward);
    setShown(RewardbtnOff, info.bReward);

    ShowRemainTime();

    auto valueOr = [](int64_t value) { return value == 0 ? "-" : UtilFunctions::GetMoneyUnit(value); };
    setText(currentScore, valueOr(info.MyScore));
    setText(currentRanking, valueOr(info.MyRank));

    const int left = maxEntries - info.EnterCount;
    setText(EnterCount, localized("Text_WorldBoss_EnterCount", left, maxEntries));
    setShown(EnterBtnOn, left != 0);
    setShown(EnterBtnOff, left == 0);
    ShowPrize();
}

void WorldBossScript::ShowPrize() {
    const bool hasFought = WorldBossInfo->MyScore > 0;
    setText(promise, localized(hasFought ? "Text_WorldBoss_AtLeast" : "Text_WorldBoss_FightFor"));
    const auto prize = worldBossPromise(user());
    for (size_t i = 0; i < prizes.size(); i++) {
        setShown(prizes[i], i < prize.size());
        if (prizes[i] && i < prize.size()) prizes[i]->Initialize(prize[i].reward, prize[i].value0, prize[i].value1);
    }
}

// Tells the player, after his return to the lobby, why the server has refused his fight. The reason is empty if a
// message has shown it already.
Task<> WorldBossScript::TellRefusal() {
    if (!std::exchange(RefusedEntry::bWorldBossEnterError, false)) co_return;
    const std::string why = std::exchange(RefusedEntry::bWorldBossEnterError_msg, "");
    if (why.empty()) co_return;
    co_await MessageBox::Tell(localized("Text_WorldBoss_Retry", UtilFunctions::RefusalNote(why)));
}

// ---- Reward, ranking and help ----

void WorldBossScript::OnReward() {
    if (WorldBossInfo && !WorldBossInfo->bReward && !isTakingReward) start(GetRewardProcess());
}

Task<> WorldBossScript::GetRewardProcess() {
    const During takingReward(isTakingReward);
    const FailureNotice failure;
    std::optional<BusySign> busy(std::in_place);
    const auto [isGiven, rank, percent, score] = co_await user().arena().GetWorldBossReward(WorldBossInfo->boss_id);
    busy.reset();
    if (!isGiven) co_return co_await failure.Tell("Text_WorldBoss_RewardFailed");
    const std::string text = rank > 0 ? localized("Text_WorldBoss_RewardPopup", UtilFunctions::GetMoneyUnit(score),
                                                  rank, format("{0:F1}%", percent))
                                      : localized("Text_WorldBoss_RewardPopup_NoRank");
    co_await MessageBox::Show({.text = text, .bNoLocalization = true, .onlyOk = true});
    setShown(RewardbtnOn, false);
    setShown(RewardbtnOff, true);
}

void WorldBossScript::OnRankingCheck() {
    if (!RankListScript || !WorldBossInfo) return;
    RankListScript->object().show();
    RankListScript->Initialize(WorldBossInfo);
}

void WorldBossScript::OnHelp() {
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript())
        lobby->OpenHelp({.HelpType = HelpScript::HELP_TYPE::WORLDBOSS});
}

// ---- Entering the fight, and leaving the screen ----

void WorldBossScript::OnEnter() {
    if (!IsEnterInit || !WorldBossInfo) return;
    IsEnterInit = false;
    start(StartEnterWorldBoss());
}

Task<> WorldBossScript::StartEnterWorldBoss() {
    const Guard done([this] { IsEnterInit = true; });
    if (IsInspectionDungeon()) {
        co_await MessageBox::Tell("Text_WorldBoss_Inspection");
        co_return OnClose();
    }
    if (WorldBossInfo->EnterCount >= maxEntries) {
        co_await MessageBox::Tell("Text_WorldBoss_EnterFail");
        co_return;
    }
    if (strongestHeroes(*user().charInfo, {.places = worldBossPlaces}).size() < worldBossPlaces) {
        co_await MessageBox::Tell(localized("Text_WorldBoss_FewHeroes", worldBossPlaces));
        co_return;
    }
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) co_return;
    const auto stages = GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::WORLDBOSS);
    const auto stage = std::ranges::find(stages, WorldBossInfo->boss_id, &WorldDungeonRewardData::act);
    if (stage == stages.end()) co_return log::warning("Not Find WorldBoss Info");
    lobby->OpenBattleInfo(stage->world, stage->act, stage->stage, stage->difficulty);
}

void WorldBossScript::OnClose() {
    with(RankListScript, [](WorldBossRankListScript& ranking) {
        if (ranking.object().isShown()) ranking.Onclose();
    });
    TellLobby("CloseWorldBoss");
}

REGISTER(WorldBossScript, Component) {
    FIELDS(RewardbtnOn, RewardbtnOff, EnterBtnOn, EnterBtnOff, bossTexture, bossName, remainTime, currentScore,
           currentRanking, EnterCount, RankListScript, promise, prizes);
    OPERATIONS(Initialize, InitializePorcess, OnHelp, OnReward, OnRankingCheck, OnEnter, OnClose);
}

} // namespace game
