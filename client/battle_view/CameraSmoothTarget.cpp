#include "client/battle_view/CameraSmoothTarget.h"

#include <algorithm>
#include <limits>

#include "client/battle/Units.h"
#include "client/presentation/UtilScene.h"

namespace game {

void CameraSmoothTarget::onStarted() {
    for (Object* hero : UtilFunctions::GetPlayers(names::Player)) players.emplace_back(hero);
    for (Object* monster : UtilFunctions::GetPlayers(names::Monster)) monsters.emplace_back(monster);
}

Vector3 CameraSmoothTarget::GetCenterPos(const Objects& objects) {
    Vector3 sum;
    int count = 0;
    for (auto& object : objects)
        if (object) sum += object->transform().position(), count++;
    return count ? sum / static_cast<float>(count) : sum;
}

template <class F>
static Vector3 boundOf(const CameraSmoothTarget::Objects& objects, float start, F choose) {
    Vector3 bound{start, start, start};
    for (auto& object : objects) {
        if (!object) continue;
        const Vector3 place = object->transform().position();
        bound = {choose(bound.x, place.x), choose(bound.y, place.y), choose(bound.z, place.z)};
    }
    return bound;
}
Vector3 CameraSmoothTarget::GetMinPos(const Objects& objects) {
    return boundOf(objects, std::numeric_limits<float>::max(), [](float a, float b) { return std::min(a, b); });
}
Vector3 CameraSmoothTarget::GetMaxPos(const Objects& objects) {
    return boundOf(objects, std::numeric_limits<float>::lowest(), [](float a, float b) { return std::max(a, b); });
}

void CameraSmoothTarget::onPhysicsStep() {
    const Object* target = players.size() > 2 ? players[2].get() : nullptr;
    const Vector3 place =
        target ? target->transform().position() : (GetCenterPos(players) + GetCenterPos(monsters)) / 2;
    const Quaternion goal = Quaternion::looking(place + Vector3{0, 2, 0} - transform().position());
    transform().setRotation(std::exchange(quickTargetLook, false) ? goal : slerp(transform().rotation(), goal, 0.3f));
}

REGISTER(CameraSmoothTarget, Component) {
    FIELDS(quickTargetLook);
    OPERATIONS(QuickTargetLook);
}

} // namespace game
