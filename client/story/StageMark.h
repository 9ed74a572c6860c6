#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Widget;
} // namespace engine

namespace game {

class WorldMapRailContainer;

// Shows how far the player is with a stage: cleared, the next one, or not open yet. One of the first four is shown.
class StageMark : public Component {
public:
    Ref<Object> done, next, locked, last; // last: the boss of the act
    Ref<Object> lastLock;
    std::vector<Ref<Label>> numbers;
    std::vector<Ref<Object>> stars; // for each difficulty on which it is cleared
    Ref<Object> starRow;
    Ref<Label> key, title; // of the next stage: "2-5" and its name
    Ref<Widget> sign;      // has both
    std::vector<Ref<Object>> signPlaces; // one is shown; the best ones first

    void Initialize(const WorldMapRailContainer& act, int stage, DUNGEON_DIFFICULTY difficulty);
    // Where it covers as few of the boxes as possible, then as few marks of other stages.
    void PlaceSign(const std::vector<Ref<Widget>>& boxes, const std::vector<Ref<Widget>>& marks);
};

} // namespace game
