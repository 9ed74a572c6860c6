#pragma once

#include <array>
#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

// Base of the panels in hero screens that grant items to developers. The screen calls Initalize when it opens.
class CheatPanel : public Component {
public:
    Ref<Object> MainObject; // what the button opens
    Ref<Object> OpenBtn;
    Ref<Label> levelLabel;

    void Initalize(); // outside developer mode it removes the panel
    virtual void OpenButton();
    void ExitButton();
    void OnLevelButton();

protected:
    using Values = std::array<std::string, 4>;
    virtual void Reset() {}
    virtual Task<> Reload() = 0;      // of what was granted
    virtual void RefreshScreen() {} // shows it in the list of the screen around
    void ShowLevel();
    Task<> CheatProcess(std::string cheat, Values values);

    int level = 1;
    int highestLevel = 1;
};

} // namespace game
