#include "client/shop/soulstones/SoulStoneGachaInfoPopUp.h"

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/heroes/HeroSlot.h"
#include "client/shop/soulstones/SoulStoneShopScript.h"
#include "client/ui/SlotCopies.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void GridAndHeroBaseClass::Show(const std::vector<Hero>& heroes) {
    fillGrid(Grid, BaseSlot, heroes,
             [](HeroSlot& card, auto& hero) { card.Initialize(hero.vnum, 1, hero.stars, false); });
    with(ScrollView, [](engine::ScrollView& list) { list.ResetPosition(); });
}

void SoulStoneGachaInfoPopUp::Initialize(PRODUCT_TYPE letter) {
    setShown(StarsObject, gridType == GridType::STAR_SORT);
    setShown(NoneStarObject, gridType == GridType::NONE_SORT);
    object().show();
    static constexpr const char* titles[] = {"Text_SoulStoneShop_FireSoulStoneScroll",
                                             "Text_SoulStoneShop_WaterSoulStoneScroll",
                                             "Text_SoulStoneShop_ForestSoulStoneScroll",
                                             "Text_SoulStoneShop_LightSoulStoneScroll",
                                             "Text_SoulStoneShop_DarkSoulStoneScroll"};
    if (const int element = elementOfLetter(letter); element != 0) setText(Title, localized(titles[element - 1]));
    InitHeroes(letter);
}

void SoulStoneGachaInfoPopUp::InitHeroes(PRODUCT_TYPE letter) {
    std::vector<GridAndHeroBaseClass::Hero> heroes;
    for (auto& row : GameDataTable::Instance().GetShopGachaDatas(letter))
        for (int vnum : row->RewardValues)
            if (const auto kind = GameDataTable::Instance().GetHeroInfo(vnum))
                heroes.push_back({vnum, kind->StartStarRate});
    if (heroes.empty()) return;
    if (gridType == GridType::NONE_SORT) {
        with(NonStarHeroes, [&](GridAndHeroBaseClass& list) { list.Show(heroes); });
        return;
    }
    for (int stars = 3; auto& list : {ThreeStarHeroes, FourStarHeroes, FiveStarHeroes}) {
        auto ofRank = heroes;
        std::erase_if(ofRank, [stars](auto& hero) { return hero.stars != stars; });
        if (list) list->Show(ofRank);
        stars++;
    }
}

void SoulStoneGachaInfoPopUp::ClearSlots() {
    for (auto& list : {ThreeStarHeroes, FourStarHeroes, FiveStarHeroes, NonStarHeroes})
        if (list) list->Clear();
}
void SoulStoneGachaInfoPopUp::OnClose() {
    ClearSlots();
    object().hide();
}

REGISTER(GridAndHeroBaseClass, Component) { FIELDS(Grid, ScrollView, BaseSlot); }
REGISTER(SoulStoneGachaInfoPopUp, Component) {
    FIELDS(gridType, Title, FiveStarHeroes, FourStarHeroes, ThreeStarHeroes, NonStarHeroes, StarsObject,
           NoneStarObject);
    OPERATIONS(OnClose);
}

} // namespace game
