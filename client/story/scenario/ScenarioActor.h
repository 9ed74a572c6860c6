#pragma once

#include <optional>
#include <string>

#include "client/Game.h"
#include "client/presentation/Actor.h"

namespace game {

// The name of a portrait may end with a mood: "H001100_Knight_Red_Worried".
struct ScenarioPortrait {
    std::string hero;
    FACE_MOOD mood = FACE_MOOD::Plain;

    explicit ScenarioPortrait(const std::string& name);
    std::string inMood(FACE_MOOD mood) const { return hero + "_" + enumText(mood); }
};

// Animates a character in a scene of the story. The character looks at the speaker, talks while his own line is typed,
// runs while he is moved, and otherwise stands at ease without weapons.
class ScenarioActor : public Component {
public:
    static ScenarioActor* Of(const Ref<Object>& character); // null if the character has no ScenarioActor
    // Returns the actor who plays `hero`, preferably `character`. Null if one of them is not in the scene.
    static ScenarioActor* Find(const Ref<Object>& character, const std::string& hero);

    std::string hero; // name of the character's template, for example "H054200_Thief"

    void Rehearse(FACE_MOOD mood); // prepares the faces of a mood while the scene loads
    void Rehearse(const std::string& gesture);
    void BeginLine(FACE_MOOD mood); // he begins to talk, and the others look at him
    void EndTyping(); // the whole line is shown: he falls silent

    // Plays a state of his animation controller. "Stand", "Sit" and "Idle" (ready to fight) last until the next of
    // these three. A gesture ends after the given seconds; with 0, it lasts until the next line is over.
    void Play(const std::string& state, float seconds);

    FACE_MOOD Mood() const { return actor->Mood(); }
    bool IsOnHisWay() const;
    struct Span {
        float left, right; // x in the world
    };
    std::optional<Span> Head() const; // with hat, hair and ears; nullopt if he has no head

    void onCreated() override;
    void onFrame() override;
    void onLateFrame() override;
    void onRootMotion(Vector3 /*moved*/) override {} // his animations do not move him, only the scene's rows do

private:
    void Hear();
    void LightFace();

    Ref<Actor> actor;
    Actor::Twist hips;
    Ref<Object> shadow;
    int lines = 0; // number of lines that were spoken since he came, including his own
    int lastLineOfGesture = 0, lastLineOfMood = 0;
    float fillLight = 1; // brightness of the camera's light on this character, see LightFace()

    Vector3 lastPosition;
    float speed = 0; // metres per second to the right; the player hardly sees other directions
};

} // namespace game
