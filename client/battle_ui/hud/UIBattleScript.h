#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class TalkBallonScript;

// Lets units speak. It is on the battle's camera.
class UIBattleScript : public Component {
public:
    Ref<Object> talkBallonPrefab;
    Ref<Object> talkBallon; // the last one

    // Null if the target is no living unit.
    TalkBallonScript* CreateTalkBallon(Object& target, const std::string& text, float height, float durationTime,
                                       float speed);

    // Greetings at the opening. They are heard, not shown.
    void OnTalk(Object& obj, const std::string& talk) {}
    void OnShout(Object& obj, const std::string& talk) {}
};

} // namespace game
