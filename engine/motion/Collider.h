#pragma once

#include <initializer_list>
#include <limits>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Component.h"

namespace engine {

// A volume that notices others. Nothing is pushed: in each physics step two volumes that touch, one of them a trigger,
// report to the components of both owners: onContactEnter once, onContactStay in the steps after, onContactLeave once.
// Switching one off ends its contacts, switching it on begins them with what is already inside. What was destroyed
// leaves without a word.
class Collider : public Component {
public:
    Vector3 centre; // in its object
    bool trigger = false;
    Ref<Object> owner; // who is told: the unit that a weapon belongs to. None: its own object

    Object& ownerObject() const { return owner ? *owner : object(); }
    Box bounds() const;                             // in the world
    std::optional<float> hit(const Ray& ray) const; // how far along; 0 from inside
    bool touches(const Collider& other) const;

    void onEnabled() override;
    void onDisabled() override;

    // As it stands in the world.
    struct Shape {
        Vector3 centre;
        float radius = 0;  // of a sphere or an upright capsule
        float half = 0;    // from the centre of the capsule to those of its caps
        Quaternion turned; // of a box
        Vector3 reach;     // half its size; zero for round ones
        bool isBox() const { return reach != Vector3(); }
        Box bounds() const;
    };
    virtual Shape shape() const = 0;
};

class SphereCollider final : public Collider {
public:
    float radius = 0.5f;
    Shape shape() const override;
};

class CapsuleCollider final : public Collider { // stands upright, however its object is turned
public:
    float height = 2; // with both caps
    float radius = 0.5f;
    Shape shape() const override;
};

class BoxCollider final : public Collider { // turns with its object
public:
    Vector3 size{1, 1, 1};
    Shape shape() const override;
};

struct RayHit {
    Collider* collider;
    float distance;
    Vector3 point;
};

// What a ray meets among all that is switched on, nearest first.
std::vector<RayHit> castRay(const Ray& ray, float length = std::numeric_limits<float>::infinity(),
                            uint64_t layers = ~0ull);
uint64_t layerMask(std::initializer_list<std::string_view> names);

} // namespace engine
