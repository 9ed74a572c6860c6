#include "client/events/HotTimeScript.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/records/EventRecords.h"
#include "client/social/chat/ChatScript.h"
#include "engine/widgets/Set.h"

namespace game {

void HotTimeScript::onFrame() {
    if (!UserDataManager::Instance) return;
    const auto& windows = user().hotTimeInfos;
    const auto found = std::ranges::find_if(windows, [](auto& window) { return window->IsHotTime(); });
    const auto present = found == windows.end() ? nullptr : *found;
    setShown(HotTimeContainer, present && !ChatScript::IsOpened); // an open chat would cover half of it
    if (std::exchange(lastHotTime, present) != present && present) setText(InfoLabel, present->HotTimeStr());
}

// After a change of language: clears the texts, so that the next frame writes them anew.
void HotTimeScript::OnLocalize() {
    if (!UserDataManager::Instance) return;
    for (auto& window : user().hotTimeInfos) window->hotTimeStr.clear();
    lastHotTime = nullptr;
}

REGISTER(HotTimeScript, Component) {
    FIELDS(HotTimeContainer, InfoLabel);
    OPERATIONS(OnLocalize);
}

} // namespace game
