/*
 * Tests collider volumes in world space against each other and against rays. The public calls get
 * the volume from shape() and then branch on isBox(): boxes may be turned, while spheres and
 * capsules share one round form whose axis stays parallel to world y. For a turned box, the other
 * side is first rotated into the box's local frame. Enabling a collider puts it into the list of
 * Contacts, which castRay() walks, and disabling it takes it out.
 */
#include "engine/motion/Collider.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/motion/Contacts.h"

namespace engine {

using Shape = Collider::Shape;

// ---- Shapes ----

Box Shape::bounds() const {
    if (isBox())
        return Box{{-reach.x, -reach.y, -reach.z}, reach}.moved(Matrix::placed(centre, turned, Vector3::one()));
    // The doubled vector is the full size: radius 0.5 and half 1 give a box of 1 by 3 by 1.
    return Box::around(centre, Vector3{radius, radius + half, radius} * 2);
}

Box Collider::bounds() const { return shape().bounds(); }

// ---- Contact ----

// Returns the distance from a point to a box. The point is in the local space of the box; `reach` is half its size.
static float distanceToBox(Vector3 point, Vector3 reach) {
    // Negative components mean that the point is within the box on that axis. They are cut to 0
    // below, so a point inside has distance 0.
    Vector3 beyond = absolute(point) - reach;
    return Vector3{std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f), std::max(beyond.z, 0.0f)}.length();
}

// Takes both ends of the capsule's axis into the box's frame and looks for the point between them
// that is nearest to the box. For a sphere the ends coincide and the search is skipped.
static bool roundTouchesBox(const Shape& round, const Shape& box) {
    Quaternion back = box.turned.inverse();
    Vector3 low = back * (round.centre - Vector3{0, round.half, 0} - box.centre);
    Vector3 high = back * (round.centre + Vector3{0, round.half, 0} - box.centre);
    // The distance to the box has a single minimum along the capsule's axis, so a ternary search finds it.
    float from = 0, to = 1;
    // Each pass keeps two thirds of the span, so 24 passes narrow it to about 0.00006 of the axis.
    for (int i = 0; i < 24 && round.half > 0; i++) {
        float a = from + (to - from) / 3, b = to - (to - from) / 3;
        if (distanceToBox(mix(low, high, a), box.reach) < distanceToBox(mix(low, high, b), box.reach)) to = b;
        else from = a;
    }
    return distanceToBox(mix(low, high, from), box.reach) <= round.radius;
}

// Separating axis test: the boxes are apart if a side normal, or the cross product of two edges, shows a gap.
static bool boxesTouch(const Shape& a, const Shape& b) {
    const Vector3 axes[] = {a.turned * Vector3::right(), a.turned * Vector3::up(), a.turned * Vector3::forward(),
                            b.turned * Vector3::right(), b.turned * Vector3::up(), b.turned * Vector3::forward()};
    Vector3 between = b.centre - a.centre;
    auto apart = [&](Vector3 along) {
        auto reach = [&](const Vector3* own, Vector3 half) {
            return std::abs(dot(own[0], along)) * half.x + std::abs(dot(own[1], along)) * half.y +
                   std::abs(dot(own[2], along)) * half.z;
        };
        // `reach` is half the length of a box's shadow on the axis. The comparison is strict, so
        // boxes that just meet count as touching.
        return std::abs(dot(between, along)) > reach(axes, a.reach) + reach(axes + 3, b.reach);
    };
    for (Vector3 axis : axes)
        if (apart(axis)) return false;
    // Parallel edges have a zero cross product and thus give no axis; the side normals cover that
    // case.
    for (int i = 0; i < 3; i++)
        for (int j = 3; j < 6; j++)
            if (Vector3 axis = cross(axes[i], axes[j]).normalized(); axis != Vector3() && apart(axis)) return false;
    return true;
}

bool Shape::touches(const Shape& other) const {
    if (isBox() && other.isBox()) return boxesTouch(*this, other);
    if (isBox()) return roundTouchesBox(other, *this);
    if (other.isBox()) return roundTouchesBox(*this, other);
    Vector3 between = other.centre - centre;
    // Both axes are upright, so the caps can slide towards each other along y. Centres 5 apart in
    // height with halves of 1 and 1.5 leave 2.5, and overlapping spans leave 0.
    between.y = std::max(0.0f, std::abs(between.y) - half - other.half);
    return between.length() <= radius + other.radius;
}

bool Collider::touches(const Collider& other) const { return shape().touches(other.shape()); }

// ---- Rays ----

static std::optional<float> hitSphere(const Ray& ray, Vector3 centre, float radius) {
    Vector3 to = centre - ray.from;
    if (to.length() <= radius) return 0.0f;
    // `aside` is the squared distance from the centre to the ray's line, which requires that
    // ray.along has length 1. With `to` = (6, 3, 0), a ray along x and radius 5, along is 6, aside
    // is 9 and the hit is at 6 - 4 = 2.
    float along = dot(to, ray.along), aside = dot(to, to) - along * along;
    if (along < 0 || aside > radius * radius) return std::nullopt;
    return along - std::sqrt(radius * radius - aside);
}

static std::optional<float> hitRound(const Ray& ray, const Shape& shape) {
    std::optional<float> nearest;
    auto take = [&](std::optional<float> distance) {
        if (distance && (!nearest || *distance < *nearest)) nearest = distance;
    };
    take(hitSphere(ray, shape.centre + Vector3{0, shape.half, 0}, shape.radius));
    take(hitSphere(ray, shape.centre - Vector3{0, shape.half, 0}, shape.radius));
    if (shape.half == 0) return nearest;
    // Seen from above, the part between the caps is a circle.
    Vector2 from{ray.from.x - shape.centre.x, ray.from.z - shape.centre.z}, along{ray.along.x, ray.along.z};
    // Factors of a * t² + 2 * b * t + c = 0. With c > 0 the ray starts outside the circle, and b >
    // 0 then means that it leads away.
    float a = dot(along, along), b = dot(from, along), c = dot(from, from) - shape.radius * shape.radius;
    float distance = 0;
    if (c > 0) {
        float under = b * b - a * c;
        if (a == 0 || under < 0 || b > 0) return nearest;
        distance = (-b - std::sqrt(under)) / a;
    }
    // The side ends at the centres of the caps; beyond that height the spheres decide.
    if (std::abs(ray.at(distance).y - shape.centre.y) <= shape.half) take(distance);
    return nearest;
}

std::optional<float> Collider::hit(const Ray& ray) const {
    Shape own = shape();
    if (!own.isBox()) return hitRound(ray, own);
    // A rotation keeps lengths, so the distance found in the box's frame also holds in world
    // space.
    Quaternion back = own.turned.inverse();
    return Box{{-own.reach.x, -own.reach.y, -own.reach.z}, own.reach}.hit(
        {back * (ray.from - own.centre), back * ray.along});
}

std::vector<RayHit> castRay(const Ray& ray, float length, uint64_t layers) {
    std::vector<RayHit> hits;
    for (Collider* collider : Contacts::active()) {
        // Layer n is bit n of the mask. The mask has 64 bits, so higher numbers wrap around.
        if (!(layers >> (collider->object().layer() & 63) & 1)) continue;
        auto distance = collider->hit(ray);
        if (distance && *distance <= length) hits.push_back({collider, *distance, ray.at(*distance)});
    }
    // Equal distances are ordered by id, which keeps the result independent of the order in the
    // list.
    std::sort(hits.begin(), hits.end(), [](const RayHit& a, const RayHit& b) {
        return a.distance != b.distance ? a.distance < b.distance : a.collider->id() < b.collider->id();
    });
    return hits;
}

uint64_t layerMask(std::initializer_list<std::string_view> names) {
    uint64_t mask = 0;
    for (std::string_view name : names) mask |= 1ull << (layerNumber(name) & 63);
    return mask;
}

void Collider::onEnabled() { Contacts::add(*this); }
void Collider::onDisabled() { Contacts::remove(*this); }

REGISTER(Collider, Component) { FIELDS(centre, trigger, owner); }

} // namespace engine
