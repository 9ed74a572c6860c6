#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// A sign beside the head of a speaker. It stays for half of its time, then it fades out and is gone. It goes
// earlier if he leaves, or when his next one comes.
class ScenarioEmoticonControllor : public Component {
public:
    float Time = 1; // seconds

    void Belong(Object& speaker);
    void Say(const std::string& key); // for a bubble: its words, which give it its width
    void onStarted() override;

private:
    Ref<Object> speaker;
    bool belongs = false;

    void SetAlpha(float alpha);
    Task<> Live();
};

} // namespace game
