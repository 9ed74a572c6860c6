/*
 * Play hands KEY and Volume to UISoundManager, and Play_Toggle swallows one call per component
 * before it does the same.
 */
#include "client/ui/parts/UISoundScript.h"

#include <utility>

namespace game {

void UISoundScript::Play() { UISoundManager::PlaySound(KEY, Volume); }

void UISoundScript::Play_Toggle() {
    if (!std::exchange(bFristStart, false)) Play();
}

REGISTER(UISoundScript, Component) {
    FIELDS(KEY, Volume);
    OPERATIONS(Play, Play_Toggle);
}

} // namespace game
