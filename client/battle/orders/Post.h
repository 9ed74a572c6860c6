#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Something that a hero has to guard, such as a lantern. Whoever is sent into the ring around it stays there.
class Post : public Component {
public:
    float Reach = 1.1f; // metres: radius of the ring

    Vector3 Foot() const; // the middle of the ring on the ground
    virtual Vector3 Top() const { return Foot(); } // the top of the guarded thing, for example the flame
    bool Reaches(Vector3 place) const { return distance(place, Foot()) <= Reach; }
};

const Post* postAt(Vector3 place); // the post whose ring contains the place; null: none
const Post* postMeantBy(Vector3 drop); // like postAt, but the place may also be a little outside of the ring

} // namespace game
