#include "client/story/tutorial/TutorialFingerContainerScript.h"

#include <utility>

#include "client/story/tutorial/TutorialScript.h"
#include "engine/core/World.h"
#include "engine/widgets/Set.h"

namespace game {

using Hands = TutorialFingerContainerScript;
static constexpr std::pair<std::string_view, Ref<Object> Hands::*> places[] = {
    {"UP", &Hands::FingerSpeechUp},
    {"UP_LEFT", &Hands::FingerSpeechUpLeft},
    {"UP_RIGHT", &Hands::FingerSpeechUpRight},
    {"MID_LEFT", &Hands::FingerSpeechMiddleLeft},
    {"MID_RIGHT", &Hands::FingerSpeechMiddleRight},
    {"BOT", &Hands::FingerSpeechBottom},
    {"BOT_LEFT", &Hands::FingerSpeechBottomLeft},
    {"BOT_RIGHT", &Hands::FingerSpeechBottomRight}};

Object* TutorialFingerContainerScript::Show(std::string_view place) {
    Object* chosen = nullptr;
    for (auto& [name, hand] : places) {
        setShown(this->*hand, name == place);
        if (name == place) chosen = (this->*hand).get();
    }
    return chosen;
}

std::string_view TutorialFingerContainerScript::Shown() const {
    for (auto& [name, hand] : places)
        if (this->*hand && (this->*hand)->isShown()) return name;
    return {};
}

const Object* TutorialFingerContainerScript::ShownHand() const {
    for (auto& [name, hand] : places)
        if (this->*hand && (this->*hand)->isActive()) return (this->*hand).get();
    return nullptr;
}

void TutorialFingerContainerScript::OnElsewhere() {
    if (auto* lesson = findAny<TutorialScript>()) lesson->OnElsewhere();
}

REGISTER(TutorialFingerContainerScript, Component) {
    FIELDS(FingerSpeechUp, FingerSpeechUpLeft, FingerSpeechUpRight, FingerSpeechMiddleLeft, FingerSpeechMiddleRight,
           FingerSpeechBottom, FingerSpeechBottomLeft, FingerSpeechBottomRight, roundedBox);
    OPERATIONS(OnElsewhere);
}

} // namespace game
