#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/motion/Clip.h"

namespace engine {

// Lays clips on the parts of an object: mixes several by weight, and fades in from the pose that was there before.
// Parts are found when a clip is first used; how they are then is their rest.
class Poser {
public:
    void hold(); // fades begin at what the parts look like now
    void add(Object& root, const Clip& clip, float seconds, float weight = 1);
    // What no added clip moves goes back to its rest, or stays as it is.
    void apply(float share = 1, bool restOthers = true);
    void forget();

private:
    struct Pose {
        Vector3 place, scale;
        Quaternion rotation;
    };
    struct Part {
        Ref<Object> object;
        Pose rest, held, sum;
        float placed, turned, scaled, faded; // weights
        float alpha;
        uint8_t moves; // a bit for each Clip::What that some clip changes; the others are never touched
        bool has(Clip::What what) const { return moves >> static_cast<int>(what) & 1; }
    };
    struct Known {
        Ref<Clip> clip;
        std::vector<int> parts; // of its tracks; -1: there is none
    };
    const Known& know(Object& root, const Clip& clip);
    int partOf(Object& root, const std::string& path);
    static void clear(Part& part);

    std::vector<Part> parts;
    std::vector<Known> known;
};

} // namespace engine
