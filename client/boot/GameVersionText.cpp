#include "client/boot/GameVersionText.h"

#include "client/settings/GameVersion.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void GameVersionText::onStarted() { setText(object().component<Label>(), GameVersion::MakeString()); }

REGISTER(GameVersionText, Component) {}

} // namespace game
