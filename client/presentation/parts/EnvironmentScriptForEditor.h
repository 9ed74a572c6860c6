#pragma once

#include "client/presentation/EnvironmentScript.h"

namespace game {

// A tool for people who build scenes. It changes something only when one of its functions is called. The functions
// change shared materials, and so all objects that use these materials.
class EnvironmentScriptForEditor final : public EnvironmentScript {
public:
    void SetEnvironmentToGameObject(Object* object);
    void Setup(); // applies the settings to all objects of the scene
    void DrawShadowToAllSkinnedMesh();

    void onStarted() override {}
};

} // namespace game
