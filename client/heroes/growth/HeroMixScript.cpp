#include "client/heroes/growth/HeroMixScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Mixing.h"
#include "client/data/SpecialUnits.h"
#include "client/heroes/AskBeforeUse.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/growth/HeroMixMtlSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Belongings.h"
#include "client/model/SummonedHeroes.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/presentation/TransformMove.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Recipes ----

void HeroMixScript::Initialize() {
    currentMixID = 0;
    lastShowMixHero = nullptr;
    setShown(price, false);
    setShown(specialMixInfo, false);
    setShown(specialMixInfo2, false);
    setShown(heroMixInfo, false);
    with(heroMixInfo, [](HeroSlot& card) { card.SetEmpty(); });
    setShown(mixOnObj, false);
    ListCandidates();
    ShowRecipes();
    ResetMaterial();
    ScrollView* list = elementViewScript ? elementViewScript->object().above<ScrollView>() : nullptr;
    if (!std::exchange(MixProcessingAfter, false) && list) list->ResetPosition();
    if (heroInventory_Doc) heroInventory_Doc->SetSortMenu(false);
}

void HeroMixScript::ShowRecipes() {
    for (auto& [card, recipe] : std::exchange(targetLookup, {}))
        if (card) card->object().destroy();
    if (!elementViewScript) return;
    for (auto& recipe : GameDataTable::Instance().GetHeroMixDatas()) {
        const bool isBetter = recipe->mixHeroStar == "RANDOM_SCROLL_5";
        const auto& base = !recipe->bSpecial() ? mixHeroBase : isBetter ? specialBase2 : specialBase;
        if (!base) continue;
        HeroSlot& card = *elementViewScript->addChild(base->object()).component<HeroSlot>();
        card.object().show();
        if (!recipe->bSpecial()) card.Initialize(recipe->HeroVnum(), recipe->mixHeroLevel, recipe->StarRate());
        targetLookup.emplace_back(card, recipe->id);
    }
    for (auto& base : {mixHeroBase, specialBase, specialBase2}) setShown(base, false);
    elementViewScript->RepositionLater();
}

void HeroMixScript::OnMixHeroInfo(HeroSlot* heroSlot) {
    if (isWorking) return;
    if (lastShowMixHero) lastShowMixHero->ShowSelectMarker(0, false);
    if (lastShowMixHero == heroSlot) return Initialize();
    Choose(*heroSlot);
}

void HeroMixScript::Choose(HeroSlot& card) {
    const auto entry = std::ranges::find_if(targetLookup, [&](auto& each) { return each.first == &card; });
    if (entry == targetLookup.end()) return;
    card.ShowSelectMarker(0, true);
    setShown(mixOnObj, false);
    lastShowMixHero = card;
    currentMixID = entry->second;
    const auto recipe = GameDataTable::Instance().GetHeroMixData(currentMixID);
    const bool isBetter = recipe->mixHeroStar == "RANDOM_SCROLL_5";
    setShown(specialMixInfo, recipe->bSpecial() && !isBetter);
    setShown(specialMixInfo2, recipe->bSpecial() && isBetter);
    setShown(heroMixInfo, !recipe->bSpecial());
    if (!recipe->bSpecial())
        with(heroMixInfo,
             [&](HeroSlot& shown) { shown.Initialize(recipe->HeroVnum(), recipe->mixHeroLevel, recipe->StarRate()); });
    SetMixPrice(recipe->mixGold);
    ResetMaterial();
    ListCandidates();
}

void HeroMixScript::ListCandidates(bool bFixedScrollView) {
    if (currentMixID == 0) return RefreshInventory(ownHeroes(), {}, bFixedScrollView);
    // The required heroes are listed even if they don't meet all requirements yet: the player sees whom he could train.
    std::vector<Shared<CharacterInformation>> candidates;
    std::vector<int64_t> unfit;
    const auto heroes = ownHeroes();
    for (auto& slot : mtlSlots)
        if (slot)
            for (auto& hero : slot->GetVaildMtlSlot(heroes)) {
                if (std::ranges::find(candidates, hero) != candidates.end()) continue;
                candidates.push_back(hero);
                if (!slot->MATCH(hero)) unfit.push_back(hero->id);
            }
    RefreshInventory(candidates, unfit, bFixedScrollView);
}

void HeroMixScript::OnTopAgain() {
    ListCandidates(true);
    OnRefreshHeroes();
}

void HeroMixScript::RefreshInventory(const std::vector<Shared<CharacterInformation>>& infos,
                                     const std::vector<int64_t>& disableUIDs, bool bFixedScrollView) {
    if (!heroInventory_Doc) return;
    heroInventory_Doc->Initialize(infos, false, bFixedScrollView);
    heroInventory_Doc->SetDisableHeroes({disableUIDs.begin(), disableUIDs.end()});
}

void HeroMixScript::SetMixPrice(int cost) {
    setShown(price, true);
    showPrice(price, {{REWARD_TYPE::GOLD, cost}});
}

// ---- Materials ----

void HeroMixScript::ResetMaterial() {
    const auto recipe = GameDataTable::Instance().GetHeroMixData(currentMixID);
    for (size_t i = 0; i < mtlSlots.size(); i++)
        if (mtlSlots[i]) {
            const bool isNeeded = i < recipe->materialList.size();
            mtlSlots[i]->Initialize(isNeeded ? &recipe->materialList[i] : nullptr);
            mtlSlots[i]->object().show(isNeeded);
        }
    setShown(hint, currentMixID == 0);
    Object* places = !mtlSlots.empty() && mtlSlots[0] ? mtlSlots[0]->object().parent() : nullptr;
    if (Grid* grid = places ? places->component<Grid>() : nullptr) grid->Reposition();
}

HeroMixMtlSlot* HeroMixScript::GetSelectedMtlSlot(const Shared<CharacterInformation>& ci) const {
    for (auto& slot : mtlSlots)
        if (slot && !slot->DISABLED() && slot->charInfo && slot->charInfo == ci) return slot.get();
    return nullptr;
}
bool HeroMixScript::IsMixReady() const {
    return std::ranges::all_of(mtlSlots, [](auto& slot) { return !slot || slot->DISABLED() || !slot->Empty(); });
}

void HeroMixScript::TakeOut(HeroMixMtlSlot& slot) {
    heroInventory_Doc->SetSelectHeroStatus(slot.charInfo->id, false);
    slot.SetMaterial(nullptr);
    setShown(mixOnObj, false);
}

void HeroMixScript::OnHero(HeroSlot* heroSlot) {
    const auto unfit = heroInventory_Doc->GetDisableHeroUIDs();
    if (currentMixID == 0) {
        heroInventory_Doc->TellAt(heroSlot->UID, "Text_HeroMix_ChooseRecipeFirst");
    } else if (std::ranges::find(unfit, heroSlot->UID) != unfit.end()) {
        heroInventory_Doc->TellAt(heroSlot->UID, "Text_HeroMix_Material_NotEnoughCondition");
    } else if (!isWorking) {
        start(ProcessOnHero(heroSlot->UID));
    }
}

Task<> HeroMixScript::ProcessOnHero(int64_t id) {
    const During working(isWorking);
    const auto hero = ownHero(id);
    const int recipeId = currentMixID;
    if (!hero || recipeId == 0) co_return;
    if (HeroMixMtlSlot* used = GetSelectedMtlSlot(hero)) co_return TakeOut(*used);

    const auto recipe = GameDataTable::Instance().GetHeroMixData(recipeId);
    const bool isDouble = std::ranges::any_of(mtlSlots, [&](auto& slot) {
        return slot && slot->charInfo && slot->charInfo->vnum / 10 == hero->vnum / 10;
    });
    std::string why = HeroUse::Mix.WhyNot(id);
    if (why.empty() && isDouble && !recipe->canOverlapMaterial) why = "Text_HeroMix_Mix_Warning_1";
    if (!why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    const auto place = std::ranges::find_if(mtlSlots, [&](auto& slot) {
        return slot && !slot->DISABLED() && slot->Empty() && slot->MATCH(hero);
    });
    if (place == mtlSlots.end()) co_return heroInventory_Doc->TellAt(id, "Text_Material_NoPlace");
    const Ref<HeroMixMtlSlot> slot = *place;
    const auto& excess = slot->matchInfo;
    if ((excess.bOverStar || excess.bOverAwaken || excess.bOverTrans) &&
        !co_await MessageBox::Confirm("Text_HeroMix_Mix_Warring", "Text_Yes", "Text_No"))
        co_return;
    std::vector<int64_t> chosen;
    for (auto& other : mtlSlots)
        if (other && other->charInfo) chosen.push_back(other->charInfo->id);
    const bool isAgreed = co_await askBeforeUse(id, HeroUse::Mix, chosen);
    if (!isAgreed || currentMixID != recipeId || !slot || !slot->Empty()) co_return;
    slot->SetMaterial(hero);
    with(slot->injectEffectObj, [](Object& effect) {
        effect.hide();
        effect.show();
    });
    heroInventory_Doc->SetSelectHeroStatus(id, true, true);
    if (IsMixReady()) setShown(mixOnObj, true);
}

void HeroMixScript::ShowPopup(const Shared<CharacterInformation>& hero, bool withCoolTimes) {
    if (Object* popup = InfoPopup::Open(heroPopup))
        popup->send("Initialize",
                    HeroPopupInfo{.hero = hero, .bDisplayCoolTime = withCoolTimes, .bShowActiveSkillLevel = true});
}
void HeroMixScript::OnHeroPopup_LongPress(HeroSlot* heroSlot) { ShowPopup(heroSlot->GetCharacterInformation(), false); }

void HeroMixScript::OnMaterialCondition(HeroSlot* heroSlot) {
    const auto hero = heroSlot->GetCharacterInformation();
    if (!hero || isWorking) return;
    if (HeroMixMtlSlot* slot = GetSelectedMtlSlot(hero)) TakeOut(*slot);
    else ShowPopup(hero, true);
}

void HeroMixScript::OnRefreshHeroes() {
    heroInventory_Doc->ClearSelectedInfo();
    for (auto& slot : mtlSlots)
        if (slot && !slot->DISABLED() && slot->charInfo)
            heroInventory_Doc->SetSelectHeroStatus(slot->charInfo->id, true, true);
}

// ---- The mix ----

void HeroMixScript::OnMixHero() {
    if (!isWorking) start(ProcessMixHero());
}

Task<> HeroMixScript::ProcessMixHero() {
    const During working(isWorking);
    auto& player = user();
    const auto recipe = GameDataTable::Instance().GetHeroMixData(currentMixID);
    std::vector<int64_t> materials;
    for (auto& slot : mtlSlots)
        if (slot && slot->charInfo) materials.push_back(slot->charInfo->id);
    std::string why;
    if (currentMixID == 0) why = "Text_HeroMix_PleaseSelectMixHero";
    else if (player.userinfo->gold < recipe->mixGold) why = "Text_NotEnoughGold";
    else if (!IsMixReady()) why = "Text_HeroMix_NotEnoughMaterials";
    if (!why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    if (!co_await askAbout(materials, questionBeforeFarewell(materials, localized("Text_HeroMix_HeroMix")))) co_return;
    Shared<CharacterInformation> hero;
    {
        BusySign busy;
        hero = co_await player.heroes().HeroMix(currentMixID, materials);
    }
    if (!hero) co_return;
    if (hero->vnum == dumplingNumber) { // players often mix this unit, so the long scene is left out
        co_await ShowFlight();
        const Ref<HeroSlot> card = std::exchange(lastShowMixHero, nullptr);
        if (card) Choose(*card);
        co_return;
    }
    if (criticalSummonPrefab) {
        const Ref<Object> scene = clone(*criticalSummonPrefab);
        scene->show();
        scene->send("Initialize", SummonedHeroes{{hero}, SUMMON_TYPE::HERO_MIX}, Receiver::Optional);
        co_await until([scene] { return !scene || !scene->isActive(); });
    }
    MixProcessingAfter = true;
    Initialize();
}

// Lets all materials fly to the new hero at the same time, and waits for them.
Task<> HeroMixScript::ShowFlight() {
    float longest = 0;
    for (auto& slot : mtlSlots)
        if (slot && slot->charInfo)
            longest = std::max(longest, TransformMove::Fly(mixEffectPrefab, slot->object(), mixOnObj.get()));
    co_await seconds(longest);
    with(mixedEffectObj, [](Object& effect) {
        effect.hide();
        effect.show();
    });
}

void HeroMixScript::ToLobby() { TellLobby("CloseHeroMix"); }

REGISTER(HeroMixScript, Component) {
    FIELDS(price, heroInventory_Doc, mixHeroBase, specialBase, specialBase2, hint, heroMixInfo, specialMixInfo,
           specialMixInfo2, elementViewScript, heroPopup, mixOnObj, criticalSummonPrefab, mtlSlots, mixEffectPrefab,
           mixedEffectObj);
    OPERATIONS(Initialize, OnMixHeroInfo, OnHeroPopup_LongPress, OnHero, OnMaterialCondition, OnMixHero,
               OnRefreshHeroes, ToLobby, OnTopAgain);
}

} // namespace game
