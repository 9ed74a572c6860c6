#include "client/battle/LobbyRoad.h"
#include "client/battle_ui/BattleEnterInfoScript.h"
#include "client/battle_ui/ResultScript.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyScript.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MakeRoom.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"

namespace game {

// ---- To the battle loader ----

EnterStageScript* PartyScript::LoaderOfBattle() {
    const UIBattleHUD* hud = UIBattleHUD::Current();
    return hud ? hud->enterStageScript.get() : nullptr;
}

EnterStageScript* PartyScript::MakeLoader() {
    if (LobbyRoad::isOpen()) return LobbyRoad::BuildEnterStageScript();
    EnterStageScript* loader = LoaderOfBattle();
    return loader ? UtilFunctions::CloneEnterStage(loader->object()) : nullptr;
}

void PartyScript::CloseBattleMenu() {
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->ClosePauseMenu();
}

// ---- To an inventory that is full ----

Task<> PartyScript::CheckInventoryFull() {
    const SLOT_TYPE full = FullInventory();
    if (!LobbyRoad::isOpen() && !ResultScript::Current) { // the battle below still runs
        co_await MessageBox::Tell(textOfFull(full));
        co_return;
    }
    if (!co_await wantsToMakeRoom(full)) co_return;
    if (LobbyRoad::isOpen()) GoToInventory();
    else if (const Ref<ResultScript> result = ResultScript::Current) co_await GoToInventory(result);
}

// The result of a battle has ways of its own.
Task<> PartyScript::GoToInventory(Ref<ResultScript> result) {
    const SLOT_TYPE full = FullInventory();
    if (full != SLOT_TYPE::HERO) {
        Object* parent = result->object().parent();
        auto* stage = parent ? parent->below<BattleEnterInfoScript>() : nullptr;
        if (stage) {
            stage->OnClose();
            UtilFunctions::PlayUITweens(object(), true, false);
            co_await realSeconds(0.35);
        }
        UILoadManager::Instance().Close(object());
        if (full == SLOT_TYPE::RUNE) result->OnRune(nullptr);
        else result->OnEquipment(nullptr);
        co_return;
    }
    result->OnMap();
    PlayerPrefsScript::SetInt("ResultToInventroy", 1);
    UILoadManager::Instance().Close(object());
}

void PartyScript::GoToInventory() {
    const SLOT_TYPE full = FullInventory() == SLOT_TYPE::GRINDER ? SLOT_TYPE::ITEM : FullInventory();
    object().hide();
    if (CurrentPartyType() == PARTY_TYPE::DUNGEON) LobbyRoad::DirectToInventory_Dungeon(full);
    else LobbyRoad::DirectToInventory_SubDungen(full);
}

} // namespace game
