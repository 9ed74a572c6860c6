/*
 * Checks how colliders report contacts and how shapes and rays meet. In a physics step, two
 * colliders that touch are reported to the components on both sides if one of them is a trigger.
 * Feeler notes these calls in a string, "+" and a name for entering, "." for staying and "-" and a
 * name for leaving, and the tests compare it after a number of steps. The last two tests ask
 * touches() and castRay() directly and run no steps.
 */
#include <gtest/gtest.h>

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/motion/BoxCollider.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/motion/Collider.h"
#include "engine/motion/SphereCollider.h"

using namespace engine;

namespace {

class Feeler : public Component {
public:
    std::string felt;
    std::function<void(Collider&)> onEnter;
    void onContactEnter(Collider& other) override {
        felt += "+" + other.ownerObject().name();
        if (onEnter) onEnter(other);
    }
    void onContactStay(Collider&) override { felt += "."; }
    void onContactLeave(Collider& other) override { felt += "-" + other.ownerObject().name(); }
    // Advances the world by whole physics steps, so that each one adds at most one mark per
    // contact. It clears the text of this feeler alone; those of the others keep growing.
    std::string now(int steps = 1) {
        felt.clear();
        World::run(steps, stepLength());
        return felt;
    }
};

struct Contact : testing::Test {
    ~Contact() override { World::reset(); }
    static Object& unit(const char* name, Vector3 at) {
        Object& object = World::make(name);
        object.transform().setPosition(at);
        auto& capsule = object.add<CapsuleCollider>();
        // Puts the capsule's lower end at the object's position, so a unit reaches from y = 0 to y
        // = 2.
        capsule.centre = {0, 1, 0};
        object.add<Feeler>();
        return object;
    }
    static Feeler& feeler(Object& of) { return *of.component<Feeler>(); }
};

TEST_F(Contact, EntersStaysAndLeaves) {
    Object &a = unit("A", {}), &b = unit("B", {0.5f, 0, 0});
    EXPECT_EQ(feeler(a).now(2), ""); // neither of them is a trigger
    b.component<Collider>()->trigger = true;
    // One step enters and the other two stay.
    EXPECT_EQ(feeler(a).now(3), "+B..");
    EXPECT_EQ(feeler(b).felt, "+A..");
    b.transform().setPosition({3, 0, 0});
    // Leaving is reported once; the second step adds nothing.
    EXPECT_EQ(feeler(a).now(2), "-B");
}

TEST_F(Contact, WeaponReportsToItsOwnerEachTimeItIsEnabled) {
    Object &hero = unit("Hero", {}), &imp = unit("Imp", {0, 0, 1.5f});
    Object& hand = hero.addChild("Hand");
    hand.transform().setLocalPosition({0, 1, 1});
    auto& blade = hand.add<BoxCollider>();
    blade.trigger = true;
    // The owner receives the blade's contacts, and the other side gets the owner's name: Imp notes
    // "Hero", not "Hand".
    blade.owner = hero;
    blade.setEnabled(false);
    EXPECT_EQ(feeler(hero).now(), "");
    for (int blow = 0; blow < 2; blow++) {
        blade.setEnabled(true);
        EXPECT_EQ(feeler(hero).now(2), "+Imp."); // the blade does not report its owner's collider
        // Imp's text is not cleared between the blows, so the second time it also holds the first
        // contact and its end.
        EXPECT_EQ(feeler(imp).felt, blow == 0 ? "+Hero." : "+Hero.-Hero+Hero.");
        blade.setEnabled(false);
        // Disabling a collider ends its contacts, and the next step reports that.
        EXPECT_EQ(feeler(hero).now(), "-Imp");
    }
}

TEST_F(Contact, ReceiversCanDestroyAndHideColliders) {
    Object& bomb = unit("Bomb", {});
    bomb.component<Collider>()->trigger = true;
    Object &a = unit("A", {0.2f, 0, 0}), &b = unit("B", {0.3f, 0, 0}), &c = unit("C", {0.4f, 0, 0});
    // All three units touch the bomb in the same step. Once A's contact has destroyed B and hidden
    // C, their contacts must no longer be delivered, although they began in that step too.
    feeler(bomb).onEnter = [&](Collider& other) {
        if (&other.object() == &a) b.destroy(), c.hide();
    };
    EXPECT_EQ(feeler(bomb).now(2), "+A.");
    EXPECT_EQ(feeler(a).felt, "+Bomb.");
    c.show();
    feeler(a).onEnter = nullptr;
    // A is already in contact, so it is the newly shown C that enters. The bomb disappears in the
    // middle of this delivery and must not be used after the frame.
    feeler(bomb).onEnter = [&](Collider& other) { bomb.destroyNow(); };
    World::frame(stepLength());
    EXPECT_EQ(feeler(c).felt, ""); // the bomb received the contact first and destroyed itself
}

TEST_F(Contact, ShapesTouch) {
    // A yaw of 45 degrees points the beam's long side towards +x and -z. (1.2, -1.2) lies 1.7
    // along it, within the half length of 2, while (1.2, 1.2) lies 1.7 across it and is out of
    // reach. At a height of 1.4 the capsule reaches down to 0.4, below the beam's top at 0.5, but
    // the ball only to 0.9.
    struct {
        Vector3 at;
        float yaw;
        bool capsule, ball, box; // whether a collider of this shape touches a box of 4 by 1 by 1 at the origin
    } cases[] = {
        {{2.3f, 0, 0}, 0, true, true, true},      {{2.3f, 0, 0}, 90, false, false, false}, // the box is rotated away
        {{0.9f, 0, 0.9f}, 0, true, true, true},   {{1.2f, 0, 1.2f}, 45, false, false, false},
        {{1.2f, 0, -1.2f}, 45, true, true, true}, {{0, 1.4f, 0}, 0, true, false, false},
        {{0, 1.6f, 0}, 0, false, false, false},
    };
    auto& beam = World::make("Beam").add<BoxCollider>();
    beam.size = {4, 1, 1};
    auto& capsule = World::make("Capsule").add<CapsuleCollider>();
    auto& ball = World::make("Ball").add<SphereCollider>();
    auto& box = World::make("Box").add<BoxCollider>();
    for (auto& test : cases) {
        beam.transform().setRotation(Quaternion::euler(0, test.yaw, 0));
        for (Collider* other :
             {static_cast<Collider*>(&capsule), static_cast<Collider*>(&ball), static_cast<Collider*>(&box)})
            other->transform().setPosition(test.at);
        EXPECT_EQ(beam.touches(capsule), test.capsule) << test.at.x << " " << test.at.y << " " << test.yaw;
        EXPECT_EQ(ball.touches(beam), test.ball) << test.at.x << " " << test.at.y << " " << test.yaw;
        EXPECT_EQ(beam.touches(box), test.box) << test.at.x << " " << test.at.y << " " << test.yaw;
    }
    capsule.transform().setPosition({0, 0, 0});
    // The height follows the y scale: 1 * 3 on each side. The radius of 0.5 follows the larger of
    // the x and z scales and becomes 1 in both directions, so the capsule stays round.
    capsule.transform().setLocalScale({2, 3, 1});
    EXPECT_EQ(capsule.bounds(), (Box{{-1, -3, -1}, {1, 3, 1}}));
}

TEST_F(Contact, RaysReturnTheNearestFirst) {
    Object &near = unit("Near", {0, 0, 5}), &far = unit("Far", {0, 0, 9});
    near.setLayer(layerNumber("Player"));
    far.setLayer(layerNumber("Monster"));
    auto& wall = World::make("Wall").add<BoxCollider>();
    // A box without thickness can still be hit.
    wall.size = {10, 10, 0};
    wall.transform().setPosition({0, 0, 7});
    Ray ray{{0, 1, 0}, {0, 0, 1}};
    auto hits = castRay(ray);
    ASSERT_EQ(hits.size(), 3u);
    EXPECT_EQ(&hits[0].collider->object(), &near);
    EXPECT_EQ(hits[1].collider, &wall);
    // The unit stands at z = 5 and its radius is 0.5.
    EXPECT_NEAR(hits[0].distance, 4.5f, 1e-5f);
    // The limit of 8 excludes Far, whose surface begins at 8.5.
    EXPECT_EQ(castRay(ray, 8).size(), 2u);
    hits = castRay(ray, 100, layerMask({"Monster"}));
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_EQ(hits[0].point, (Vector3{0, 1, 8.5f}));
    EXPECT_TRUE(castRay({{0, 2.2f, 0}, {0, 0, 1}}, 100, layerMask({"Player"})).empty()); // above the unit's head
    EXPECT_FALSE(castRay({{0, 1.9f, 0}, {0, 0, 1}}, 100, layerMask({"Player"})).empty());
    // Hidden objects are not hit, which leaves the wall and Far.
    near.hide();
    EXPECT_EQ(castRay(ray).size(), 2u);
}

} // namespace
