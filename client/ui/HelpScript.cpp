#include "client/ui/HelpScript.h"

#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void HelpScript::Initialize(int number) {
    if (number < 1 || number > static_cast<int>(MenusToggle.size())) return;
    if (const auto& menu = MenusToggle[static_cast<size_t>(number - 1)]) menu->choose();
}

void HelpScript::OnHelpMenu(Toggle* toggle) {
    if (!toggle->isOn()) return;
    with(topic, [](HelpPage& before) { before.object().hide(); });
    topic = nullptr;
    for (auto& page : helpPages)
        if (page && page->object().name() == toggle->object().name()) topic = page;
    if (!topic || topic->pages.empty()) return;
    topic->object().show();
    for (auto& page : topic->pages) setShown(page, false);
    currentPageCount = 0;
    Turn(0);
}

void HelpScript::Turn(int by) {
    const int count = topic ? static_cast<int>(topic->pages.size()) : 0, next = currentPageCount + by;
    if (next < 0 || next >= count) return;
    setShown(topic->pages[static_cast<size_t>(currentPageCount)], false);
    currentPageCount = next;
    setShown(topic->pages[static_cast<size_t>(next)], true);
    setShown(prevPageButton, next > 0);
    setShown(nextPageButton, next + 1 < count);
    setShown(Ref<Component>(pageCount.get()), count > 1);
    setText(pageCount, format("{0} / {1}", next + 1, count));
}

void HelpScript::OnClose() { CloseScreen(object()); }

REGISTER(HelpScript, Component) {
    FIELDS(MenusToggle, helpPages, pageCount, prevPageButton, nextPageButton);
    OPERATIONS(OnHelpMenu, OnNextPage, OnPrevPage, OnClose);
}

} // namespace game
