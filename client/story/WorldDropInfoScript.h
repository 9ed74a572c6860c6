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

// All that the stages of an act can drop: types of runes, sets of items, and heroes.
class WorldDropInfoScript : public Component {
public:
    Ref<Label> stageName;
    Ref<ScrollView> setScroll, heroScroll;
    Ref<Grid> setGrid, heroGrid;
    Ref<ItemSetInfoSlot> setSlot;
    Ref<RuneTypeInfoSlot> runeTypeSlot;
    Ref<HeroSlot> heroSlot;

    void Initialize(const ActKey& of);
    void OnClose();

private:
    std::vector<Ref<Object>> dropInfoSlots, heroSlots;
};

} // namespace game
