#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Object.h"

namespace game {

ENUM(OpenPageType, SUMMON, KEY, GOLD, SOUL, HONOR, CRYSTAL, FRIENDSHIP, ARENA, ARENA_STAGE, ADVENT, ADVENT_STAGE,
     GOLDCAT, ITEM, PACKAGE);
ENUM(OpendCondition, Worldmap_ShopFrom, Worldmap_TopBtnFrom, Result_TopBtnFrom, Result_DefeatPanelFrom, ETC);

// Where the player comes from, and which page opens. The crystal shop's Initialize gets this as its argument.
struct CrystalShopPage {
    OpendCondition condition{};
    OpenPageType page{};
    std::vector<Ref<Object>> covered; // hidden by the caller; the shop shows them again when it closes
};

} // namespace game
