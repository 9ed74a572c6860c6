#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// A place that somebody has to keep, such as a lantern: whoever is sent into its ring stays there.
class Post : public Component {
public:
    float Reach = 1.1f; // metres, from its foot

    Vector3 Foot() const; // the middle of the ring on the ground
    virtual Vector3 Top() const { return Foot(); } // of what stands there
    bool Reaches(Vector3 place) const { return distance(place, Foot()) <= Reach; }
};

const Post* postAt(Vector3 place); // in whose ring that is
const Post* postMeantBy(Vector3 drop); // also right beside its ring

} // namespace game
