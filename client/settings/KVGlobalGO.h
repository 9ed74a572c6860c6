#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Object.h"

namespace game {

// Stores scene objects by key, until another scene is loaded.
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
