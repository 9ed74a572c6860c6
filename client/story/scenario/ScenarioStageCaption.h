#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

// A sentence that fades in over a scene, stays for a while and fades out, while the scene goes on.
class ScenarioStageCaption : public Component {
public:
    Ref<Label> label;
    float FadeTime = 0.5f;
    float TimeLength = 1; // seconds between the fades

    void Play(const std::string& key); // begins anew if it is already shown
    void Complete() { isWhole = true; } // ends the fade-in: the text is fully visible

private:
    Task<> Fade(std::string key);
    bool isWhole = false;
};

} // namespace game
