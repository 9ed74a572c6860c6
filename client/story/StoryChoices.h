#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Object.h"

namespace engine {
class Button;
class Grid;
} // namespace engine

namespace game {

class WorldInfoScript;

// The row of acts under the story's map, with the present one in gold, the way to the next chapter, and how far the player
// is on each difficulty.
class StoryChoices : public Component {
public:
    Ref<WorldInfoScript> panel;
    Ref<Grid> acts;
    Ref<Object> act; // one of them; its children "Here" and "Other" have labels, "New" marks where the story goes on
    std::vector<Ref<Object>> locks, won; // for each difficulty
    Ref<Button> left, right; // greyed at the first and the last act
    Ref<Object> nextChapter; // hidden while no other chapter can be played

    void OnAct(Button* button);
    void onFrame() override;

private:
    void Show();
    bool GoesOnIn(int other) const;
    int shownChapter = 0, shownAct = 0;
    DUNGEON_DIFFICULTY shownDifficulty{};
    std::vector<Ref<Object>> buttons;
};

} // namespace game
