#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace engine {

// A light that shines in all directions and casts no shadows: a torch, or a flash that fades after its object is shown.
// Twelve work: those that stay before those that fade, and the nearest to the camera first. They are computed per vertex,
// so the ground needs a mesh of small triangles.
class Lamp final : public Component {
public:
    Color color{1, 0.52f, 0.21f, 1};
    float intensity = 1.5f;
    float reach = 6; // metres
    float flash = 0; // seconds until it has faded; 0: it stays

    float strength() const; // 0..1

    void onEnabled() override;
    void onDisabled() override;

    static const std::vector<Lamp*>& shown();

private:
    double shownAt = 0;
};

} // namespace engine
