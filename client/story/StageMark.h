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

// A stage's mark on the story's map: the stage is won, the next one, or not open yet. At most one of `done`, `next`,
// `locked` and `last` is shown.
class StageMark : public Component {
public:
    Ref<Object> done, next, locked, last; // last: the act's boss, or the only mark of the highest difficulty
    Ref<Object> lastLock;
    std::vector<Ref<Label>> numbers;
    std::vector<Ref<Object>> stars; // one for each difficulty; shown if the stage is won there
    Ref<Object> starRow;
    Ref<Label> key, title; // labels of the sign: "2-5", and the stage's name
    Ref<Widget> sign;      // names the next stage
    std::vector<Ref<Object>> signPlaces; // positions for the sign, the best ones first; only the one in use is shown

    void Initialize(const WorldMapRailContainer& act, int stage, DUNGEON_DIFFICULTY difficulty);
    // Moves the sign where it covers as few of the boxes as possible, and then as few marks of other stages.
    void PlaceSign(const std::vector<Ref<Widget>>& boxes, const std::vector<Ref<Widget>>& marks);
};

} // namespace game
