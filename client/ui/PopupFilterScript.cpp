#include "client/ui/PopupFilterScript.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

void PopupFilterScript::MakeChoices(const std::vector<std::string>& filters) {
    for (auto& choice : toggle_lists) with(choice, [](Toggle& toggle) { toggle.object().destroy(); });
    toggle_lists.clear();
    radioBase->show();
    for (auto& filter : filters) {
        Object& choice = cloneBeside(*radioBase);
        choice.setName(std::to_string(toggle_lists.size()) + "_toggle");
        if (Localized* name = choice.below<Localized>(Hidden::Include)) {
            name->key = filter;
            name->OnLocalize();
        }
        toggle_lists.push_back(choice.below<Toggle>());
    }
    radioBase->hide();
}

Running<> PopupFilterScript::Initialize(std::vector<std::string> filters, int defaultSelect, Callback<int> response) {
    selected_toggle = std::clamp(defaultSelect, 0, std::max(static_cast<int>(filters.size()) - 1, 0));
    object().show();
    MakeChoices(filters);
    for (size_t i = 0; i < toggle_lists.size(); i++)
        if (toggle_lists[i]) toggle_lists[i]->setQuietly(static_cast<int>(i) == selected_toggle);
    bOK = false;
    with(grid, [](Grid& choices) { choices.Reposition(); });
    with(scroll, [](ScrollView& view) { view.ResetPosition(); });
    with(goContainer, [](Object& container) { restartTweens(container); });
    return start(WaitForSelect(std::move(response)));
}

void PopupFilterScript::OnSelect(Toggle* toggle) {
    if (toggle->isOn()) selected_toggle = toIntOr(split(toggle->object().name(), '_')[0], selected_toggle);
}
void PopupFilterScript::OnClose() { object().hide(); }

Task<> PopupFilterScript::WaitForSelect(Callback<int> response) {
    co_await until([this] { return bOK; });
    response(selected_toggle);
    object().hide();
}

REGISTER(PopupFilterScript, Component) {
    FIELDS(radioBase, grid, scroll, goContainer);
    OPERATIONS(OnSelect, OnOK, OnClose);
}

} // namespace game
