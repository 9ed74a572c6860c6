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
    // Hidden originals of the recipe cards. specialBase is for recipes that make a random hero with at least 4 stars,
    // specialBase2 for at least 5 stars.
    Ref<HeroSlot> mixHeroBase, specialBase, specialBase2;
    // The result of a recipe for a certain hero.
    Ref<HeroSlot> heroMixInfo;
    // Results of recipes for a random hero: specialMixInfo with at least 4 stars, specialMixInfo2 with at least 5.
    Ref<Object> specialMixInfo, specialMixInfo2;
    Ref<Grid> elementViewScript; // grid of the recipe cards
    Ref<Object> heroPopup;
    Ref<Object> hint; // shown until a recipe is chosen
    Ref<Object> mixOnObj; // shown while all materials of the recipe are chosen
    Ref<Object> criticalSummonPrefab; // the scene that presents the new hero
    std::vector<Ref<HeroMixMtlSlot>> mtlSlots;
    Ref<Object> mixEffectPrefab, mixedEffectObj;

    void Initialize();
    void RefreshInventory(const std::vector<Shared<CharacterInformation>>& infos,
                          const std::vector<int64_t>& disableUIDs, bool bFixedScrollView = false);
    void ResetMaterial();
    void SetMixPrice(int price);
    void OnMixHeroInfo(HeroSlot* heroSlot); // chooses the recipe on this card; if it is chosen already, chooses none
    void OnHeroPopup_LongPress(HeroSlot* heroSlot);
    void OnHero(HeroSlot* heroSlot);
    HeroMixMtlSlot* GetSelectedMtlSlot(const Shared<CharacterInformation>& ci) const;
    bool IsMixReady() const;
    void OnMaterialCondition(HeroSlot* heroSlot);
    void OnMixHero();
    void OnRefreshHeroes();
    void ToLobby();
    void OnTopAgain(); // updates the list of heroes after another screen has closed

private:
    void ShowRecipes();
    // Lists the heroes who could be materials of the chosen recipe. Without a recipe, lists all heroes.
    void ListCandidates(bool bFixedScrollView = false);
    void Choose(HeroSlot& card);
    void TakeOut(HeroMixMtlSlot& slot);
    void ShowPopup(const Shared<CharacterInformation>& hero, bool withCoolTimes);
    Task<> ProcessOnHero(int64_t id);
    Task<> ProcessMixHero();
    Task<> ShowFlight();

    int currentMixID = 0; // the chosen recipe; 0: none
    Ref<HeroSlot> lastShowMixHero; // card of the chosen recipe
    std::vector<std::pair<Ref<HeroSlot>, int>> targetLookup; // the recipe cards with the ids of their recipes
    bool MixProcessingAfter = false; // set after a mix, so that the list of recipes keeps its scroll position
    bool isWorking = false;
};

} // namespace game
