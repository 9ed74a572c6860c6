// Battles that repeat themselves: what a run adds to the totals, what ends the series, and how the next run begins.
#include "client/battle/Battle.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/PartyScreen.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void ResultScript::AddToTotals(eRESULT eWin, const Shared<RewardInformation>& reward) {
    AutoRepeatInfo::PlayRepeatCount++;
    if (eWin != eRESULT::WIN) return;
    AutoRepeatInfo::PlayRepeatWin++;
    if (!reward) return;
    using enum REWARD_TYPE;
    auto rewards = rewardsIn(*reward);
    std::erase_if(rewards, [](auto& each) { return each.reward == USER_EXP; });
    putFirst(rewards, {ARENA_KEY, CASH, KEY, FRIENDSHIP, GOLD, GOLDEN_TICKET, HONOR, NORMAL_SCROLL, RARE_SCROLL,
                       SOUL_COIN, EVENT_ITEM_00, HERO, ITEM, GRINDER, RUNE});
    for (auto& each : rewards) AutoRepeatInfo::Add(each);
}

// ---- What ends a series ----

Task<bool> ResultScript::EndsByNotice() {
    if (isSeriesOptionOn("PopupIgnore")) co_return false;
    auto& player = user();
    co_await player.LevelUpResult();
    const bool hasNewLevel = player.bLevelUpState;
    const bool hasQuest = co_await TellCompletedQuest();
    co_return hasNewLevel || hasQuest;
}

Task<bool> ResultScript::EndsByChapter() {
    if (!isSeriesOptionOn("ChapterFinish")) co_return false;
    co_await ProcessChapterReward();
    co_return !isBattleRepeated();
}

static Task<bool> endsByFullInventory() {
    const auto& player = user();
    const char* why = player.HasHeroFull()   ? "Text_HeroFull_Message"
                      : player.HasItemFull() ? "Text_ItemFull_Message"
                      : player.HasRuneFull() ? "Text_RuneFull_Message"
                                             : nullptr;
    if (why) co_await MessageBox::Tell(why);
    co_return why;
}

// Whether the battle was lost because its time was up. Repeated battles go on after such a defeat.
static bool isTimeUp() {
    const UIBattleHUD* screen = UIBattleHUD::Current();
    const Battle* battle = Battle::Current();
    return (screen && screen->bAutoRetry) || (battle && battle->IsTimeUp());
}

Task<bool> ResultScript::EndsByDefeat(eRESULT eWin, bool bFirstDefeat) {
    if (eWin != eRESULT::LOSE || isTimeUp() || !isSeriesOptionOn("BattleFail")) co_return false;
    co_await OpenDefeatPanel(bFirstDefeat);
    co_return true;
}

static bool canPay(const ResultPendingInfo& info, std::string& error) {
    MessageBox::PopupType ignored{};
    return UtilFunctions::CheckDungeonCost(info.world, info.Act, info.Stage, info.difficult, error, ignored);
}

Task<> ResultScript::WaitForKeys(Shared<ResultPendingInfo> info, int cost) {
    const Vector3 place = transform().position() - Vector3::up() * 0.5f;
    const Ref<Object> hint =
        UtilFunctions::CreateTooltipBox(place, localized("Text_AutoBattle_Message_StandbyKey"), false, false, 0, 5);
    setShown(waitingPanel, true);
    const Ref<UserDataManager> player = UserDataManager::Instance;
    auto isWanted = [] { return isBattleRepeated(); }; // false: the player has pressed the panel's button to stop
    for (std::string error; isWanted();) {
        if (player->userinfo->dungeonCost < cost) {
            player->SimultedUpdateCosts();
            co_await nextFrame();
            continue;
        }
        co_await player->account().UpdateInfo();
        if (canPay(*info, error)) break;
        co_await seconds(5);
    }
    setShown(waitingPanel, false);
    if (hint) hint->hide();
}

Task<bool> ResultScript::EndsByCost(Shared<ResultPendingInfo> info) {
    std::string error;
    if (canPay(*info, error)) co_return false;
    const auto row = GameDataTable::Instance().GetStageRewardInfo(info->world, info->Act, info->Stage, info->difficult);
    if (info->world == WORLD_TYPE::GUERILLA && user().userinfo->guerillaCost < 1)
        error = "Text_GuerillaDungeon_NotCost";
    else if (info->world != WORLD_TYPE::GOLDENCAT && !isSeriesOptionOn("KeyNotEnough")) {
        co_await WaitForKeys(info, row.cost);
        co_return !isBattleRepeated();
    }
    co_await MessageBox::Tell(error);
    co_return true;
}

Task<bool> ResultScript::EndsSeries(eRESULT eWin, Shared<ResultPendingInfo> info) {
    const auto& player = user();
    if (player.userinfo->gold < Constants::GetAutoBattleNeedGold(info->difficult)) {
        co_await MessageBox::Tell("Text_NotEnoughGold");
        co_return true;
    }
    // EndsByDefeat also shows the advice after a defeat, so it comes before the checks below.
    if (co_await EndsByDefeat(eWin, info->bFirstDefeat)) co_return true;
    if (co_await EndsByNotice()) co_return true;
    if (co_await EndsByChapter()) co_return true;
    if (co_await endsByFullInventory()) co_return true;
    log::info("[ResultProcess] world = {0} chapter = {1} stage = {2}difficult = {3}", enumText(info->world), info->Act,
              info->Stage, enumText(info->difficult));
    if (!player.GetStageInfo(info->world, info->Act, info->Stage, info->difficult)) {
        co_await MessageBox::Tell(kindOf(info->world).closed);
        co_return true;
    }
    co_return co_await EndsByCost(info);
}

// Whether a question waits for an answer. The next battle, which costs gold and keys, would close it unanswered.
static bool isAsked() {
    const UIBattleHUD* screen = UIBattleHUD::Current();
    return MessageBox::IsAsking() || (screen && screen->IsAskingToStop());
}

Task<> ResultScript::RepeatProcess(eRESULT eWin, Shared<ResultPendingInfo> info) {
    AddToTotals(eWin, info->reward);
    EnableButtons(true);
    auto isStopped = [] { return !isBattleRepeated(); }; // the player can stop repeated battles at any time
    const bool ends = co_await EndsSeries(eWin, info);
    co_await until([] { return !isAsked(); });
    if (ends || isStopped()) co_return EndSeries();

    const Ref<Object> busy = UtilFunctions::GetLoadingProgress();
    Guard quiet([busy] {
        if (busy) busy->send("SetDestroy");
    });
    partyScript = nullptr;
    OnRepeat(nullptr);
    const Ref<Object> party = partyScript;
    if (!party) co_return EndSeries(); // OnRepeat could not open the party screen
    if (UIBattleHUD* screen = UIBattleHUD::Current()) screen->SetAutoStopButton(false);
    while (party && !PartyScreen::IsReady(*party)) co_await nextFrame();
    if (!party) co_return EndSeries();
    if (isStopped()) co_return CloseScreen(*party);
    party->send("OnEnterDungeon");
}

} // namespace game
