#include "client/shop/costumes/CostumeShopHeroListScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/heroes/HeroCatalogueTitleSlot.h"
#include "client/heroes/HeroSlot.h"
#include "client/shop/costumes/CostumeShopListScript.h"
#include "client/ui/CSUIElementView.h"
#include "client/ui/SlotCopies.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void CostumeShopHeroListScript::Initialize() { Show(GameDataTable::Instance().GetShopCostumeDatas()); }
void CostumeShopHeroListScript::Initialize_CostumeSelect(const std::string& iconName) {
    Show(GameDataTable::Instance().GetShopCostumeDatas_Type(iconName));
}

void CostumeShopHeroListScript::Show(const Rows<CShopCostumeData>& costumes) {
    heroGroups.clear();
    for (auto& costume : costumes)
        if (const auto hero = GameDataTable::Instance().GetHeroInfo(costume->HeroVnum))
            if (hero->StartStarRate >= 1 && hero->StartStarRate <= 5) heroGroups[hero->StartStarRate].push_back(hero);
    clearSlots(entries);
    if (!elementViewScript) return;
    elementViewScript->Initialize();
    for (auto& [stars, heroes] : heroGroups) AddRank(stars, heroes);
    elementViewScript->ApplyBounds();
    with(heroScrollView, [](ScrollView& list) { list.ResetPosition(); });
}

void CostumeShopHeroListScript::AddRank(int stars, const Rows<CHeroData>& heroes) {
    CSUIElementView& view = *elementViewScript;
    const float top = view.GetCurrentHeight();
    view.BeginPage();
    fillSlots(entries, titleBase, std::vector{stars},
              [](HeroCatalogueTitleSlot& title, int rank) { title.Initialize(rank); });
    const Ref<Object> title = entries.back();
    view.AddChild(*title);
    view.AddHeight(titleHeight);
    view.EndPage();

    const auto perRow = static_cast<size_t>(std::max(heroColumnSize, 1));
    for (size_t first = 0; first < heroes.size(); first += perRow) {
        const Rows<CHeroData> row(heroes.begin() + static_cast<std::ptrdiff_t>(first),
                                  heroes.begin() +
                                      static_cast<std::ptrdiff_t>(std::min(first + perRow, heroes.size())));
        const size_t before = entries.size();
        view.BeginPage();
        fillSlots(entries, heroBase, row,
                  [](HeroSlot& card, auto& hero) { card.Initialize(hero->vnum, 1, hero->StartStarRate, false); });
        std::vector<Object*> cards;
        for (size_t i = before; i < entries.size(); i++) cards.push_back(entries[i].get());
        view.AddChild(cards, heroWidth);
        view.AddHeight(heroHeight);
        view.EndPage();
    }
    title->component<HeroCatalogueTitleSlot>()->SetBGHeight(static_cast<int>(top - view.GetCurrentHeight()));
    view.AddHeight(30);
}

void CostumeShopHeroListScript::OnHero(HeroSlot* slot) {
    setShown(ListsContainer, false);
    setShown(costumeShopList, true);
    with(costumeShopList, [&](CostumeShopListScript& list) { list.Initialize(slot); });
}
void CostumeShopHeroListScript::OnClose() { object().hide(); }

REGISTER(CostumeShopHeroListScript, Component) {
    FIELDS(heroBase, heroWidth, heroHeight, heroColumnSize, titleBase, titleHeight, elementViewScript, heroScrollView,
           ListsContainer, costumeShopList);
    OPERATIONS(OnHero, OnClose);
}

} // namespace game
