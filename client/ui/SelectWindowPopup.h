#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/model/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Toggle;
class Tween;
} // namespace engine

namespace game {

// A list to choose from: the first touch on another entry answers and closes it.
class SelectWindowPopup : public Component {
public:
    // Filled by templates.
    Ref<Label> title;
    Ref<Toggle> toggleBase; // what the entries are made from
    Ref<Tween> opencloseTween;
    Ref<ScrollView> scrollView;
    Ref<Grid> uiGrid;

    // Texts, not keys. eventFunc hears the number of the entry.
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
