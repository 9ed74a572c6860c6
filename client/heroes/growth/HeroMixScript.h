#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class PriceButton;
} // namespace engine

namespace game {

class CharacterInformation;
class CommonHeroPopup;
class HeroInventoryDoc;
class HeroMixMtlSlot;
class HeroSlot;

// Turns several heroes into a new one by a recipe. Some recipes make a certain hero, others a random one.
class HeroMixScript : public Component {
public:
    // Set by the template.
    Ref<PriceButton> price;
    Ref<HeroInventoryDoc> heroInventory_Doc;
    Ref<HeroSlot> mixHeroBase, specialBase, specialBase2; // cards: a certain hero, a random one, a better random one
    Ref<HeroSlot> heroMixInfo; // the result of the chosen recipe; one of the three is shown
    Ref<Object> specialMixInfo, specialMixInfo2;
    Ref<Grid> elementViewScript; // the recipes
    Ref<Object> heroPopup;
    Ref<Object> hint; // shown until a recipe is chosen
    Ref<Object> mixOnObj; // shown when all materials are there
    Ref<Object> criticalSummonPrefab; // shows the new hero
    std::vector<Ref<HeroMixMtlSlot>> mtlSlots;
    Ref<Object> mixEffectPrefab, mixedEffectObj;

    void Initialize();
    void RefreshInventory(const std::vector<Shared<CharacterInformation>>& infos,
                          const std::vector<int64_t>& disableUIDs, bool bFixedScrollView = false);
    void ResetMaterial();
    void SetMixPrice(int price);
    void OnMixHeroInfo(HeroSlot* heroSlot); // a recipe is chosen, or dropped
    void OnHeroPopup_LongPress(HeroSlot* heroSlot);
    void OnHero(HeroSlot* heroSlot);
    HeroMixMtlSlot* GetSelectedMtlSlot(const Shared<CharacterInformation>& ci) const;
    bool IsMixReady() const;
    void OnMaterialCondition(HeroSlot* heroSlot);
    void OnMixHero();
    void OnRefreshHeroes();
    void ToLobby();
    void OnTopAgain(); // new heroes may have come

private:
    void ShowRecipes();
    void ListCandidates(bool bFixedScrollView = false); // for the chosen recipe; without one all heroes
    void Choose(HeroSlot& card);
    void TakeOut(HeroMixMtlSlot& slot);
    void ShowPopup(const Shared<CharacterInformation>& hero, bool withCoolTimes);
    Task<> ProcessOnHero(int64_t id);
    Task<> ProcessMixHero();
    Task<> ShowFlight();

    int currentMixID = 0; // 0: none
    Ref<HeroSlot> lastShowMixHero; // its card
    std::vector<std::pair<Ref<HeroSlot>, int>> targetLookup; // cards and their recipes
    bool MixProcessingAfter = false; // the list stays where it is
    bool isWorking = false;
};

} // namespace game
