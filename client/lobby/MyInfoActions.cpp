// The buttons of the bar at the top of the lobby.
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/data/Shop.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/MyInfoPopup.h"
#include "client/lobby/MyInfoScript.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/shop/ProductRules.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

using LOCK = Tutorial::LOCK_CATEGORY;

// ---- The buttons beside the counters, which lead to the shop ----

void MyInfoScript::Recharge(Button* button, OpenPageType page, LOCK lock, bool LRreverse, int side) {
    // The lock is checked only if a button is given, since the tooltip with the reason is placed
    // at that button. `why` is filled by IsLock and is already the text to show.
    std::string why;
    if (!button || !Tutorial::IsLock(lock, &why)) return OpenCashShop(page);
    UtilFunctions::CreateTooltipBox(button->transform().position(), why, true, LRreverse, side);
}
void MyInfoScript::OnRechargeKey(Button* button) { Recharge(button, OpenPageType::KEY, LOCK::ETC); }
void MyInfoScript::RechargeGold(Button* button) { Recharge(button, OpenPageType::GOLD, LOCK::ETC, false, 3); }
void MyInfoScript::OnRechargeHornor(Button* button) { Recharge(button, OpenPageType::HONOR, LOCK::ETC, true, 3); }
void MyInfoScript::RechargeCrystal(Button* button) { Recharge(button, OpenPageType::CRYSTAL, LOCK::ETC, false, 3); }
void MyInfoScript::RechargeArenaCost(Button* button) { Recharge(button, OpenPageType::ARENA, LOCK::ETC, true); }
void MyInfoScript::RechargeArenaCost_ArenaStage(Button* button) {
    Recharge(button, OpenPageType::ARENA_STAGE, LOCK::ETC);
}
void MyInfoScript::RechargeAdventCost(Button* button) { Recharge(button, OpenPageType::ADVENT, LOCK::ETC); }
void MyInfoScript::RechargeAdventCost_AdventStage(Button* button) {
    Recharge(button, OpenPageType::ADVENT_STAGE, LOCK::ETC);
}
void MyInfoScript::RechargeFriendShipCost(Button* button) { Recharge(button, OpenPageType::FRIENDSHIP, LOCK::ETC); }
void MyInfoScript::RechargeGoldenCatCost(Button* button) { Recharge(button, OpenPageType::GOLDCAT, LOCK::ETC); }
// Soul coins depend on the lock of the soul dungeon, whereas the other counters above share ETC.
void MyInfoScript::RechargeSoulCoinCost(Button* button) { Recharge(button, OpenPageType::SOUL, LOCK::SOUL_DUNGEON); }

// Tries the lobby first; if TellLobby returns true, the message has been taken and nothing more is
// done. Otherwise the shop is to open over a battle's result, so the nearest ResultScript is
// searched for from this object upwards through its parents. Without one, or without a shop panel,
// nothing is hidden and nothing opens.
void MyInfoScript::OpenCashShop(OpenPageType page) {
    if (TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_TopBtnFrom, page})) return;
    if (!crystalShopPanel) crystalShopPanel = UtilFunctions::CreateCrystalShopPanel();
    ResultScript* result = nullptr;
    for (Object* above = &object(); above && !result; above = above->parent())
        result = above->component<ResultScript>();
    if (!result || !crystalShopPanel) return;
    CrystalShopPage opening{OpendCondition::Result_TopBtnFrom, page};
    // Only the parts that are active now are noted, so that closing the shop doesn't bring up a
    // part that was hidden before. If just ResultWidgetObject and BattleList are active, `covered`
    // holds these two. The list must be complete before the loop below hides them, since
    // isActive() would no longer tell them apart.
    for (auto& part : {result->BattleResultSceneObject, result->worldBossResultScript, result->arenaResultScript,
                       result->ResultWidgetObject, result->BattleList})
        if (part && part->isActive()) opening.covered.push_back(part);
    for (auto& part : opening.covered) part->hide(); // the shop shows them again when it closes
    UtilFunctions::CallPanel(crystalShopPanel.get(), "Initialize", Argument::of(opening));
}

static const SoldByScreen keys(PRODUCT_TYPE::KEY_100), arenaTickets(PRODUCT_TYPE::ARENA_MAX);

// Checks in turn that the type is sold here, that the purse has room and that the player can pay,
// and only then asks him. With a full key purse, for example, he reads
// Text_Buy_AlreadyDungeonCostMax and no price is worked out. A refusal at the question ends the
// task before the purchase is requested.
Task<> MyInfoScript::StartResourceBuy(UserResourceType type) {
    auto& player = user();
    const bool forKeys = type == UserResourceType::DUNGEON_COST_MAX;
    if (!forKeys && type != UserResourceType::ARENA_COST_MAX) co_return; // the other types are not for sale here
    if (purseOf(player, forKeys ? "KEY" : "ARENA_KEY").isFull()) {
        MessageBox::Tell(forKeys ? "Text_Buy_AlreadyDungeonCostMax" : "Text_Buy_AlreadyArenaCostMax");
        co_return;
    }
    const PRODUCT_TYPE product = forKeys ? keys : arenaTickets;
    const Price price = nextPrice(product);
    if (const std::string why = whyNotPay(player, price); !why.empty()) {
        MessageBox::Tell(why);
        co_return;
    }
    // The text is localized here because the amount has to be put into it. The box must therefore
    // not treat it as a key again, hence bNoLocalization.
    const std::string question = localized(forKeys ? "Text_Buy_BattleCost" : "Text_Buy_ArenaCost", price.at(0).amount);
    if (!co_await MessageBox::Confirm({.text = question, .bNoLocalization = true})) co_return;
    if (!co_await player.shop().BuyResource(product)) co_await MessageBox::Tell("Text_NotBought");
}

// ---- Panels, made from this component's templates if it has them, otherwise taken from the lobby or the battle ----

Object* MyInfoScript::OwnPanel(Ref<Object>& panel, const Ref<Object>& source, const char* name) {
    // Makes the panel at most once: `panel` refers to the caller's member, so the clone stored
    // there is what the next call returns. Without a template the result is null, which sends the
    // callers on to the lobby or the battle.
    if (panel || !source) return panel.get();
    Object* root = UtilFunctions::GetUIRoot();
    Object& made = root ? clone(*source, *root) : clone(*source);
    made.setName(name);
    panel = made;
    return &made;
}

static UIBattleHUD* battle() { return UIBattleHUD::Current(); }

void MyInfoScript::OpenOption() {
    // The template needs an OptionScript on its topmost object, as that is used at once.
    if (Object* panel = OwnPanel(optionPanelInst, OptionPrefab, "Options"))
        panel->component<OptionScript>()->OpenOptionMenu();
    else if (worldScript) worldScript->OpenOptionMenu();
    else if (battle()) battle()->OnOptionMenu();
}

void MyInfoScript::OpenChat() {
    if (ChatPrefab) {
        // A chat panel that exists already is found by its name and used instead of making a
        // second one. The name must therefore be the same here and in OwnPanel. StartUp is sent
        // only to a panel that was made just now, and before its first Open.
        if (!chatPanelInst) chatPanelInst = findObject("ChatInst");
        if (!chatPanelInst && OwnPanel(chatPanelInst, ChatPrefab, "ChatInst")) {
            chatPanelInst->show();
            chatPanelInst->send("StartUp");
        }
        const Ref<Object> noButton;
        UtilFunctions::CallPanel(chatPanelInst.get(), "Open", Argument::of(noButton));
    } else if (worldScript) {
        worldScript->object().send("OpenChatMenu");
    } else if (battle()) {
        battle()->OpenChatMenu(nullptr);
    }
}

void MyInfoScript::OpenMail() {
    std::string why;
    // The lock comes before the panel is made, so a locked mailbox leaves no panel behind. Without
    // mailButton there is no place for the tooltip and the call just ends.
    if (Tutorial::IsLock(LOCK::BASE_TUTORIAL, &why)) {
        if (mailButton) UtilFunctions::CreateTooltipBox(mailButton->transform().position(), why, true, true);
        return;
    }
    if (Object* panel = OwnPanel(mailPanelInst, MailPrefab, "Mail")) UtilFunctions::CallPanel(panel, "OpenMailMenu");
    else if (worldScript) worldScript->object().send("OpenMailMenu");
    else if (battle()) battle()->OpenMailMenu();
}

void MyInfoScript::OnMyInfoPopup() {
    // During a visit the bar shows the host's name and level, but the popup is filled from the
    // player's own records, so it stays closed.
    if (LobbyMenu::bVisitOtherUserMode || !myInfoPopup) return;
    myInfoPopup->object().show();
    myInfoPopup->Initialize();
}

} // namespace game
