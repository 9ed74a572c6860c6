#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/motion/Clip.h"

namespace engine {

// Applies clips to the parts of a figure: an object and its children. Mixes several clips by weight and can fade from
// one pose to another. Parts are found when a clip is first used; their transforms at that time are their rest pose.
// What other code changes in a pose has no effect on the next one.
class Poser {
public:
    void add(Object& root, const Clip& clip, float seconds, float weight = 1);
    // Sets the pose that results from the added clips; `share` is how far the parts go there from their last pose.
    // Parts that these clips don't move return to their rest pose or, without restOthers, stay where they are.
    void apply(float share = 1, bool restOthers = true);
    void forget();
    void fetchParts() const; // into the processor's cache, see fetch()

    // For a figure that is animated in physics steps, see StepSmoother. In frames it is drawn between the poses of its
    // last two steps, including what other code has changed in these.
    void keepStep(); // call it after each step
    void showBetween(float share);
    void returnToStep(); // call it before the next step
    void forgetSteps(); // call it when the figure appears again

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
        float placed, turned, scaled, faded; // summed weights of the clips that do this to the part
        float alpha;
        Moment before, after; // poses before and after the last step
        bool isKept; // before and after are known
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
