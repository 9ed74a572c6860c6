// What a touch on a hero of the list does in each menu of the heroes' screen.
#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/heroes/AskBeforeUse.h"
#include "client/heroes/HeroCostumeScript.h"
#include "client/heroes/HeroDetailStatInfoScript.h"
#include "client/heroes/HeroFavoriteEditScript.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/HeroAwakeScript.h"
#include "client/heroes/growth/HeroFusionScript.h"
#include "client/heroes/growth/HeroPromoteScript.h"
#include "client/heroes/growth/HeroTranscendenceScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "client/model/UserDataManager.h"
#include "client/party/HeroPartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "engine/core/Object.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

void WorldInventoryScript::OnHero(HeroSlot* heroSlot) { start(OnHeroUID(heroSlot->UID, false)); }

Task<> WorldInventoryScript::OnHeroUID(int64_t heroUID, bool bForceSelect) {
    const auto hero = ownHero(heroUID);
    if (!hero || isChoosing) co_return; // isChoosing: a question about another hero is still open
    if (SelectSellMode) co_return co_await ChooseForSale(hero);
    if (FavoriteEditMode) {
        with(heroFavoriteEditScript, [&](HeroFavoriteEditScript& editor) { editor.OnHeroFromInventory(heroUID); });
    } else if (bheroTranscendenceMode) {
        co_await ChooseForTranscendence(hero);
    } else if (bHeroPartyMode) {
        if (heroPartyScript && !bForceSelect) heroPartyScript->OnHero(hero);
    } else if (bForceSelect || !bHeroFusionMode) {
        if (!bForceSelect && heroUID == SelectedCharacterID) OnTouchAnim();
        Select(hero);
    } else if (bHeroPromoteMode) {
        co_await ChooseForPromotion(hero);
    } else {
        co_await ChooseForFusion(hero);
    }
}

void WorldInventoryScript::Select(const Shared<CharacterInformation>& hero) {
    const bool isOther = SelectedCharacterID != hero->id;
    heroInventory->SetSelectHeroStatus(SelectedCharacterID, false);
    SelectedCharacterID = hero->id;
    heroInventory->SetSelectHeroStatus(hero->id, true);
    if (std::exchange(hero->bNewItem, false)) heroInventory->SetRefreshHeroSlot(hero->id); // removes the "new" mark
    RefreshHeroInformation(hero);
    if (bHeroAwakeMode) with(heroAwakeScript, [&](HeroAwakeScript& panel) { panel.Initialize(hero); });
    if (bHeroEquipMode && heroEquipmentScript) heroEquipmentScript->send("OnHero", hero->id, Receiver::Optional);
    if (bHeroRuneMode && heroRuneScript) heroRuneScript->send("OnHero", hero->id, Receiver::Optional);
    if (bHeroInofoMode && std::exchange(bHeroInofoFirstShow, true)) UISoundManager::PlaySound(UI_ChangeHero);
    with(heroDetailstatInfoScript, [&](HeroDetailStatInfoScript& panel) { panel.OnSeletedHeroID(hero->id); });
    if (isOther && heroCostumeScript && heroCostumeScript->object().isShown()) OnCostume();
}

// Returns whether a hero may be chosen to be consumed or sold, and the player agrees.
Task<bool> WorldInventoryScript::MayBeUsed(int64_t id, HeroUse use, std::vector<int64_t> chosen, int64_t target) {
    const During choosing(isChoosing);
    co_return co_await askBeforeUse(id, use, std::move(chosen), target);
}

// ---- Fusion ----

Task<> WorldInventoryScript::ChooseForFusion(Shared<CharacterInformation> hero) {
    if (!heroFusionScript) co_return;
    const int64_t id = hero->id;
    if (SelectedCharacterID == 0) {
        heroInventory->SetSelectHeroStatus(id, true);
        SelectedCharacterID = id;
        heroFusionScript->Initialize(hero);
        RefreshHeroInventory(GetFusionMaterial(), false, true, false);
        UISoundManager::PlaySound(UI_SlotOn);
        co_return;
    }
    if (SelectedCharacterID == id) co_return heroFusionScript->OnFusionCancel();
    if (heroInventory->IsSelectedHero(id, true)) {
        heroInventory->SetSelectHeroStatus(id, false);
        heroFusionScript->OnHero(hero);
        UISoundManager::PlaySound(UI_SlotOff);
        co_return;
    }
    // The player's leader hero can't be consumed, so he becomes the new target.
    if (IsLeader(id) && heroFusionScript->Materials().empty()) {
        heroFusionScript->OnFusionCancel();
        if (SelectedCharacterID == 0) co_await ChooseForFusion(hero); // a running fusion keeps its target
        co_return;
    }
    std::string why;
    if (hero->is_lock) why = HeroUse::Fusion.locked;
    else if (IsBarredFromFusion(hero->vnum)) why = "Text_Fusion_TeachesOthers";
    else if (!heroFusionScript->CanAddMaterial(hero, why) && why.empty()) co_return; // the panel is busy
    if (!why.empty()) co_return heroInventory->TellAt(id, why);
    std::vector<int64_t> chosen;
    for (auto& material : heroFusionScript->Materials()) chosen.push_back(material->id);
    if (!co_await MayBeUsed(id, HeroUse::Fusion, chosen, SelectedCharacterID)) co_return;
    if (!bHeroFusionMode || bHeroPromoteMode || !heroFusionScript->CanAddMaterial(hero, why)) co_return;
    heroInventory->SetSelectHeroStatus(id, true, true);
    heroFusionScript->OnHero(hero);
    UISoundManager::PlaySound(UI_SlotOn);
}

// Returns true if this unit can't train the target. Some units train only named heroes (IS_NAMED), some only unnamed
// heroes.
bool WorldInventoryScript::IsBarredFromFusion(int vnum) const {
    const auto target = SELECTED_CHARINFO();
    auto holds = [&](const auto& kinds) { return std::ranges::find(kinds, vnum) != kinds.end(); };
    return target && (target->IS_NAMED() ? holds(Constants::CANNOT_BE_FUSION_MATERIAL_FOR_NAMED)
                                         : holds(Constants::CANNOT_BE_FUSION_MATERIAL_FOR_NON_NAMED));
}

// ---- Promotion ----

Task<> WorldInventoryScript::ChooseForPromotion(Shared<CharacterInformation> hero) {
    if (!heroPromoteScript) co_return;
    const int64_t id = hero->id;
    if (SelectedCharacterID == 0) {
        heroInventory->SetSelectHeroStatus(id, true);
        SelectedCharacterID = id;
        heroPromoteScript->Initialize(hero);
        UISoundManager::PlaySound(UI_SlotOn);
        co_return OnRefreshHeroes();
    }
    if (SelectedCharacterID == id) co_return heroPromoteScript->OnEnhanceCancel();
    if (heroInventory->IsSelectedHero(id, true)) {
        heroInventory->SetSelectHeroStatus(id, false);
        heroPromoteScript->OnHero(hero);
        UISoundManager::PlaySound(UI_SlotOff);
        co_return;
    }
    if (!co_await MayBeUsed(id, HeroUse::Fusion, {}, SelectedCharacterID) || !bHeroPromoteMode) co_return;
    if (const auto& card = heroPromoteScript->mtlSlot; card && !card->isEmpty())
        heroInventory->SetSelectHeroStatus(card->UID, false);
    heroInventory->SetSelectHeroStatus(id, true, true);
    heroPromoteScript->OnHero(hero);
    UISoundManager::PlaySound(UI_SlotOn);
}

// ---- Transcendence ----

Task<> WorldInventoryScript::ChooseForTranscendence(Shared<CharacterInformation> hero) {
    if (!heroTranscendenceScript) co_return;
    HeroTranscendenceScript& panel = *heroTranscendenceScript;
    const int64_t id = hero->id;
    if (!panel.targetSlot || panel.targetSlot->isEmpty()) {
        panel.SetTargetHero(hero);
        SelectedCharacterID = id;
        ShowChosen(hero);
        RefreshHeroInventory(panel.GetTranscendenceMtl(id), false, false, false);
        heroInventory->SetSelectHeroStatus(id, true);
        co_return;
    }
    const auto target = panel.targetSlot->GetCharacterInformation();
    if (!target || target->id == id) co_return;
    if (heroInventory->IsSelectedHero(id, true)) {
        heroInventory->SetSelectHeroStatus(id, false);
        panel.SetMtlHero(nullptr);
        co_return;
    }
    std::string why;
    if (hero->trans_level != 0) why = "Text_Inv_Transcendence_CantTransHero";
    else if (target->trans_level >= Constants::TRANSCENDENCE_MAX_LEVEL) why = "Text_Inv_Transcendence_Limit";
    else if (!panel.GetMatchTarget(target)) why = "Text_Inv_Transcendence_TransImpossible";
    else if (!panel.GetMatchMaterial(hero)) why = "Text_Inv_Transcendence_ImpossibleTranscendence";
    else why = HeroUse::Transcendence.WhyNot(id);
    if (!why.empty()) {
        MessageBox::Tell(why);
        co_return;
    }
    if (!co_await MayBeUsed(id, HeroUse::Transcendence, {}, target->id) || !bheroTranscendenceMode) co_return;
    if (panel.mtlSlot && !panel.mtlSlot->isEmpty()) heroInventory->SetSelectHeroStatus(panel.mtlSlot->UID, false);
    panel.SetMtlHero(hero);
    heroInventory->SetSelectHeroStatus(id, true, true);
}

} // namespace game
