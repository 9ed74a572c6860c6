#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
} // namespace engine

namespace game {

class HeroSlot;

// A list of heroes in a pop-up.
class GridAndHeroBaseClass : public Component {
public:
    // Set by the template.
    Ref<engine::Grid> Grid;
    Ref<engine::ScrollView> ScrollView;
    Ref<HeroSlot> BaseSlot; // copied for each hero

    struct Hero {
        int vnum, stars;
    };
    void Show(const std::vector<Hero>& heroes);
    void Clear() { Show({}); }
};

// Lists the heroes whom a product of the soul stone shop can summon.
class SoulStoneGachaInfoPopUp : public Component {
public:
    MEMBER_ENUM(GridType, NONE_SORT, STAR_SORT)

    // Set by the template.
    GridType gridType = GridType::STAR_SORT;
    Ref<Label> Title;
    Ref<GridAndHeroBaseClass> FiveStarHeroes, FourStarHeroes, ThreeStarHeroes; // for STAR_SORT
    Ref<GridAndHeroBaseClass> NonStarHeroes;                                   // for NONE_SORT: all together
    Ref<Object> StarsObject, NoneStarObject; // parents of the lists for STAR_SORT and NONE_SORT

    void Initialize(PRODUCT_TYPE letter);
    void InitHeroes(PRODUCT_TYPE letter);
    void ClearSlots();
    void OnClose();
};

} // namespace game
