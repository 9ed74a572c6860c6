#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// An emoticon or a speech bubble beside a character's head. It begins to fade out after half of `Time`, and is
// destroyed at the end. It disappears earlier if the character leaves or gets another emoticon.
class ScenarioEmoticonControllor : public Component {
public:
    float Time = 1; // seconds

    void SetSpeaker(Object& speaker);
    void Say(const std::string& key); // fills a speech bubble and fits its width to the text
    void onStarted() override;

private:
    Ref<Object> speaker;
    bool hasSpeaker = false;

    void SetAlpha(float alpha);
    Task<> Live();
};

} // namespace game
