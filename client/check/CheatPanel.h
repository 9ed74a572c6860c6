#pragma once

#include <array>
#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

// Base class of the cheat panels in hero screens. The screen calls Initalize when it opens.
class CheatPanel : public Component {
public:
    Ref<Object> MainObject; // the window that OpenBtn opens
    Ref<Object> OpenBtn;
    Ref<Label> levelLabel;

    void Initalize(); // removes the panel if the game is not in developer mode
    virtual void OpenButton();
    void ExitButton();
    void OnLevelButton();

protected:
    using Values = std::array<std::string, 4>;
    virtual void Reset() {}
    virtual Task<> Reload() = 0;      // loads the player's items again after the cheat
    virtual void RefreshScreen() {} // shows the new items in the list of the screen behind the panel
    void ShowLevel();
    Task<> CheatProcess(std::string cheat, Values values);

    int level = 1;
    int highestLevel = 1;
};

} // namespace game
