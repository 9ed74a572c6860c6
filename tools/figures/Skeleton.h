#pragma once

#include <string_view>
#include <vector>

#include "engine/motion/Clip.h"
#include "tools/figures/Sculptor.h"

// The bones of a figure in one pose.
class Skeleton {
public:
    struct Pose { // position and turn of each bone relative to its parent
        std::vector<engine::Vector3> places;
        std::vector<engine::Quaternion> turns;
    };

    explicit Skeleton(const Sculptor& figure);

    size_t index(std::string_view bone) const; // returns the number of bones if there is no such bone
    Pose poseOf(const engine::Clip& clip, float time) const;
    static Pose between(const Pose& from, const Pose& to, float share); // a mix, as when one clip fades into another
    void take(const Pose& pose);
    void turnBy(size_t bone, engine::Quaternion turn); // turns the bone about its beginning, with all its children

    engine::Vector3 placeOf(size_t bone) const { return places[bone]; }
    engine::Quaternion turnOf(size_t bone) const { return turns[bone]; } // relative to the bind pose
    engine::Quaternion turnInParent(size_t bone) const;
    // moved() returns where this bone moves a point of the bind pose. atRest() does the opposite.
    engine::Vector3 moved(size_t bone, engine::Vector3 atRest) const;
    engine::Vector3 atRest(size_t bone, engine::Vector3 moved) const;

    const std::vector<Bone>& bones;

private:
    std::vector<engine::Quaternion> turns;
    std::vector<engine::Vector3> places;
};
