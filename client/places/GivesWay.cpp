#include "client/places/GivesWay.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void GivesWay::openTo(Vector3 eye, Vector3 point, bool isOpen) {
    const auto flat = [](Vector3 way) { return Vector3{way.x, 0, way.z}; };
    const Vector3 sight = flat(point - eye), way = flat(transform().position() - eye);
    // Particles up to 0.8 metres behind the point are hidden, too. The shader "opening", which hides the scenery, has
    // the same limit.
    const bool gives = isOpen && sight.length() - dot(way, sight.normalized()) > -0.8f;
    if (std::exchange(isGone, gives) == gives) return;
    for (ParticleSystem* particles : object().allBelow<ParticleSystem>(Hidden::Include)) particles->setEnabled(!gives);
}

REGISTER(GivesWay, Component) {}

} // namespace game
