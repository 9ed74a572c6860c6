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

// Highlights or fades units while the player chooses among them. End() and the destructor undo all changes.
class ChoiceLooks {
public:
    ChoiceLooks() = default;
    ChoiceLooks(const ChoiceLooks&) = delete;
    ChoiceLooks& operator=(const ChoiceLooks&) = delete;
    ~ChoiceLooks() { End(); }

    void Outline(Object& unit, Shader& shader, Color color); // replaces an earlier outline of the unit
    void SeeThrough(Object& unit, Shader& shader, Color color); // makes the unit transparent, and removes its outline
    void Darken(Object& unit, Color color); // multiplies the unit's colour by `color`
    void End();

private:
    Material& OutlineMaterial(Shader& shader, Color color);
    bool IsOutline(const Material* material) const; // true also for a copy that a renderer has made of an outline
    void Apply(ObjectRenderer& renderer, Material& outline);

    struct Changed {
        Ref<Material> material;
        Ref<Shader> before, now;
        Color color; // the material's colour before the change
    };
    std::vector<Changed> changed;
    std::vector<std::unique_ptr<Material>> outlines; // one for each colour of an outline
    std::vector<Ref<ObjectRenderer>> outlined;
};

} // namespace game
