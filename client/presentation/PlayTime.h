#pragma once

#include <optional>

#include "engine/core/Time.h"

namespace game {

// The time of an animation that waits, runs for some seconds, and then ends or begins again.
class PlayTime {
public:
    void Start() {
        startTime = engine::gameTime();
        bPlaying = true;
    }
    bool IsPlaying() const { return bPlaying; }

    // Returns the share of the duration that has passed, or nothing during the delay and after the end.
    std::optional<float> Advance(float startDelay, float durationTime, bool isLoop) {
        const auto passed = static_cast<float>(engine::gameTime() - startTime) - startDelay;
        if (!bPlaying || passed <= 0) return {};
        const float share = passed / durationTime;
        if (share < 1) return share;
        if (isLoop) startTime = engine::gameTime();
        else bPlaying = false;
        return 1.0f;
    }

private:
    double startTime = 0;
    bool bPlaying = false;
};

} // namespace game
