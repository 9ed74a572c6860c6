#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"

// Random values, numbers and geometry.
namespace game::UtilFunctions {

float GetRand(); // from 0 to 1 inclusive
Random& rng();   // for shuffles; independent of gameRandom()

template <class T>
T GetRandValue(const std::vector<T>& list) {
    const T* value = gameRandom().pick(list);
    return value ? *value : T();
}
template <class T>
std::vector<T>& ShuffleList(std::vector<T>& list) {
    rng().shuffle(list);
    return list;
}
template <class T>
std::vector<T> GetRandomListIndex(std::vector<T>& list, int count) { // removes them from the list
    std::vector<T> picked;
    for (; count > 0 && !list.empty(); count--) {
        auto at = list.begin() + gameRandom().range(0, static_cast<int>(list.size()));
        picked.push_back(std::move(*at));
        list.erase(at);
    }
    return picked;
}

float StepValue(float v, float step);
float SinFactor(float v); // an easing curve

bool LinePlaneIntersection(Vector3& intersection, Vector3 linePoint, Vector3 lineDir, Vector3 planeNormal,
                           Vector3 planePoint);
Vector3 LimitRange(float radius, Vector3 position, Vector3 other);
bool SightOfView(float angle, Vector3 forward, Vector3 position, Vector3 other, float range);

} // namespace game::UtilFunctions
