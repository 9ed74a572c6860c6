#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

// Shows the icon, the name and the bonus of an item set.
class ItemSetInfoSlot : public Component {
public:
    std::vector<Ref<Sprite>> setIcon; // one for each set, on objects named like "icon_SetATK"
    Ref<Label> setLabel, setInfoLabel;

    void Initialize(ITEM_SET set);
};

} // namespace game
