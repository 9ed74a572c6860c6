#pragma once

#include <memory>
#include <vector>

#include "client/Game.h"
#include "engine/draw/Material.h"

namespace engine {
class Object;
class ObjectRenderer;
} // namespace engine

namespace game {

// How units look while the player chooses among them. Everything that it has changed is undone when it is destroyed.
class ChoiceLooks {
public:
    ChoiceLooks() = default;
    ChoiceLooks(const ChoiceLooks&) = delete;
    ChoiceLooks& operator=(const ChoiceLooks&) = delete;
    ~ChoiceLooks() { End(); }

    void Outline(Object& unit, Shader& shader, Color color); // replaces an earlier outline of the unit
    void SeeThrough(Object& unit, Shader& shader, Color color); // without an outline
    void Darken(Object& unit, Color color); // as dark as the place around it
    void End();

private:
    Material& OutlineMaterial(Shader& shader, Color color);
    bool IsOutline(const Material* material) const; // or a renderer's own copy of one
    void Apply(ObjectRenderer& renderer, Material& outline);

    struct Changed {
        Ref<Material> material;
        Ref<Shader> before, now;
        Color color; // before
    };
    std::vector<Changed> changed;
    std::vector<std::unique_ptr<Material>> outlines; // one for each colour
    std::vector<Ref<ObjectRenderer>> outlined;
};

} // namespace game
