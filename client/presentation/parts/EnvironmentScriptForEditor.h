#pragma once

#include "client/presentation/EnvironmentScript.h"

namespace game {

// For people who build scenes: changes nothing until it is told to, and then the shared materials.
class EnvironmentScriptForEditor final : public EnvironmentScript {
public:
    void SetEnvironmentToGameObject(Object* object); // hidden parts too
    void Setup();                                          // the whole scene
    void DrawShadowToAllSkinnedMesh();                     // where there is none yet

    void onStarted() override {}
};

} // namespace game
