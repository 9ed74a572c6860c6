#pragma once

#include <string_view>

#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Sprite;
}

namespace game {

// A box around what the player shall touch, and a hand that points at it. There is a hand for each of eight sides, and
// one of them is shown. Each has a speech bubble "FingerSpeech" with a label "Speech".
class TutorialFingerContainerScript : public Component {
public:
    Ref<Object> FingerSpeechUp, FingerSpeechUpLeft, FingerSpeechUpRight, FingerSpeechMiddleLeft,
        FingerSpeechMiddleRight, FingerSpeechBottom, FingerSpeechBottomLeft, FingerSpeechBottomRight;
    Ref<Sprite> roundedBox;

    // Shows the hand of this side, for example UP_LEFT, and hides the others. Returns null if there is no such side.
    Object* Show(std::string_view place);
    std::string_view Shown() const; // the side of the shown hand; empty: none
    const Object* ShownHand() const;
    void OnElsewhere(); // called when the player touches the screen beside the box
};

} // namespace game
