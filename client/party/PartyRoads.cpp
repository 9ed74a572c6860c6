#include "client/battle/entry/LobbyRoad.h"
#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyScript.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MakeRoom.h"
#include "client/ui/Screens.h"
#include "client/ui/UILoadManager.h"

namespace game {

// ---- The battle loader ----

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

// ---- Opening the full inventory ----

Task<> PartyScript::CheckInventoryFull() {
    const SLOT_TYPE full = FullInventory();
    const bool isInReach = LobbyRoad::isOpen() || ResultScript::Current; // false during a battle
    if (!co_await wantsToMakeRoom(full, isInReach)) co_return;
    if (LobbyRoad::isOpen()) GoToInventory();
    else if (ResultScript* result = ResultScript::Current.get()) GoToInventory(*result);
}

// Opens the inventory from the result screen of a battle, by that screen's own functions.
void PartyScript::GoToInventory(ResultScript& result) {
    const SLOT_TYPE full = FullInventory();
    if (full == SLOT_TYPE::HERO) {
        result.OnMap();
        PlayerPrefsScript::SetInt("ResultToInventroy", 1);
        UILoadManager::Instance().Close(object());
        return;
    }
    // This screen closes first. If the stage's pop-up below it closed first, this screen would vanish without its
    // animation.
    CloseScreen(object());
    const Object* parent = result.object().parent();
    if (auto* stage = parent ? parent->below<BattleEnterInfoScript>() : nullptr) stage->OnClose();
    if (full == SLOT_TYPE::RUNE) result.OnRune(nullptr);
    else result.OnEquipment(nullptr);
}

void PartyScript::GoToInventory() {
    const SLOT_TYPE full = FullInventory() == SLOT_TYPE::GRINDER ? SLOT_TYPE::ITEM : FullInventory();
    object().hide();
    if (CurrentPartyType() == PARTY_TYPE::DUNGEON) LobbyRoad::DirectToInventory_Dungeon(full);
    else LobbyRoad::DirectToInventory_SubDungen(full);
}

} // namespace game
