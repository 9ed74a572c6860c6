/*
 * Lifts an object once by the height of the soil, taken from the PlaceGround whose middle is
 * nearest and at the object's offset from that middle. The first callback that finds a ground sets
 * isSettled, so the height isn't added twice.
 */
#include "client/places/PlaceOnGround.h"

#include "client/places/PlaceGround.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"

namespace game {

void PlaceOnGround::onEnabled() { Settle(); }
void PlaceOnGround::onStarted() { Settle(); }

void PlaceOnGround::Settle() {
    if (isSettled) return;
    const Vector3 at = transform().position();
    const PlaceGround* nearest = nullptr; // several can exist: a panel of the lobby can show scenery, too
    Vector3 from;
    for (const PlaceGround& ground : componentsOf<PlaceGround>()) {
        const Vector3 way = at - ground.transform().position();
        if (!nearest || way.length() < from.length()) nearest = &ground, from = way;
    }
    if (!nearest) return;
    isSettled = true;
    transform().setPosition(at + Vector3{0, soilOf(nearest->soil).height(from.x, from.z), 0});
}

REGISTER(PlaceOnGround, Component) {}

} // namespace game
