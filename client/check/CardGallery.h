#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
}

namespace game {

class HeroInventoryDoc;
class ItemSlot;
class RuneSlot;

// Shows cards of heroes, items, runes and rewards in all their states, for the artists who draw them.
class CardGallery : public Component {
public:
    Ref<Grid> heroGrid, itemGrid, runeGrid, rewardGrid, tallGrid; // each copies its first child for every card
    Ref<ItemSlot> itemSheet;
    Ref<RuneSlot> runeSheet;
    Ref<HeroInventoryDoc> list;

    void Initialize();
    void OnClose();
};

} // namespace game
