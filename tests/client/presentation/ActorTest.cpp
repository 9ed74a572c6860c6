/*
 * Checks how actors animate the figures at their places: gestures, speech, glances and moods. An
 * Actor sits on the place, and its figure is a child object that may come later or be replaced.
 * Actors also heed one another: they take turns to speak, avoid gestures in use and look at the
 * speaker. The tests therefore run many frames and look at the whole company, not at a single
 * actor.
 */
#include "client/presentation/Actor.h"

#include <set>

#include "engine/core/Time.h"
#include "tests/client/presentation/Knights.h"

namespace game {
namespace {

struct Company : Knights {
    static Object& figure(Object& place) { return dress(place.addChild("Figure")); }
    static Actor& place(const char* name, float x, const char* manner) {
        Object& place = World::make(name);
        place.transform().setPosition({x, 0, 0});
        // Every place is turned by 180 degrees, which turnOf() subtracts again.
        place.transform().setRotation(Quaternion::euler(0, 180, 0));
        Actor& actor = place.add<Actor>();
        actor.manner = manner;
        return actor;
    }
    static std::string stateOf(const Actor& actor) { return Knights::stateOf(*actor.Figure()); }
    // Returns by how many degrees the head is turned to the side.
    static float turnOf(const Actor& actor) {
        Object& figure = *actor.Figure();
        // remainder() brings the angle into -180 to 180, so left and right differ in sign: a yaw
        // of -150 gives -330 and then 30.
        return std::remainder(figure.find("Bip001 Head")->transform().rotation().yaw() - 180, 360.0f);
    }
};

TEST_F(Company, TakesTurnsAndNeverRepeatsANeighbour) {
    std::vector<Actor*> all;
    for (int i = 0; i < 4; i++) {
        Actor& actor = place("Place", static_cast<float>(i), i == 0 ? "Sit" : "Stand");
        // As many gestures as actors, so all four can be busy without sharing one.
        actor.gestures = {"Talk", "Present", "Think", "Sneeze"};
        actor.pause = 1;
        figure(actor.object());
        all.push_back(&actor);
    }
    std::set<Name> seen;
    for (int frame = 0; frame < 60 * 60; frame++) {
        World::run(1);
        std::set<Name> now;
        int speakers = 0;
        for (const Actor* actor : all) {
            speakers += actor->IsSpeaking();
            // insert() fails if another actor has the same gesture in this frame. Idle actors have
            // an empty name and are skipped.
            if (!actor->Doing().empty()) EXPECT_TRUE(now.insert(actor->Doing()).second) << actor->Doing().text();
        }
        EXPECT_LE(speakers, 1);
        // merge() empties the set of this frame into the total, so it must come after the checks.
        seen.merge(now);
    }
    EXPECT_EQ(seen.size(), 4u);
}

TEST_F(Company, LooksAtTheSpeakerAndThenElsewhere) {
    Actor &left = place("Left", -1, "Stand"), &right = place("Right", 1, "Stand");
    figure(left.object());
    figure(right.object());
    World::run(2);
    left.Speak(2);
    World::run(60);
    const float towards = turnOf(right);
    EXPECT_GT(std::abs(towards), 20);
    // The right actor starts before the left one stops, so there is always somebody to look at.
    right.Speak(2);
    left.FallSilent();
    World::run(60);
    EXPECT_LT(turnOf(left) * towards, 0); // the other actor speaks now, so the head turns to the other side
}

// In a battle, other code animates the units. Their faces still show moods.
TEST_F(Company, LeavesTheAnimationToOthersWithoutAManner) {
    Actor& fighter = place("Fighter", 0, "");
    Object& body = figure(fighter.object());
    body.component<Animator>()->set("Groggy", true);
    fighter.Feel(FACE_MOOD::Startled, 0.5f);
    // The mood lasts half a second. The checks after 20 and 40 frames lie on either side of its
    // end.
    World::run(20);
    EXPECT_EQ(fighter.Mood(), FACE_MOOD::Startled);
    World::run(20);
    EXPECT_EQ(fighter.Mood(), FACE_MOOD::Plain);
    EXPECT_EQ(stateOf(fighter), "Groggy01");
    // The weapon keeps its size here, whereas a seated actor shrinks it to zero.
    EXPECT_NE(body.find("Weapon")->transform().localScale(), Vector3());
}

// The guide explains a paused battle, so she must move and talk in real time.
TEST_F(Company, GoesOnInAPauseInRealTime) {
    Actor &guide = place("Guide", 0, "Stand"), &fighter = place("Fighter", 9, "Stand");
    for (Actor* each : {&guide, &fighter}) {
        each->gestures = {"Talk", "Present"};
        each->pause = 1;
        figure(each->object());
    }
    guide.inRealTime = true;
    // Both figures take up their poses before time stops.
    World::run(2);
    const float stopped = fighter.Figure()->component<Animator>()->time();
    setTimeScale(0);
    std::set<std::string> states;
    bool speaks = false, isSilent = false;
    for (int frame = 0; frame < 60 * 60; frame++) {
        World::run(1);
        states.insert(stateOf(guide));
        (guide.IsSpeaking() ? speaks : isSilent) = true;
    }
    EXPECT_EQ(states, (std::set<std::string>{"Present", "Stand", "Talk"}));
    EXPECT_TRUE(speaks && isSilent);
    EXPECT_EQ(stateOf(fighter), "Stand");
    // The fighter's animation has not moved at all, so only inRealTime keeps the guide going.
    EXPECT_EQ(fighter.Figure()->component<Animator>()->time(), stopped);
}

TEST_F(Company, ActsAsSoonAsAFigureComesToThePlace) {
    Actor& seat = place("Seat", 0, "Sit");
    // The place stays empty for ten frames, which the actor must bear.
    World::run(10);
    Object& first = figure(seat.object());
    World::run(2);
    EXPECT_EQ(stateOf(seat), "Sit");
    EXPECT_EQ(first.find("Weapon")->transform().localScale(), Vector3());
    // The actor must let go of the destroyed figure and take the next one.
    first.destroy();
    figure(seat.object());
    World::run(2);
    EXPECT_EQ(stateOf(seat), "Sit");
}

} // namespace
} // namespace game
