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
    // `last` replaces `done` and `locked` at the last stage of an act, and at all stages of the highest difficulty.
    Ref<Object> done, next, locked, last;
    Ref<Object> lastLock;
    std::vector<Ref<Label>> numbers;
    std::vector<Ref<Object>> stars; // one for each difficulty; shown if the stage is won at that difficulty
    Ref<Object> starRow;
    Ref<Label> key, title; // labels of the sign: "2-5", and the stage's name
    Ref<Widget> sign; // the box with `key` and `title`, beside the mark of the stage to be won next
    // Possible positions for the sign, in order of preference. Each has an arrow that points to the mark, so only the
    // chosen one is shown.
    std::vector<Ref<Object>> signPlaces;

    void Initialize(const WorldMapRailContainer& act, int stage, DUNGEON_DIFFICULTY difficulty);
    // Moves the sign to the position where it covers the fewest of `boxes`, which are parts of the panel. If several
    // positions cover equally many, the position with the fewest covered `marks` is chosen.
    void PlaceSign(const std::vector<Ref<Widget>>& boxes, const std::vector<Ref<Widget>>& marks);
};

} // namespace game
