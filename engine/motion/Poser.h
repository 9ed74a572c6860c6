#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/motion/Clip.h"

namespace engine {

// Applies clips to the parts of an object. It mixes several clips by weight and can fade from one pose to another. Parts
// are found when a clip is first used; the transforms that they have then are their rest pose. What other code adds to
// a pose doesn't count for the next one.
class Poser {
public:
    void add(Object& root, const Clip& clip, float seconds, float weight = 1);
    // Goes this share of the way from the last pose to that of the clips. Parts that no added clip moves return to their
    // rest pose, or stay where they are.
    void apply(float share = 1, bool restOthers = true);
    void forget();
    void fetchParts() const; // see fetch()

    // For a figure that lives in steps, see StepSmoother. In frames it is seen between its last two steps, with all that
    // other code has added to its poses there.
    void keepStep(); // after each step
    void showBetween(float share);
    void returnToStep(); // before the next step
    void forgetSteps(); // when it appears again

private:
    struct Pose {
        Vector3 place, scale;
        Quaternion rotation;
    };
    struct Moment {
        Vector3 place;
        Quaternion rotation;
    };
    struct Part {
        Ref<Object> object;
        Pose rest, last, sum;
        float placed, turned, scaled, faded; // weights
        float alpha;
        Moment before, after; // the last step
        bool isKept; // they are known
        uint8_t moves; // one bit for each Clip::What that a known clip changes; nothing else is written
        bool has(Clip::What what) const { return moves >> static_cast<int>(what) & 1; }
    };
    struct Known {
        Ref<Clip> clip;
        std::vector<int> parts; // index into parts for each track, or -1
    };
    const Known& know(Object& root, const Clip& clip);
    int partOf(Object& root, const std::string& path);
    static void clear(Part& part);
    static void place(const Part& part, const Moment& moment);

    std::vector<Part> parts;
    std::vector<Known> known;
};

} // namespace engine
