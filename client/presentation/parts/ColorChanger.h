#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

// Gives all particles and meshes of an effect one colour.
class ColorChanger final : public Component {
public:
    Color color;
    std::vector<Ref<Object>> disabledObjects; // hidden parts, which are coloured as well
    std::vector<std::string> materialPropertyNames;

    void Apply(Color to);

    void onStarted() override;

private:
    std::vector<Ref<ObjectRenderer>> changed;
};

} // namespace game
