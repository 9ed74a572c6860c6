#pragma once

#include <string_view>

#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Sprite;
}

namespace game {

// A box around what the player shall touch, and a hand beside it. Of the eight places for the hand one is shown; each has a
// bubble "FingerSpeech" with a label "Speech".
class TutorialFingerContainerScript : public Component {
public:
    Ref<Object> FingerSpeechUp, FingerSpeechUpLeft, FingerSpeechUpRight, FingerSpeechMiddleLeft,
        FingerSpeechMiddleRight, FingerSpeechBottom, FingerSpeechBottomLeft, FingerSpeechBottomRight;
    Ref<Sprite> roundedBox;

    Object* Show(std::string_view place); // UP, UP_LEFT and so on; hides the others. Null for any other word
    std::string_view Shown() const; // empty: none
    const Object* ShownHand() const;
    void OnElsewhere(); // a touch beside the box
};

} // namespace game
