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

// Lets the player choose how a list is sorted or filtered.
class PopupFilterScript : public Component {
public:
    // Set by the object's template.
    Ref<Object> radioBase; // copied for each choice
    Ref<Grid> grid;
    Ref<ScrollView> scroll;
    Ref<Object> goContainer; // its tweens play when the pop-up opens

    // `filters` are localisation keys. `response` gets the index of the choice; it is not called if the player closes
    // the pop-up.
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
