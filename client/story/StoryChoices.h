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

// The row below the story's map: a button for each act of the chapter, a button to the next chapter, and the player's
// progress at each difficulty.
class StoryChoices : public Component {
public:
    Ref<WorldInfoScript> panel;
    Ref<Grid> acts;
    // The button that is copied for each act. Its child "Here" is shown for the present act, "Other" for any other act,
    // and "New" for an act that is open but not won yet.
    Ref<Object> act;
    // For each difficulty: a padlock while the act is locked, and a mark once all its stages are won.
    std::vector<Ref<Object>> locks, won;
    Ref<Button> left, right; // disabled at the first and the last act
    Ref<Object> nextChapter; // hidden if no other chapter has stages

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
