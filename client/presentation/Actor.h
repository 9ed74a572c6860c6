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

// Makes a character look alive: it blinks, looks at others and at the speaker, and makes a gesture now and then. The
// component is on the character's object or on an ancestor, for example on the place where a scene will put the
// character:
//
//     [Place1]  at=0.9,0,0.4 turn=0,200,0 : Actor manner=Sit gestures=[Talk Laugh]
//
// Actors within earshot take turns in speaking, and no two make the same gesture at once. Other code directs a
// character with Do, Feel, LookAt and Speak.
class Actor : public Component {
public:
    // The state of the character's Animator while nothing else happens, such as "Sit". If it is empty, other code
    // animates the character, as in a battle, and Actor moves only the face and the head.
    std::string manner;
    // States that the character enters now and then. With the manner "Sit", "Talk" becomes "SitTalk" if the Animator
    // has such a state.
    std::vector<std::string> gestures;
    std::vector<std::string> opening; // gestures that the character makes first, one after another
    float pause = 5; // average seconds between two gestures
    FACE_MOOD mood = FACE_MOOD::Plain; // shown while no gesture or feeling brings another mood
    Ref<Object> watches; // what the character often looks at, such as a fire; can be null
    bool armed = false; // the character's weapons are visible also while it doesn't fight
    bool inRealTime = false; // the character goes on moving while the game is paused

    // Do, Feel, LookAt and Speak last for the given seconds; with 0 seconds, until the next call of the same function.
    void Do(Name gesture, float seconds = 0); // also shows the mood that belongs to the gesture
    void Feel(FACE_MOOD mood, float seconds = 0);
    void LookAt(const Ref<Object>& what, float seconds = 0); // null: the character looks straight ahead
    void LookAtPoint(Vector3 point, float seconds = 0);
    void LookAtPlayer(float seconds = 0);
    void Speak(float seconds = 0); // moves the mouth; others within earshot look at the speaker
    void FallSilent();
    // Called when the player has touched the character: it cheers, and others within earshot look at it. Returns how
    // many seconds this takes.
    float Greet();
    void Rest(); // ends the gesture
    void Calm(); // ends the feeling
    // Lets the character run on the spot, while other code moves it at this speed in metres per second. 0: it stops
    // running.
    void Run(float speed);

    void Prepare(FACE_MOOD coming); // paints the faces of this mood in advance, so that it can be shown without delay
    static bool IsGesture(Name state); // whether the Animator's state is a peaceful gesture, such as "Talk"
    static FACE_MOOD MoodOf(Name gesture);
    static Name GestureFor(FACE_MOOD mood); // the gesture of somebody who speaks in this mood

    Name Doing() const { return gesture; } // empty: no gesture
    FACE_MOOD Mood() const;
    bool IsSpeaking() const { return isSpeaking; }
    bool IsRunning() const;
    Object* Figure() const; // null until the character's Animator has been found

    void onEnabled() override;
    void onFrame() override;
    void onLateFrame() override;
    void onDisabled() override;

    // Turns a bone in addition to its animation.
    struct Twist {
        Ref<Object> bone;
        float side = 0, down = 0; // degrees

        void apply(float seconds, float sideWanted, float downWanted = 0); // turns the bone closer to these angles
        void undo();

    private:
        Quaternion own; // the bone's rotation without the twist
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

    double Now() const; // game time, or real time if inRealTime is set
    void Find();
    Company Others() const;
    void Open();
    void ChooseGesture();
    void ChooseSight();
    void EndWhatIsOver();
    void Enter(Name state);
    Name StateOf(Name wanted) const; // "Talk" becomes "SitTalk" for a sitting character, if the Animator has that state
    void ShowWeapons(bool on);
    void ShowFace();
    void MoveFace(bool on);
    Vector3 PlaceOfHead() const;

    Ref<Animator> animator;
    Ref<Face> face;
    Twist head;
    std::vector<Weapon> weapons;
    float tempo = 1; // speed of the animations; random, so that characters don't breathe in unison

    Name gesture, entered; // entered: the state that the Animator was last told to enter
    std::optional<FACE_MOOD> feeling;
    FACE_MOOD shownMood = FACE_MOOD::Plain;
    Ref<Object> seen;
    std::optional<Vector3> seenPoint;
    float runSpeed = 0; // metres per second
    size_t opened = 0; // number of gestures in `opening` that have begun
    bool isSpeaking = false;
    bool isFaceMoving = false; // the mouth is open, or the eyes are closed

    // Times as returned by Now(). An end of 0 means: no end.
    double gestureEnds = 0, feelingEnds = 0, sightEnds = 0, speechEnds = 0;
    double nextGesture = 0, nextSight = 0, nextFace = 0;
};

} // namespace game
