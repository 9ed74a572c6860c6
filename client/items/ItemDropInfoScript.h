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

// Tells which stars, grades and sets an item of a drop group can have.
class ItemDropInfoScript : public Component {
public:
    Ref<ItemSlot> itemSlot; // shows the best one
    Ref<Label> itemName, itemGradeValue;
    Ref<Sprite> minStar, maxStar;
    Ref<ItemSetInfoSlot> itemSetSlot; // the source of all lines
    Ref<Grid> setGrid;
    Ref<ScrollView> setScrollView;

    void Initialize(const CWorldDropData& drop);
    Shared<NewItemInformation> GetNewItemInformation() const; // the best item, without stats
    void OnClose();

private:
    CWorldDropData worldDropData;
};

} // namespace game
