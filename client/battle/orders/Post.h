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
    virtual Vector3 Top() const { return Foot(); } // the upper end of what is guarded there
    bool Reaches(Vector3 place) const { return distance(place, Foot()) <= Reach; }
};

const Post* postAt(Vector3 place); // the post whose ring contains the place; null: none
const Post* postMeantBy(Vector3 drop); // the post whose ring contains the place, or nearly; null: none

} // namespace game
