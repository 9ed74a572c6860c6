#include "client/story/WorldBGMScript.h"

#include "engine/core/Object.h"
#include "engine/core/World.h"

namespace game {

void WorldBGMScript::onCreated() {
    if (findObject(object().name(), &object())) object().destroy();
    else object().keep();
}

void WorldBGMScript::onSceneLoaded(const std::string&) {
    if (findObject("battleBGM")) object().destroy();
}

REGISTER(WorldBGMScript, Component) {}

} // namespace game
