#pragma once

#include "client/data/Enumerations.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Enum.h"
#include "engine/base/Format.h"

// Stores whether the player has seen the story scene before a stage. His next attempt then skips this scene.
namespace game::SeenScenes {

inline std::string keyOf(DUNGEON_DIFFICULTY difficulty, int act, int stage) {
    return StoredKeys::Saw(engine::format("Scene_{0}_{1}_{2}", enumText(difficulty), act, stage));
}
inline bool has(DUNGEON_DIFFICULTY difficulty, int act, int stage) {
    return PlayerPrefsScript::GetInt(keyOf(difficulty, act, stage)) != 0;
}
inline void add(DUNGEON_DIFFICULTY difficulty, int act, int stage) {
    PlayerPrefsScript::SetInt(keyOf(difficulty, act, stage), 1);
}

} // namespace game::SeenScenes
