#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class TalkBallonScript;

// Shows speech bubbles over units. This component is on the object of the battle's camera.
class UIBattleScript : public Component {
public:
    Ref<Object> talkBallonPrefab;
    Ref<Object> talkBallon; // the latest bubble

    TalkBallonScript* CreateTalkBallon(Object& target, const std::string& text, float height, float durationTime,
                                       float speed);

    void OnTalk(Object& obj, const std::string& talk) {}
    void OnShout(Object& obj, const std::string& talk) {}
};

} // namespace game
