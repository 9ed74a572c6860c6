#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Object.h"

namespace game {

// A cache of scene objects that are needed everywhere, by key. Loading a scene empties it. Code that gets null searches
// the scene for its object, and registers it here.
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
