#pragma once

#include "client/Game.h"
#include "client/data/Drops.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
} // namespace engine

namespace game {

class ItemSetInfoSlot;
class ItemSlot;
class NewItemInformation;

// The pop-up that shows which stars, grades and sets a dropped item can have.
class ItemDropInfoScript : public Component {
public:
    Ref<ItemSlot> itemSlot; // shows the best item that can drop
    Ref<Label> itemName, itemGradeValue;
    Ref<Sprite> minStar, maxStar;
    Ref<ItemSetInfoSlot> itemSetSlot; // hidden; copied for each set
    Ref<Grid> setGrid;
    Ref<ScrollView> setScrollView;

    void Initialize(const CWorldDropData& drop);
    Shared<NewItemInformation> GetNewItemInformation() const; // the best item that can drop, without stats
    void OnClose();

private:
    CWorldDropData worldDropData;
};

} // namespace game
