#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Object.h"

namespace game {

ENUM(OpenPageType, SUMMON, KEY, GOLD, SOUL, HONOR, CRYSTAL, FRIENDSHIP, ARENA, ARENA_STAGE, ADVENT, ADVENT_STAGE,
     GOLDCAT, ITEM, PACKAGE);
ENUM(OpendCondition, Worldmap_ShopFrom, Worldmap_TopBtnFrom, Result_TopBtnFrom, Result_DefeatPanelFrom, ETC);

// The argument of the crystal shop's operation "Initialize": where the player comes from, and which page opens.
struct CrystalShopPage {
    OpendCondition condition{};
    OpenPageType page{};
    std::vector<Ref<Object>> covered; // hidden by the caller; the shop shows them again when it closes
};

} // namespace game
