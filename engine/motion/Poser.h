#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/motion/Clip.h"

namespace engine {

// Applies clips to the parts of a figure: an object and its children. Mixes several clips by weight and can fade from
// one pose to another. Parts are found when a clip is first used; their transforms at that time are their rest pose.
// Changes that other code makes to a pose do not affect the next pose.
class Poser {
public:
    void add(Object& root, const Clip& clip, float seconds, float weight = 1);
    // Sets a pose between the last one (share 0) and the mix of the added clips (share 1). Parts that these clips don't
    // move return to their rest pose or, without restOthers, stay where they are.
    void apply(float share = 1, bool restOthers = true);
    void forget();
    void fetchParts() const; // loads the parts into the processor's cache, see fetch()

    // Used by StepSmoother: if a figure is animated in physics steps, each frame shows a pose between the poses of the
    // last two steps.
    void keepStep(); // saves the pose; call it after each step
    void showBetween(float share);
    void returnToStep(); // restores the saved pose; call it before the next step
    void forgetSteps(); // call it when the figure appears again, so that no old pose is mixed in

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
        float placed, turned, scaled, faded; // summed weights of the clips that set position, rotation, scale and alpha
        float alpha;
        Moment before, after; // poses before and after the last step
        bool isKept; // `before` and `after` are known
        uint8_t moves; // what the clips change in this part: one bit for each Clip::What
        bool has(Clip::What what) const { return moves >> static_cast<int>(what) & 1; }
    };
    struct Known {
        Ref<Clip> clip;
        std::vector<int> parts; // for each track, the index of its part in Poser::parts, or -1 if the figure lacks it
    };
    const Known& know(Object& root, const Clip& clip);
    int partOf(Object& root, const std::string& path);
    static void clear(Part& part);
    static void place(const Part& part, const Moment& moment);

    std::vector<Part> parts;
    std::vector<Known> known;
};

} // namespace engine
