#pragma once

#include <vector>

#include "client/Game.h"
#include "client/lobby/ActKey.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
} // namespace engine

namespace game {

class HeroSlot;
class ItemSetInfoSlot;
class RuneTypeInfoSlot;

// The panel about an act. One page lists what its stages can drop: types of runes, sets of items, and heroes. The other
// page lists its monsters.
class WorldDropInfoScript : public Component {
public:
    Ref<Label> stageName;
    Ref<ScrollView> setScroll, heroScroll, monsterScroll;
    Ref<Grid> setGrid, heroGrid, monsterGrid;
    Ref<ItemSetInfoSlot> setSlot;
    Ref<RuneTypeInfoSlot> runeTypeSlot;
    Ref<HeroSlot> heroSlot, monsterSlot;

    void Initialize(const ActKey& of);
    void OnClose();

private:
    std::vector<Ref<Object>> dropInfoSlots, heroSlots, monsterSlots;
};

} // namespace game
