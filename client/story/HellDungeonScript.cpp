#include "client/story/HellDungeonScript.h"

namespace game {

void HellDungeonScript::Initialize(int) {}

REGISTER(HellDungeonScript, Component) {}

} // namespace game
