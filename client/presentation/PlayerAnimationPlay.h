#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Animator;
} // namespace engine

namespace game {

// Lets the animation events of its object control the animations of the objects in targetList.
class PlayerAnimationPlay final : public Component {
public:
    std::vector<Ref<Object>> targetList;

    void SetAnimatorSpeed(const std::string& text);      // "index,speed", for example "0,1.5"
    void SetAnimatorParamsBool(const std::string& text); // "index,parameter,value", for example "0,Move,true"
    void SetState(const std::string& text);              // "index,state", for example "0,Idle"
    void OnSendEvent(const std::string& text);           // "index,message", for example "0,Play"

private:
    Object* Target(const std::string& index) const;
    Animator* GetAnimator(const std::string& index) const;
};

} // namespace game
