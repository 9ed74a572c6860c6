#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Toggle;
class Tween;
} // namespace engine

namespace game {

// A list of texts from which the player chooses one. The choice closes the list. Touching the text that is already
// selected does nothing.
class SelectWindowPopup : public Component {
public:
    // Set by the object's template.
    Ref<Label> title;
    Ref<Toggle> toggleBase; // cloned for each entry
    Ref<Tween> opencloseTween;
    Ref<ScrollView> scrollView;
    Ref<Grid> uiGrid;

    // The texts are shown as they are, without localisation. eventFunc receives the index of the chosen entry.
    void Initialize(const std::string& titleText, const std::vector<std::string>& lists, int defaultIndex,
                    Callback<int> eventFunc);
    void OnSelect(Toggle* toggle);
    void InvokeClose();

private:
    void MakeEntries(const std::vector<std::string>& lists);
    Task<> Close();

    std::vector<Ref<Toggle>> toggles;
    Callback<int> eventFunc;
};

} // namespace game
