#include "client/party/BattleEquipmentScript.h"

#include "client/battle/entry/EnterStageScript.h"
#include "client/heroes/HeroFigure.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/Belongings.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/Backdrop.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void BattleEquipmentScript::Initialize() {
    RefreshHeroInventory();
    const auto& heroes = *user().charInfo;
    if (SelectedCharacterID == 0 && !heroes.empty()) OnHeroUID(heroes.begin()->first);
    UtilFunctions::CallPanel(heroEquipmentScript.get(), "Initialize", Argument::of(SelectedCharacterID));
}

void BattleEquipmentScript::RefreshHeroInventory() {
    const auto& player = user();
    const auto heroes = ownHeroes();
    RefreshHeroAmount();
    heroPortraitsInventoryScript->Initialize(heroes, true);
    heroPortraitsInventoryScript->ClearSelectedInfo();
    if (player.charInfo->contains(SelectedCharacterID)) OnHeroUID(SelectedCharacterID);
}

void BattleEquipmentScript::RefreshHeroAmount() {
    const auto& player = user();
    setText(heroAmountLabel, format("{0}/{1}", player.charInfo->size(), player.userinfo->HERO_SLOTS()));
}

void BattleEquipmentScript::OnHeroUID(int64_t uid) {
    heroPortraitsInventoryScript->SetSelectHeroStatus(SelectedCharacterID, false);
    SelectedCharacterID = uid;
    heroPortraitsInventoryScript->SetSelectHeroStatus(uid, true);
    // Called directly, because this screen may still be hidden, and messages do not reach hidden objects.
    UtilFunctions::CallPanel(heroEquipmentScript.get(), "OnHero", Argument::of(uid));
    if (heroSummary) heroSummary->Initialize(Shared<BaseInformation>(SELECTED_CHARINFO()));
    ShowFigure();
}
void BattleEquipmentScript::ShowFigure() {
    const auto hero = SELECTED_CHARINFO();
    const Backdrop* backdrop = object().component<Backdrop>();
    HeroFigure* figure = backdrop && backdrop->Place() ? backdrop->Place()->below<HeroFigure>() : nullptr;
    if (hero && figure) figure->Show(EnterStageScript::TemplatesOf(*hero).back());
}

void BattleEquipmentScript::OnHero(HeroSlot* card) { OnHeroUID(card->UID); }

void BattleEquipmentScript::OnRefreshHeroes() {
    heroPortraitsInventoryScript->ClearSelectedInfo();
    heroPortraitsInventoryScript->SetSelectHeroStatus(SelectedCharacterID, true);
}

void BattleEquipmentScript::OnClose() {
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_CLOSE");
    CloseScreen(object());
}

Shared<CharacterInformation> BattleEquipmentScript::SELECTED_CHARINFO() const { return ownHero(SelectedCharacterID); }

REGISTER(BattleEquipmentScript, Component) {
    FIELDS(heroPortraitsInventoryScript, heroEquipmentScript, heroAmountLabel, heroSummary);
    OPERATIONS(Initialize, OnHero, OnRefreshHeroes, RefreshHeroAmount, OnClose);
}

} // namespace game
