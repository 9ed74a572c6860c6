/*
 * Supplies random numbers and a few geometry tests for points, lines and view cones.
 */
#include <cmath>

#include "client/model/UtilFunctions.h"

namespace game::UtilFunctions {

float GetRand() { return gameRandom().unit(); }

Random& rng() {
    // Made at the first call and kept, so its sequence continues from call to call.
    static Random own;
    return own;
}

bool LinePlaneIntersection(Vector3& intersection, Vector3 linePoint, Vector3 lineDir, Vector3 planeNormal,
                           Vector3 planePoint) {
    intersection = {};
    float slope = dot(lineDir, planeNormal);
    // The line runs parallel to the plane. The intersection stays zero.
    if (slope == 0) return false;
    float length = dot(planePoint - linePoint, planeNormal) / slope;
    intersection = linePoint + lineDir.normalized() * length;
    return true;
}

Vector3 LimitRange(float radius, Vector3 position, Vector3 other) {
    Vector3 from{position.x, 0, position.z}, to{other.x, 0, other.z};
    // Distance is measured on the ground, without height. With radius 5 around the origin, (6, 2,
    // 8) is 10 away and becomes (3, 0, 4); a point within the radius returns unchanged, height
    // included.
    return distance(from, to) > radius ? from + (to - from).normalized() * radius : other;
}

bool SightOfView(float angle, Vector3 forward, Vector3 position, Vector3 other, float range) {
    if (distance(position, other) > range) return false;
    // The angle reaches to each side of forward, so the whole cone is twice as wide.
    return angle >= arcCosine(dot(forward.normalized(), (other - position).normalized()));
}

} // namespace game::UtilFunctions
