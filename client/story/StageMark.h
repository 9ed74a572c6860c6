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

// A stage's mark on the story's map. At most one of these is shown: `done` (the stage is won), `next` (to be won next),
// `locked` or `last`.
class StageMark : public Component {
public:
    Ref<Object> done, next, locked, last; // `last`: the act's last stage, or its only mark at the highest difficulty
    Ref<Object> lastLock;
    std::vector<Ref<Label>> numbers;
    std::vector<Ref<Object>> stars; // one for each difficulty; shown if the stage is won at that difficulty
    Ref<Object> starRow;
    Ref<Label> key, title; // labels of the sign: "2-5", and the stage's name
    Ref<Widget> sign; // the box beside the mark that names the next stage
    // Possible positions for the sign, in order of preference. Each has an arrow that points to the mark, so only the
    // chosen one is shown.
    std::vector<Ref<Object>> signPlaces;

    void Initialize(const WorldMapRailContainer& act, int stage, DUNGEON_DIFFICULTY difficulty);
    // Moves the sign where it covers the fewest boxes, and among equal positions the fewest marks of other stages.
    void PlaceSign(const std::vector<Ref<Widget>>& boxes, const std::vector<Ref<Widget>>& marks);
};

} // namespace game
