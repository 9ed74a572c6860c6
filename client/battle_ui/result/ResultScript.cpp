// Reports a finished battle to the server, then begins a story scene or shows the result.
#include "client/battle_ui/result/ResultScript.h"

#include "client/battle/Battle.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/stage/BattlePlayData.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/statistics/BattleReportScript.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/RewardETCSlot.h"
#include "client/items/RuneSlot.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/OpenedNews.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ArenaRecords.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/RewardInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

Ref<ResultScript> ResultScript::Current;

void ResultScript::onCreated() {
    Current = this;
    currentResultInfo = nullptr;
}

Shared<UserPlayData> ResultScript::BuildPlayData() { return game::BuildPlayData(); }

// ---- Entry ----

void ResultScript::Initialize(eRESULT bWin) {
    currentResultInfo = nullptr;
    EnterStageScript::onCancelled = [self = Ref<ResultScript>(*this)] {
        if (self) self->EnableButtons(true); // the next battle was not entered: the player has to choose again
    };
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    if (entry && entry->Act == 0) return (void)start(DoPrologueScenario());

    Object* waiting = findObject(ResultPendingInfoComp::objectName);
    const auto* pending = waiting ? waiting->component<ResultPendingInfoComp>() : nullptr;
    if (pending && pending->info->bPending) {
        start(ResultProcess(bWin, pending->info, nullptr));
        waiting->hide();
        waiting->destroy();
        return;
    }
    const Battle* battle = Battle::Current();
    if (auto* report = BattleReportTableScript::Instance(); report && battle) report->playTime = battle->PlayTime();
    start(OpenResultProcess(bWin));
}

// ---- The story ----

// Begins a story scene without a party, since the scene brings its own heroes.
static void playStory(const EnterBattleInfo& entry, int stage, bool isAfterBattle) {
    const UIBattleHUD* screen = UIBattleHUD::Current();
    EnterStageScript* loader = screen ? screen->enterStageScript.get() : nullptr;
    if (!loader) return log::error("The screen of the battle has no loader");
    loader->Initialize({.world = entry.world, .act = entry.Act, .stage = stage, .difficult = entry.difficult},
                       isAfterBattle);
}

Task<> ResultScript::DoPrologueScenario() {
    constexpr int lastStage = 4;
    constexpr float cheer = 2.2f;
    if (const UIBattleHUD* screen = UIBattleHUD::Current()) setShown(screen->WonLabel, true);
    co_await seconds(cheer);
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    int next = entry ? entry->Stage + 1 : lastStage + 1;
    while (next <= lastStage &&
           !EnterStageScript::hasScenario(entry->world, entry->difficult, entry->Act, next, SCENE_TYPE::PRE))
        next++;
    const UIBattleHUD* screen = UIBattleHUD::Current();
    if (next <= lastStage) {
        PlayerPrefsScript::SetInt(StoredKeys::OpeningStage, next);
        playStory(*entry, next, false);
    } else if (screen && screen->enterStageScript) screen->enterStageScript->ToWorld(false);
}

// ---- The server ----

static Task<EndAnswer> leave(ResultScript::eRESULT bWin, Shared<UserPlayData> playData) {
    const EnterBattleInfo& entry = *Battle::BATTLE_INFO();
    auto* report = BattleReportTableScript::Instance();
    co_return co_await kindOf(entry.world)
        .server->leave({.world = entry.world,
                        .act = entry.Act,
                        .opponent = entry.arenaOpponentPZGUID,
                        .result = static_cast<BattleResult>(bWin),
                        .playData = playData,
                        .statistics = report ? report->ToJson() : "",
                        .damage = report ? report->PlayerDamage() : 0,
                        .raid = entry.raidInfo});
}

static bool isCleared(const ResultPendingInfo& stage) {
    const auto progress = user().GetStageInfo(stage.world, stage.Act, stage.Stage, stage.difficult);
    return progress && progress->clear;
}

// Called after the first victory in a stage. Adds the stage's gifts to the player's data, and stores notices about
// newly opened features.
static Task<> noteFirstClear(ResultPendingInfo stage) {
    auto& player = user();
    if (stage.Act == 1 && stage.Stage == 4) {
        if (player.userSummonResourceInformation) player.userSummonResourceInformation->rare_scroll++;
        PlayerPrefsScript::SetInt("Tutor_Basic", 1);
    }
    if (stage.Act == 1 && stage.Stage == 2) co_await player.heroes().GetCharacterInfo();
    // The town shows this news later, perhaps after a restart of the game.
    OpenedNews::add(UtilFunctions::IsOepnContentsFlag_Dungeon(stage.world, stage.difficult, stage.Act, stage.Stage));
}

// ---- All steps from the battle to its result ----

Task<> ResultScript::OpenResultProcess(eRESULT bWin) {
    ResultPendingInfo stage;
    stage.SetStage(*Battle::BATTLE_INFO());
    if (TopMenuPanel) TopMenuPanel->send("SetResultExpression", stage.world);
    lastPlayData = BuildPlayData();
    const bool wasCleared = isCleared(stage);
    const EndAnswer answer = co_await leave(bWin, lastPlayData);
    myPrevScore = answer.myPrevScore;
    enemyPrevScore = answer.enemyPrevScore;
    if (answer.isRefused) {
        currentResultInfo = make<ResultPendingInfo>(stage);
        OnMap();
        co_return;
    }
    MarkCompleteMissions();
    const bool isFirstClear = !wasCleared && isCleared(stage);
    if (isFirstClear) co_await noteFirstClear(stage);

    const Ref<ResultPendingInfoComp> pending =
        BuildPendingResult(answer.reward, answer.isFirstDefeat, answer.rankInfo, answer.prevBestPlayTime);
    const Shared<ResultPendingInfo> info = pending->info;
    info->arenaResult = answer.arenaResult;
    info->guildWarBattleResult = answer.guildWarResult;
    info->raidDamage = answer.raidDamage;
    info->keysBack = answer.keysBack;

    Object* screen = UtilFunctions::GetUIRoot();
    if (bWin != eRESULT::WIN && screen) screen->send("FadeGamePanel", 1);
    if (bWin == eRESULT::LOSE && stage.world == WORLD_TYPE::GOLDENCAT && info->reward && info->reward->GOLD > 0)
        MessageBox::Show(
            {.text = localized("Text_Goldencat_Lose", info->reward->GOLD), .bNoLocalization = true, .onlyOk = true});
    if (bWin == eRESULT::WIN &&
        EnterStageScript::hasScenario(stage.world, stage.difficult, stage.Act, stage.Stage, SCENE_TYPE::POST)) {
        co_await seconds(1);
        if (isFirstClear) {
            if (const EnterBattleInfo* entry = Battle::BATTLE_INFO()) playStory(*entry, entry->Stage, true);
            info->bPending = true;
            UtilFunctions::KeepInSession(pending->object());
            co_return;
        }
    }
    co_await ResultProcess(bWin, info, lastPlayData);
}

RECORD(ResultScript::Outcome) {}
REGISTER(ResultScript, Component) {
    FIELDS(heroBaseSlot, heroGrid, heroes_bg_widget, heroes_4_width, heroes_5_width, rewardGrid, battleInfoGrid,
           rewardScrollView, battleInfoScrollView, ExpLabel, PlayTimeLabel, Coin, guildScoreLabel, PlayTimeBestScoreObj,
           goldContainer, experienceContainer, damageContainer, damageLabel, guildScoreContainer, rewardHeroSlot,
           rewardItemSlot, rewardRuneSlot, rewardEtcSlot, rewardsAmountLabel, noItemLabel, battleSceneName,
           heroPopupPanel, foodPopupPanel, levelPopupPanel, ItemPopupPanel, EtcPopupPanel, DefeatPanel,
           chapterMissionPanel, CoinLengthT);
    FIELDS(prevStageButton, nextStageButton, replayButton, mapButton, EqupmentButton, battleReportButton, townButton,
           repeatFirstButton, nextAfterwardsButton, leaveButton, nextStageNewObject, nextAreaRecommend, ReplayLockIcon,
           PreviousLockIcon, NextLockIcon, EquipLockIcon, waitingPanel, TopMenuPanel, TopMenuMailNotify, TopMenuButtons,
           battleReportScript, arenaResultScript, worldBossResultScript, BattleList, ResultWidgetObject,
           BattleResultSceneObject, BattleResultSceneWin, BattleResultSceneLose, ResultPanelTimingWin,
           ResultPanelTimingLose, RankUpObj, TutorialGuildMakers);
    OPERATIONS(OnRepeat, OnPrevStage, OnNextStage, OnMap, OnTown, OnEquipment, OnRune, OnBattleReport, OnNextBattle,
               OnCloseBattleWidget, CloseWaitingPanel, OpenInfo);
}
REGISTER(ResultFailScript, ResultScript) { FIELDS(GamePanel); }

} // namespace game
