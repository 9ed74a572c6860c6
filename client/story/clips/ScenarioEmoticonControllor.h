#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// A sign or a speech bubble beside a character's head. After half of its time it fades out, and is then destroyed. It
// disappears earlier if the character leaves or gets another sign.
class ScenarioEmoticonControllor : public Component {
public:
    float Time = 1; // seconds

    void Belong(Object& speaker);
    void Say(const std::string& key); // fills a speech bubble and fits its width to the text
    void onStarted() override;

private:
    Ref<Object> speaker;
    bool belongs = false;

    void SetAlpha(float alpha);
    Task<> Live();
};

} // namespace game
