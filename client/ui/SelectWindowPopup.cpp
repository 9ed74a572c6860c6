/*
 * Builds a list of toggles from texts and reports the index of the one chosen. Initialize discards
 * the previous list, clones one toggle per text and stores the callback after that. OnSelect hands
 * over the index and starts Close, which plays the tween back and ends in InvokeClose.
 */
#include "client/ui/SelectWindowPopup.h"

#include <algorithm>
#include <utility>

#include "engine/core/World.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

void SelectWindowPopup::Initialize(const std::string& titleText, const std::vector<std::string>& lists,
                                   int defaultIndex, Callback<int> answer) {
    // Dropped first, so that an answer left from an earlier list cannot be called while this one
    // is built.
    eventFunc = {};
    InvokeClose();
    object().show();
    setText(title, titleText);
    MakeEntries(lists);
    // An index outside the list, such as -1, selects no entry.
    if (defaultIndex >= 0 && defaultIndex < static_cast<int>(toggles.size()))
        toggles[static_cast<size_t>(defaultIndex)]->set(true);
    eventFunc = std::move(answer); // set last, so that selecting the default entry does not call it
    with(opencloseTween, [](Tween& tween) { tween.PlayForward(); });
    with(uiGrid, [](Grid& grid) { grid.Reposition(); });
    with(scrollView, [](ScrollView& view) { view.ResetPosition(); });
}

void SelectWindowPopup::MakeEntries(const std::vector<std::string>& lists) {
    toggleBase->object().show();
    for (auto& text : lists) {
        Object& entry = cloneBeside(toggleBase->object());
        setText(entry.below<Label>(), text);
        toggles.push_back(entry.component<Toggle>());
    }
    toggleBase->object().hide();
}

void SelectWindowPopup::OnSelect(Toggle* toggle) {
    const auto at = std::find(toggles.begin(), toggles.end(), toggle);
    if (!toggle->isOn() || !eventFunc || at == toggles.end()) return;
    // Emptied before the call, so that another touch while the list closes gives no second answer.
    // The third entry reports 2.
    std::exchange(eventFunc, {})(static_cast<int>(at - toggles.begin()));
    start(Close());
}

Task<> SelectWindowPopup::Close() {
    if (opencloseTween) {
        opencloseTween->PlayReverse();
        // The list stays visible until the tween has run back; without a tween it is hidden at
        // once.
        co_await realSeconds(opencloseTween->duration);
    }
    InvokeClose();
}

void SelectWindowPopup::InvokeClose() {
    for (auto& toggle : toggles) with(toggle, [](Toggle& entry) { entry.object().destroy(); });
    toggles.clear();
    object().hide();
}

REGISTER(SelectWindowPopup, Component) {
    FIELDS(title, toggleBase, opencloseTween, scrollView, uiGrid);
    OPERATIONS(OnSelect, InvokeClose);
}

} // namespace game
