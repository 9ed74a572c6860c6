#include "client/story/scenario/ScenarioActor.h"

#include "tests/client/presentation/Knights.h"

namespace game {
namespace {

struct Actors : Knights {
    static ScenarioActor& make(const char* name) {
        Object& figure = dress(World::make(name));
        ScenarioActor& actor = figure.add<ScenarioActor>();
        actor.hero = name;
        World::run(2);
        return actor;
    }
    static std::string stateOf(const ScenarioActor& actor) {
        World::run(2);
        return Knights::stateOf(actor.object());
    }
    static bool isArmed(const ScenarioActor& actor) {
        return actor.object().find("Weapon")->transform().localScale() != Vector3();
    }
};

TEST_F(Actors, TalkWhileTheyAreTypedAndStandAtEaseOtherwise) {
    ScenarioActor &bram = make("Bram"), &nell = make("Nell");
    EXPECT_EQ(stateOf(bram), "Stand");
    EXPECT_FALSE(isArmed(bram));
    bram.BeginLine(FACE_MOOD::Plain);
    EXPECT_EQ(stateOf(bram), "Talk");
    EXPECT_EQ(stateOf(nell), "Stand");
    bram.EndTyping();
    EXPECT_EQ(stateOf(bram), "Stand");

    bram.BeginLine(FACE_MOOD::Angry);
    bram.EndTyping();
    EXPECT_EQ(stateOf(bram), "Scold"); // until another character answers
    nell.BeginLine(FACE_MOOD::Plain);
    EXPECT_EQ(stateOf(bram), "Stand");
    EXPECT_EQ(bram.Mood(), FACE_MOOD::Angry); // his mood stays while he listens to the answer
    bram.BeginLine(FACE_MOOD::Plain);
    EXPECT_EQ(bram.Mood(), FACE_MOOD::Plain);
}

TEST_F(Actors, KeepTheGestureOfARowForOneLine) {
    ScenarioActor &bram = make("Bram"), &nell = make("Nell");
    bram.Play("Sneeze", 0);
    nell.BeginLine(FACE_MOOD::Plain);
    EXPECT_EQ(stateOf(bram), "Sneeze");
    EXPECT_EQ(bram.Mood(), FACE_MOOD::Sneezing);
    nell.BeginLine(FACE_MOOD::Plain);
    EXPECT_EQ(stateOf(bram), "Stand");

    bram.Play("Think", 0.5f);
    World::run(20);
    EXPECT_EQ(stateOf(bram), "Think");
    World::run(20);
    EXPECT_EQ(stateOf(bram), "Stand");
    EXPECT_EQ(bram.Mood(), FACE_MOOD::Plain);

    bram.Play("Sit", 0);
    bram.BeginLine(FACE_MOOD::Plain);
    EXPECT_EQ(stateOf(bram), "Sit"); // he stays seated while he talks
}

TEST_F(Actors, RunWhereTheyAreMoved) {
    ScenarioActor& bram = make("Bram");
    for (int frame = 0; frame < 30; frame++) {
        bram.transform().setPosition({static_cast<float>(frame) * 0.04f, 0, 0});
        World::run(1);
    }
    EXPECT_EQ(bram.object().component<Animator>()->state(), Name("Run"));
    World::run(30);
    EXPECT_EQ(stateOf(bram), "Stand");
}

TEST_F(Actors, DrawTheirWeaponsForABlow) {
    ScenarioActor& bram = make("Bram");
    bram.Play("Attack", 0.1f);
    World::run(20);
    EXPECT_EQ(stateOf(bram), "Attack");
    EXPECT_TRUE(isArmed(bram));
    World::run(60);
    EXPECT_EQ(stateOf(bram), "Stand");
    EXPECT_FALSE(isArmed(bram));
}

TEST_F(Actors, AreFoundByTheirPortraitIfALineNamesAListener) {
    ScenarioActor &bram = make("Bram"), &nell = make("Nell_Sheet");
    EXPECT_EQ(ScenarioActor::Find(bram.object(), "Bram"), &bram);
    EXPECT_EQ(ScenarioActor::Find(bram.object(), "Nell_Dress"), &nell);
    EXPECT_EQ(ScenarioActor::Find(bram.object(), "Wren"), nullptr);
    EXPECT_EQ(ScenarioActor::Find(nullptr, "Bram"), nullptr);
}

TEST(ScenarioPortrait, MayEndWithAMood) {
    const ScenarioPortrait worried("H001100_Knight_Red_Worried"), plain("H001100_Knight_Red"), single("Candle");
    EXPECT_EQ(worried.hero, "H001100_Knight_Red");
    EXPECT_EQ(worried.mood, FACE_MOOD::Worried);
    EXPECT_EQ(plain.hero, "H001100_Knight_Red");
    EXPECT_EQ(plain.mood, FACE_MOOD::Plain);
    EXPECT_EQ(single.hero, "Candle");
}

} // namespace
} // namespace game
