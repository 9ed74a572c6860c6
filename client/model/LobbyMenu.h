#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Enum.h"

namespace game {

ENUM(ECurrentMenu, NONE, Town, Inventory, Inventory_HeroFusion, Inventory_HeroAwake, Inventory_HeroTrans,
     Inventory_Item, Inventory_Grinder, Craft, Craft_SoulExtract, Quest, Guild, Friend, Shop, Dungeon, Adventure,
     PropDungeon, Arena, Guerilla, Soul, TowerOfExam, Culvert, GoldenCat, HeroAdvent, Summon, Store, CrystalShop,
     CrystalShop_Summon, HeroMix, GuildRaid, CostumeShop, GuildWar, GuildWarBattle, WorldBoss, ScenarioReplay);

// The menu that the lobby shows. Other screens set `current` before they load the lobby, which then opens this menu.
struct LobbyMenu {
    static inline ECurrentMenu current = ECurrentMenu::Town;
    static inline bool bVisitOtherUserMode = false; // the lobby shows another player's town and heroes

    static inline QUEST_CATEGORY questCategory = QUEST_CATEGORY::NONE; // the tab with which the quests open
    static inline bool CHANGE_COSTUME = false; // a hero has another costume, so the town must load him again

    // Sets `current` to the menu of this kind of battle, if the kind has a menu.
    static void SetWorldMapForDungeon(WORLD_TYPE world);
};

} // namespace game
