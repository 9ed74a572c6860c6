#pragma once

#include <cmath>
#include <initializer_list>
#include <limits>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Box.h"
#include "engine/core/Component.h"

namespace engine {

// A volume that detects contact with other volumes, but pushes nothing away. When two volumes touch and at least one is
// a trigger, the components of both owners are called: onContactEnter in the first physics step, onContactStay in each
// further step, onContactLeave when the contact has ended. Disabling a collider ends its contacts, enabling it starts
// them again. A destroyed collider causes no onContactLeave.
class Collider : public Component {
public:
    Vector3 centre; // in local space
    bool trigger = false;
    // The object to which contacts are reported, for example the unit that holds a weapon. Null: the collider's own
    // object.
    Ref<Object> owner;

    Object& ownerObject() const { return owner ? *owner : object(); }
    Box bounds() const; // in world space
    std::optional<float> hit(const Ray& ray) const; // distance along the ray; 0 if the ray starts inside
    bool touches(const Collider& other) const;

    void onEnabled() override;
    void onDisabled() override;

    // The volume in world space.
    struct Shape {
        Vector3 centre;
        float radius = 0; // spheres and capsules only
        float half = 0; // half the distance between the centres of a capsule's caps
        Quaternion turned; // boxes only
        Vector3 reach; // half the size of a box; zero for other shapes
        bool isBox() const { return reach != Vector3(); }
        Box bounds() const;
        bool touches(const Shape& other) const;
    };
    virtual Shape shape() const = 0;
};

struct RayHit {
    Collider* collider;
    float distance;
    Vector3 point;
};

// Returns what the ray hits, the nearest first. Disabled colliders are ignored.
std::vector<RayHit> castRay(const Ray& ray, float length = std::numeric_limits<float>::infinity(),
                            uint64_t layers = ~0ull);
uint64_t layerMask(std::initializer_list<std::string_view> names);

inline Vector3 absolute(Vector3 v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }

} // namespace engine
