#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace engine {

// A light that shines in all directions and casts no shadows: a torch, or a flash that fades after its object is shown.
// Each camera shows the light of at most twelve lamps: lasting lamps before flashes, and near lamps before distant
// ones. The light is computed per vertex, so the ground needs a mesh of small triangles.
class Lamp final : public Component {
public:
    Color color{1, 0.52f, 0.21f, 1};
    float intensity = 1.5f;
    float reach = 6; // distance in metres at which the light ends
    float flash = 0; // seconds until the light has faded; 0: it does not fade

    float strength() const; // 1, or less while a flash fades

    void onEnabled() override;
    void onDisabled() override;

    static const std::vector<Lamp*>& shown();

private:
    double shownAt = 0;
};

} // namespace engine
