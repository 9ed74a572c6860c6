#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/presentation/FacePainting.h"
#include "engine/core/Object.h"

namespace engine {
class Animator;
}

namespace game {

class Face;

// What a figure does of its own accord. It blinks, looks at others and at the speaker, and makes a gesture now and then.
// The component is on the figure's object or above it, so a place says who does what before a figure has come there:
//
//     [Place1]  at=0.9,0,0.4 turn=0,200,0 : Actor manner=Sit gestures=[Talk Laugh]
//
// Actors within earshot take turns in speaking, and no two make the same gesture at once. Code can add a
// figure's part in what happens: Do, Feel, LookAt, Speak.
class Actor : public Component {
public:
    // The state of the figure's controller while it does nothing else. Without one, other code animates the figure, as in
    // a battle: then Actor moves only face and head.
    std::string manner;
    // Other states. "Talk" becomes "SitTalk" if the controller has that for the manner.
    std::vector<std::string> gestures;
    std::vector<std::string> opening; // what it does first, one after another
    float pause = 5; // seconds between them, on the average
    FACE_MOOD mood = FACE_MOOD::Plain; // while nothing else happens
    Ref<Object> watches; // what it often looks at, such as a fire; may be null
    bool armed = false; // keeps its weapons in hand also when it doesn't fight
    bool inRealTime = false; // it and its figure go on while the game is paused

    // Without seconds, each of these lasts until the next call.
    void Do(Name gesture, float seconds = 0); // with the mood that belongs to it
    void Feel(FACE_MOOD mood, float seconds = 0);
    void LookAt(const Ref<Object>& what, float seconds = 0); // null: nothing special
    void LookAtPoint(Vector3 point, float seconds = 0);
    void LookAtPlayer(float seconds = 0);
    void Speak(float seconds = 0); // moves the mouth; those within earshot look at the speaker
    void FallSilent();
    // The player has touched the figure: it cheers, and the others look. Returns the seconds that this takes.
    float Greet();
    void Rest(); // ends the gesture
    void Calm(); // ends the feeling
    void Run(float speed); // on the spot, as fast as other code moves the figure; 0: no longer

    void Prepare(FACE_MOOD coming); // paints the faces of a mood, so that it can be shown at once
    static bool IsGesture(Name state); // of people who don't fight
    static FACE_MOOD MoodOf(Name gesture);
    static Name GestureFor(FACE_MOOD mood); // of a speaker

    Name Doing() const { return gesture; } // empty: nothing special
    FACE_MOOD Mood() const;
    bool IsSpeaking() const { return isSpeaking; }
    bool IsRunning() const;
    Object* Figure() const; // null while there is none

    void onEnabled() override;
    void onFrame() override;
    void onLateFrame() override;
    void onDisabled() override;

    // Turns a bone in addition to its animation.
    struct Twist {
        Ref<Object> bone;
        float side = 0, down = 0; // degrees

        void apply(float seconds, float sideWanted, float downWanted = 0); // comes closer to them in each frame
        void undo();

    private:
        Quaternion own; // its rotation without the twist
        bool isApplied = false;
    };

private:
    struct Weapon {
        Ref<Object> bone;
        Vector3 scale;
    };
    struct Company {
        bool speaks = false;
        std::vector<Name> gestures;
        std::vector<Ref<Actor>> others;
    };

    double Now() const; // seconds on its clock
    void Find();
    Company Others() const;
    void Open();
    void ChooseGesture();
    void ChooseSight();
    void EndWhatIsOver();
    void Enter(Name state);
    Name StateOf(Name wanted) const; // for the manner
    void ShowWeapons(bool on);
    void ShowFace();
    void MoveFace(bool on);
    Vector3 PlaceOfHead() const;

    Ref<Animator> animator;
    Ref<Face> face;
    Twist head;
    std::vector<Weapon> weapons;
    float tempo = 1; // of the animations: no two figures breathe in time

    Name gesture, entered; // the last one is the state that the controller was told
    std::optional<FACE_MOOD> feeling;
    FACE_MOOD shownMood = FACE_MOOD::Plain;
    Ref<Object> seen;
    std::optional<Vector3> seenPoint;
    float runs = 0; // metres per second
    size_t opened = 0; // gestures of the opening
    bool isSpeaking = false;
    bool isFaceMoving = false; // the mouth is open, or the eyes are closed

    // On its clock. 0: no end.
    double gestureEnds = 0, feelingEnds = 0, sightEnds = 0, speechEnds = 0;
    double nextGesture = 0, nextSight = 0, nextFace = 0;
};

} // namespace game
