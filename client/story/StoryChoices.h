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

// The row below the story's map: the acts of the chapter, with the present one in gold, a button to the next chapter,
// and the player's progress on each difficulty.
class StoryChoices : public Component {
public:
    Ref<WorldInfoScript> panel;
    Ref<Grid> acts;
    // The button that is copied for each act. Its child "Here" is shown for the present act, "Other" for any other one,
    // and "New" where the story goes on.
    Ref<Object> act;
    std::vector<Ref<Object>> locks, won; // one for each difficulty
    Ref<Button> left, right; // disabled at the first and the last act
    Ref<Object> nextChapter; // hidden while no other chapter can be played

    void OnAct(Button* button);
    void onFrame() override;

private:
    void Show();
    bool IsOpenButNotWon(int number) const;
    int shownChapter = 0, shownAct = 0;
    DUNGEON_DIFFICULTY shownDifficulty{};
    std::vector<Ref<Object>> buttons;
};

} // namespace game
