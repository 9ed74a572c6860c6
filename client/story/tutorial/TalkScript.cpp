#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class TalkScript : public Component {};

REGISTER(TalkScript, Component) {}

} // namespace game
