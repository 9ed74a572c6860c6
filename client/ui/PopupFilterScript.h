#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class ScrollView;
class Toggle;
} // namespace engine

namespace game {

// Lets the player choose one of several ways to sort or filter a list.
class PopupFilterScript : public Component {
public:
    // Filled by templates.
    Ref<Object> radioBase; // what the choices are made from
    Ref<Grid> grid;
    Ref<ScrollView> scroll;
    Ref<Object> goContainer; // its tween opens the pop-up

    // filters: keys of their names. response hears which one, unless the player closes it.
    Running<> Initialize(std::vector<std::string> filters, int defaultSelect, Callback<int> response);
    void OnSelect(Toggle* toggle);
    void OnOK() { bOK = true; }
    void OnClose();

private:
    void MakeChoices(const std::vector<std::string>& filters);
    Task<> WaitForSelect(Callback<int> response);

    std::vector<Ref<Toggle>> toggle_lists;
    int selected_toggle = 0;
    bool bOK = false;
};

} // namespace game
