// The part of PropDungeonScript that sells access to closed acts and further attempts.
#include <algorithm>

#include "client/battle/entry/LobbyRoad.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/UtilTexts.h"
#include "client/dungeons/PropDungeonScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/DungeonRules.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/ProductRules.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

// ---- Elements ----

Task<> PropDungeonScript::ReadUnlocks() {
    const auto unlocked = co_await user().world().GetUnlockedPropDungeonInfo();
    if (!unlocked) co_return;
    for (auto& [act, until] : *unlocked) unlockedPropDungeons.set(act, until);
}

void PropDungeonScript::UpdatePropDungeonInfo() {
    const auto& player = user();
    for (auto& [act, until] : unlockedPropDungeons) {
        const size_t i = static_cast<size_t>(act) - 1;
        if (i >= propButtons.size() || i >= propLocks.size() || !propButtons[i]) continue;
        Toggle& tab = *propButtons[i];
        const bool isUnlocked = player.Now() < until;
        if (!isUnlocked) {
            const auto progress = player.GetStageInfo(dungeonType, act, 1, DUNGEON_DIFFICULTY::EASY);
            if (progress && !progress->CLOSED()) continue; // open today for all players
            tab.setQuietly(false);
        }
        tab.object().show();
        setShown(propLocks[i], !isUnlocked);
        setEnabled(tab.object().component<Button>(), isUnlocked);
    }
    bool isAnyClosed = false;
    for (size_t i = 0; i < std::min(propButtons.size(), propLocks.size()); i++)
        isAnyClosed |= propButtons[i] && propButtons[i]->object().isShown() && propLocks[i] && propLocks[i]->isShown();
    setShown(PropDungeonUnlockInfo, isAnyClosed);
}

// Whether the act is open today according to the game's tables.
static bool isPlannedToday(int act) {
    const auto stage =
        GameDataTable::Instance().GetWorldDungeonInfo(WORLD_TYPE::PROP, act, 1, DUNGEON_DIFFICULTY::EASY);
    return std::ranges::count(stage.open_day, static_cast<int>(UserDataManager::Now().weekday())) > 0;
}

void PropDungeonScript::UpdateRemainTimes() {
    if (dungeonType != WORLD_TYPE::PROP) return;
    const DateTime now = UserDataManager::Now();
    for (auto& [act, until] : unlockedPropDungeons) {
        const size_t i = static_cast<size_t>(act) - 1;
        if (i >= propUnlockRemainTimeLabels.size() || !propUnlockRemainTimeLabels[i]) continue;
        Label& label = *propUnlockRemainTimeLabels[i];
        if (until > now && !isPlannedToday(act)) {
            label.object().show();
            const std::string left = UtilFunctions::MakeTimeSpanStringOnly(until - now);
            // The unit stands below the number, since the label is narrow.
            label.text = localized("Text_PropDungeon_RemainUnlockTime", replaced(left, "\u00A0", "\n"));
        } else if (label.object().isShown()) {
            label.object().hide();
            if (i < propButtons.size() && propButtons[i] && propButtons[i]->isOn()) start(InitializeProcess());
            else UpdatePropDungeonInfo();
        }
    }
}

void PropDungeonScript::UnlockPropDungeon(Button* lock) {
    if (dungeonType == WORLD_TYPE::PROP) start(UnlockPropDungeonProcess(ActOf(lock->object())));
}

static bool isOpenForAll(int act) {
    const auto progress = user().GetStageInfo(WORLD_TYPE::PROP, act, 1, DUNGEON_DIFFICULTY::EASY);
    return progress && !progress->CLOSED();
}

Task<> PropDungeonScript::UnlockPropDungeonProcess(int act) {
    if (isPlannedToday(act)) { // the tab is locked only because loading the stages has failed
        const FailureNotice failure;
        co_await InitializeProcess();
        if (!isOpenForAll(act)) co_await failure.Tell("Error_Refused");
        co_return;
    }
    constexpr int price = Constants::UNLOCK_PROP_DUNGEON_CASH_PRICE;
    if (user().userinfo->cash < price) {
        co_await MessageBox::Tell("Text_NotEnoughCash");
        co_return;
    }
    static constexpr const char* elements[] = {"Fire", "Water", "Forest", "Light", "Dark"};
    const bool isElement = act >= 1 && act <= static_cast<int>(std::size(elements));
    const std::string element = isElement ? localized(std::string("Text_Common_Prop_") + elements[act - 1]) : "";
    const std::string question = localized("Text_PropDungeon_UnlockConfirm", element, price);
    if (!co_await MessageBox::Confirm({.text = question, .bNoLocalization = true})) co_return;

    if (isPlannedToday(act) || isOpenForAll(act)) co_return; // a new day has opened the element meanwhile
    auto& player = user();
    const BusySign busy;
    co_await player.world().UnlockPropDungeon(act);
    co_await ReadUnlocks(); // also after a refusal, so that the tabs show what is really open
    UpdatePropDungeonInfo();
    co_await player.world().GetWorldInfo(WORLD_TYPE::PROP);
    const DateTime* until = unlockedPropDungeons.find(act);
    const size_t i = static_cast<size_t>(act) - 1;
    const bool isUnlocked = until && player.Now() < *until && dungeonType == WORLD_TYPE::PROP;
    if (isUnlocked && i < propButtons.size() && propButtons[i]) Select(*propButtons[i]);
}

// ---- Ambushes ----

Task<> PropDungeonScript::UpdateGuerillaDungeonInfo() {
    auto& player = user();
    co_await player.shop().GetLimitedGoodsInfo();
    co_await player.account().UpdateInfo();
    const auto* offer = player.limitedGoodsInformation.find(PRODUCT_TYPE::GUERRILLACOST_1);
    const bool canReset = offer && *offer && (*offer)->buy_enable;
    setText(myGuerillaCountLabel, format("{0} / {1}", player.userinfo->guerillaCost, Constants::MAX_GUERILLA_COST));
    setText(myGuerillaResetCountLabel, localized("Text_GuerillaDungeon_ResetCount", canReset ? 1 : 0, 1));
    setShown(myGuerillaResetBtn, canReset);
    co_await nextFrame();
}

void PropDungeonScript::OnGuerillaReset() { start(GuerillaResetPorcess()); }

Task<> PropDungeonScript::GuerillaResetPorcess() {
    auto& player = user();
    const char* refusal = !myGuerillaResetBtn || !myGuerillaResetBtn->isShown() ? "Text_NotResetGuerilla"
                          : player.userinfo->guerillaCost != 0                  ? "Text_GuerillaReset_02"
                                                                                : nullptr;
    if (!refusal) {
        const PRODUCT_TYPE entries = PRODUCT_TYPE::GUERRILLACOST_1;
        const std::string question = entriesQuestion(entries, "Text_GuerillaReset_01");
        if (!co_await MessageBox::Confirm({.text = question, .bNoLocalization = true})) co_return;
        // If a new day began while the question was open, the player has free attempts again.
        if (player.userinfo->guerillaCost != 0) refusal = "Text_GuerillaReset_02";
        else if (!canPay(player, nextPrice(entries))) refusal = "Text_NotEnoughCash";
        else if (!co_await player.shop().BuyResource(entries)) refusal = "Text_NotResetGuerilla";
    }
    co_await MessageBox::Tell(refusal ? refusal : "Text_GuerillaReset_03");
    if (!refusal) co_await UpdateGuerillaDungeonInfo();
}

// ---- Souls ----

void PropDungeonScript::UpdateSoulDungeonInfo() {
    const UserInfo& self = *user().userinfo;
    setText(soulCoinLabel, UtilFunctions::GetMoneyUnit(self.soulcoin));
    setText(soulBattleAmountLabel, format("{0} / {1}", self.soulDungeonCost, Constants::MAX_SOUL_COST));
}

// ---- Called by the party screen, which sells entries too ----

static PropDungeonScript* panel() {
    Object* made = WorldMapScript::MadePanel("PropDungeon");
    return made ? made->component<PropDungeonScript>() : nullptr;
}

static const bool hooks[] = {
    LobbyRoad::UpdateGuerillaDungeonInfo.always([]() -> Running<> {
        PropDungeonScript* dungeon = panel();
        return dungeon ? dungeon->start(dungeon->UpdateGuerillaDungeonInfo()) : Running<>();
    }),
    LobbyRoad::UpdateSoulDungeonInfo.always([]() -> Running<> {
        if (PropDungeonScript* dungeon = panel()) dungeon->UpdateSoulDungeonInfo();
        return {};
    }),
};

} // namespace game
