#include "client/items/crafting/CraftScript.h"

#include "client/items/crafting/GemRefineryScript.h"
#include "client/items/crafting/SoulStoneScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/ui/UISoundManager.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

void CraftScript::Initialize(const std::string& menu) {
    const auto page = tryEnum<Menu>(menu);
    if (page == Menu::CRAFT && gemToggle) {
        gemToggle->choose();
    } else if (page == Menu::SOUL_EXTRACT && SoulStoneToggle) {
        SoulStoneToggle->choose();
    }
}

void CraftScript::ShowPage(const Object* page) {
    for (Object* each : {gemRefineryScript ? &gemRefineryScript->object() : nullptr,
                         soulStoneScript ? &soulStoneScript->object() : nullptr, soulStoneShopScript.get()})
        if (each) each->show(each == page);
}

void CraftScript::OnGemRefinery(Toggle* toggle) {
    if (!toggle->isOn() || !gemRefineryScript) return;
    if (!std::exchange(bFristShow, false)) UISoundManager::PlaySound(UI_BtTouch);
    ShowPage(&gemRefineryScript->object());
    gemRefineryScript->Initialize();
}
void CraftScript::OnSoulStone(Toggle* toggle) {
    if (!toggle->isOn() || !soulStoneScript) return;
    UISoundManager::PlaySound(UI_BtTouch);
    ShowPage(&soulStoneScript->object());
    soulStoneScript->Initialize();
}
void CraftScript::OnSoulStoneShop(Toggle* toggle) {
    if (!toggle->isOn() || !soulStoneShopScript) return;
    UISoundManager::PlaySound(UI_BtTouch);
    ShowPage(soulStoneShopScript.get());
    soulStoneShopScript->send("Initialize"); // after ShowPage, since messages don't reach hidden objects
}

void CraftScript::ToCloseSoulStonShop() {
    setShown(soulStoneShopScript, false);
    if (SoulStoneToggle && !SoulStoneToggle->isOn()) SoulStoneToggle->set(true);
}

void CraftScript::ToLobby() {
    if (gemRefineryScript) gemRefineryScript->Close();
    bFristShow = true;
    TellLobby("CloseCraft");
}

REGISTER(CraftScript, Component) {
    FIELDS(gemToggle, SoulStoneToggle, gemRefineryScript, soulStoneScript, soulStoneShopScript);
    OPERATIONS(Initialize, OnGemRefinery, OnSoulStone, OnSoulStoneShop, ToCloseSoulStonShop, ToLobby);
}

} // namespace game
