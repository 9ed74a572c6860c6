#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Poser.h"

namespace engine {

// Plays clips one after the other in game time, for doors, cursors, cameras and pop-ups.
class ClipPlayer : public Component {
public:
    std::vector<Ref<Clip>> clips; // the first one is the default
    bool playsAutomatically = true; // plays the default clip each time the object is shown

    // A clip that is playing or queued. Its values can be changed at any time.
    struct Run {
        Ref<Clip> clip;
        float time = 0;  // seconds
        float speed = 1; // 0 pauses
        bool loops = false;
        bool finished = false; // has reached its end, or was stopped

    private:
        friend class ClipPlayer;
        float lastTime = 0; // value of time at the end of the last frame, to notice that other code has changed it
        size_t nextEvent = 0;
    };
    using Handle = std::shared_ptr<Run>;

    // Stops all clips and plays the given clip from its start; without a name, the default clip. If there is no such
    // clip, returns null and stops nothing.
    Handle play(Name clip = {});
    Handle queue(Name clip = {}); // plays the clip after all clips that are playing or queued
    void stop(); // the object keeps its current pose

    bool isPlaying() const { return !runs_.empty(); }
    bool isPlaying(Name clip) const;
    Handle run(Name clip = {}) const; // the first run of this clip; without a name, the current run; null: none
    const std::vector<Handle>& runs() const { return runs_; } // the first one is playing, the others are queued
    Clip* clip(Name name = {}) const;

    void onEnabled() override;
    void onAnimate() override;

private:
    Handle begin(Name clip) const;
    void advance(Run& run, double& left);

    std::vector<Handle> runs_;
    Poser poser;
};

} // namespace engine
