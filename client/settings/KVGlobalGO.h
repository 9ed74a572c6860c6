#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Object.h"

namespace game {

// Scene objects that are needed everywhere, by key. It only caches: every scene load empties it, and code that needs
// an object searches the scene if the registry returns null, and registers what was found.
class KVGlobalGO : public Component {
public:
    static KVGlobalGO* Instance(); // null once the game has ended

    Object* GetGlobalGO(const std::string& key) const;
    void SetGlobalGO(const std::string& key, Object* go);
    void AllClearGlobalGO();

    void onSceneLoaded(const std::string& scene) override { AllClearGlobalGO(); }

private:
    OrderedMap<std::string, Ref<Object>> objects;
};

} // namespace game
