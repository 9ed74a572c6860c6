#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Poser.h"

namespace engine {

// Plays clips one after the other, in game time. For doors, cursors, cameras, pictures that pop up.
class ClipPlayer : public Component {
public:
    std::vector<Ref<Clip>> clips;   // the first one is its ordinary one
    bool playsAutomatically = true; // that one, each time it is shown

    // One clip as it plays. All of it may be changed meanwhile. Who holds on to it learns here when it has ended.
    struct Run {
        Ref<Clip> clip;
        float time = 0;  // seconds
        float speed = 1; // 0 holds it
        bool loops = false;
        bool finished = false; // at its end, or stopped

    private:
        friend class ClipPlayer;
        float left = 0; // where its last frame ended; another time was written by somebody
        size_t nextEvent = 0;
    };
    using Handle = std::shared_ptr<Run>;

    Handle play(Name clip = {}); // at once, from its start; without a name the ordinary one; none: it has no such clip
    Handle queue(Name clip = {}); // when what plays now has ended
    void stop(); // everything stays as it is

    bool isPlaying() const { return !runs_.empty(); }
    bool isPlaying(Name clip) const;
    Handle run(Name clip = {}) const; // of a clip that plays or is queued; without a name the one that plays
    const std::vector<Handle>& runs() const { return runs_; } // the first one plays, the others are queued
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
