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

// Shows cards in all their states, for the people who draw them.
class CardGallery : public Component {
public:
    Ref<Grid> heroGrid, itemGrid, runeGrid, rewardGrid, tallGrid; // the first child is the source of all cards
    Ref<ItemSlot> itemSheet;
    Ref<RuneSlot> runeSheet;
    Ref<HeroInventoryDoc> list;

    void Initialize();
    void OnClose();
};

} // namespace game
