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

// How a character of a scene behaves without a word in the tables. He stands at ease and without his weapons, and looks at
// the speaker. While his own line is typed he talks, with a face and a gesture for its mood. On longer ways he runs.
// A row can tell him to do something else.
class ScenarioActor : public Component {
public:
    static ScenarioActor* Of(const Ref<Object>& character); // null if there is none
    // Who says a line. A line may name a listener, over whose head a sign appears, and the portrait of another.
    static ScenarioActor* Find(const Ref<Object>& character, const std::string& hero);

    std::string hero; // the template he was made from

    void Rehearse(FACE_MOOD mood); // while the scene loads
    void Rehearse(const std::string& gesture);
    void BeginLine(FACE_MOOD mood); // all others listen
    void EndTyping(); // the line stays, but he has said it

    // A state of his controller. A gesture ends after these seconds; without them it lasts until the line after the next
    // one. "Stand", "Sit" and "Idle", which is ready to fight, are his manner from then on.
    void Play(const std::string& state, float seconds);

    FACE_MOOD Mood() const { return actor->Mood(); }
    bool IsOnHisWay() const;
    struct Span {
        float left, right; // x in the world
    };
    std::optional<Span> Head() const; // with hat, hair and ears; things have none

    void onCreated() override;
    void onFrame() override;
    void onLateFrame() override;
    void onRootMotion(Vector3 /*moved*/) override {} // only the rows of a scene move him

private:
    void Hear();
    void LightFace();

    Ref<Actor> actor;
    Actor::Twist hips;
    Ref<Object> shade; // below him; null: he has none
    int lines = 0; // that he has heard, his own included
    int lastLineOfGesture = 0, lastLineOfMood = 0;
    float fillLight = 1; // on his materials

    Vector3 place; // in the last frame
    float speed = 0; // to the right, in metres per second; the flat camera shows no other way
};

} // namespace game
