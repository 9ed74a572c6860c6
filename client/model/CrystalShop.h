#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Object.h"

namespace game {

ENUM(OpenPageType, SUMMON, KEY, GOLD, SOUL, HONOR, CRYSTAL, FRIENDSHIP, ARENA, ARENA_STAGE, ADVENT, ADVENT_STAGE,
     GOLDCAT, ITEM, PACKAGE);
ENUM(OpendCondition, Worldmap_ShopFrom, Worldmap_TopBtnFrom, Result_TopBtnFrom, Result_DefeatPanelFrom, ETC);

// How the crystal shop is opened; the argument of its operation "Initialize".
struct CrystalShopPage {
    OpendCondition condition{};
    OpenPageType page{};
    std::vector<Ref<Object>> covered; // what the shop hides, and shows again when it closes
};

} // namespace game
