#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Marks objects that talk. It does nothing itself.
class TalkScript : public Component {};

REGISTER(TalkScript, Component) {}

} // namespace game
