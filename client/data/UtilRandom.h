#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"

namespace game {
bool passes(float rate); // true with this probability, from 0 to 1
}

// Random choices, and helpers for numbers and vectors.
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
std::vector<T> GetRandomListIndex(std::vector<T>& list, int count) { // moves `count` random entries out of the list
    std::vector<T> picked;
    for (; count > 0 && !list.empty(); count--) {
        auto at = list.begin() + gameRandom().range(0, static_cast<int>(list.size()));
        picked.push_back(std::move(*at));
        list.erase(at);
    }
    return picked;
}

template <class T>
std::vector<T> GetRandomIndex(std::vector<T>& list, int count) {
    return GetRandomListIndex(list, count);
}
template <class T>
std::vector<T> JoinArray(std::vector<T> A, const std::vector<T>& B) {
    A.insert(A.end(), B.begin(), B.end());
    return A;
}

float StepValue(float v, float step);
float SinFactor(float v); // an easing curve from 0 to 1: fast at first, then slower

bool LinePlaneIntersection(Vector3& intersection, Vector3 linePoint, Vector3 lineDir, Vector3 planeNormal,
                           Vector3 planePoint);
Vector3 LimitRange(float radius, Vector3 position, Vector3 other);
bool SightOfView(float angle, Vector3 forward, Vector3 position, Vector3 other, float range);

// Draws the sector that a skill reaches on the ground, for one frame on the debug overlay.
void DrawGizmoArc(Vector3 pos, Vector3 forward, float SkillDegree, float SkillRadius);
inline void DrawGizmoCircle(Vector3 /*center*/, float /*radiusX*/, float /*radiusZ*/) {}

} // namespace game::UtilFunctions

namespace game::EnumerableExtensions {

template <class T>
std::vector<T> Shuffle(std::vector<T> source, Random& rng) {
    for (int i = 0, count = static_cast<int>(source.size()); i < count; i++)
        std::swap(source[static_cast<size_t>(i)], source[static_cast<size_t>(rng.range(i, count))]);
    return source;
}
template <class T>
std::vector<T> Shuffle(std::vector<T> source) {
    Random rng;
    return Shuffle(std::move(source), rng);
}

} // namespace game::EnumerableExtensions
