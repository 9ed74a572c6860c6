#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
}

namespace game {

class HeroInventoryDoc;
class HeroSlot;

// Shows cards in all their states, for the people who draw them.
class CardGallery : public Component {
public:
    Ref<Grid> row;
    Ref<HeroSlot> card; // the source of all cards
    Ref<HeroInventoryDoc> list;

    void Initialize();
};

} // namespace game
