#include "client/story/WorldDropInfoScript.h"

#include <algorithm>

#include "client/data/Drops.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "client/data/Monsters.h"
#include "client/data/StageMonsters.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/ItemSetInfoSlot.h"
#include "client/items/RuneTypeInfoSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void WorldDropInfoScript::Initialize(const ActKey& of) {
    setText(stageName, localized("Text_OfDifficulty", localized("Text_StageName_Act_" + std::to_string(of.act)),
                                 memberText<"Text_Difficulty_">(of.difficulty)));
    clearSlots(dropInfoSlots);
    clearSlots(heroSlots);
    clearSlots(monsterSlots);
    CWorldDropInfo drop = GameDataTable::Instance().BuildDropData(of.world, of.act, of.difficulty);
    fillSlots(dropInfoSlots, runeTypeSlot, drop.rune_typeList,
              [](RuneTypeInfoSlot& slot, RUNE_TYPE type) { slot.Initialize(type); });
    fillSlots(dropInfoSlots, setSlot, drop.item_setList,
              [](ItemSetInfoSlot& slot, ITEM_SET set) { slot.Initialize(set); });
    std::ranges::stable_sort(drop.hero_List, std::greater(), [](auto& hero) { return hero.stars; });
    fillSlots(heroSlots, heroSlot, drop.hero_List,
              [](HeroSlot& slot, auto& hero) { slot.Initialize(hero.kind->vnum, 1, hero.stars); });
    fillSlots(monsterSlots, monsterSlot, monstersOf(of.world, of.act, 0, of.difficulty),
              [](HeroSlot& slot, auto& monster) {
                  monster->ModifyStat();
                  slot.InitializeMob(monster, false);
              });
    for (auto& scroll : {setScroll, heroScroll, monsterScroll})
        if (scroll) scroll->ResetPosition();
    for (auto& grid : {setGrid, heroGrid, monsterGrid})
        if (grid) grid->Reposition();
}

void WorldDropInfoScript::OnClose() {
    if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript()) hub->CloseWorldDropInfo();
}

REGISTER(WorldDropInfoScript, Component) {
    FIELDS(stageName, setScroll, heroScroll, monsterScroll, setGrid, heroGrid, monsterGrid, setSlot, runeTypeSlot,
           heroSlot, monsterSlot);
    OPERATIONS(Initialize, OnClose);
}

} // namespace game
