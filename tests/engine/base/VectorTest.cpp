#include "engine/base/Vector.h"

#include <gtest/gtest.h>

#include "engine/base/Random.h"

namespace engine {

static void expectNear(Vector3 actual, Vector3 expected, const char* what, float tolerance = 1e-5f) {
    EXPECT_LT(distance(actual, expected), tolerance)
        << what << ": " << actual.x << " " << actual.y << " " << actual.z << ", not " << expected.x << " " << expected.y
        << " " << expected.z;
}

static bool turnsAlike(Quaternion a, Quaternion b) {
    return distance(a * Vector3::forward(), b * Vector3::forward()) < 2e-5f &&
           distance(a * Vector3::up(), b * Vector3::up()) < 2e-5f;
}

TEST(Vector, NormalizesShortVectorsToZero) {
    EXPECT_EQ((Vector3{0, 0.000009f, 0}).normalized(), Vector3{});
    EXPECT_EQ((Vector2{0, 0.000009f}).normalized(), Vector2{});
    EXPECT_EQ((Vector3{0, 0.0001f, 0}).normalized(), Vector3::up());
    EXPECT_EQ((Vector2{3, 4}).normalized(), (Vector2{0.6f, 0.8f}));
}

TEST(Quaternion, RotatesLeftHanded) {
    const Vector3 right = Vector3::right(), up = Vector3::up(), ahead = Vector3::forward();
    struct {
        const char* what;
        Quaternion turn;
        Vector3 from, to;
    } cases[] = {
        {"yaw", Quaternion::euler(0, 90, 0), ahead, right},
        {"pitch", Quaternion::euler(90, 0, 0), ahead, -up},
        {"roll", Quaternion::euler(0, 0, 90), right, up},
        {"heading outermost", Quaternion::euler(90, 90, 0), up, right},
        {"x before z", Quaternion::euler(90, 0, 90), right, ahead},
        {"axis", Quaternion::around({0, 5, 0}, 90), ahead, right},
        {"no axis", Quaternion::around({}, 90), ahead, ahead},
        {"right factor first", Quaternion::euler(0, 90, 0) * Quaternion::euler(90, 0, 0), up, right},
        {"inverse", Quaternion::euler(0, 90, 0).inverse(), right, ahead},
        {"looking", Quaternion::looking({3, 0, 0}), ahead, right},
        {"looking back", Quaternion::looking(-ahead), right, -right},
        {"looking nowhere", Quaternion::looking({}), ahead, ahead},
        {"looking up", Quaternion::looking(up), ahead, up},
        {"looking up, side", Quaternion::looking(up), right, right},
        {"looking down", Quaternion::looking(-up), ahead, -up},
        {"looking along its up", Quaternion::looking(right, right), ahead, right},
        {"other up", Quaternion::looking(ahead, right), up, right},
    };
    for (auto& c : cases) expectNear(c.turn * c.from, c.to, c.what);
    EXPECT_NEAR(Quaternion::euler(30, -90, 0).yaw(), -90, 1e-4f);
    EXPECT_NEAR(Quaternion::euler(90, 30, 0).yaw(), 30, 0.01f);
}

TEST(Quaternion, ConvertsToAnglesAndDirections) {
    Random random(4);
    std::vector<Quaternion> turns;
    for (int i = 0; i < 1000; i++) turns.push_back(randomRotation(random));
    for (float x : {-90.0f, -89.999f, -89.9f, 0.0f, 89.99f, 90.0f})
        for (float y : {-180.0f, -30.0f, 0.0f, 135.0f})
            for (float z : {-180.0f, 0.0f, 77.0f}) turns.push_back(Quaternion::euler(x, y, z));
    for (Quaternion turn : turns) {
        Vector3 angles = turn.euler();
        EXPECT_TRUE(turnsAlike(Quaternion::euler(angles), turn)) << angles.x << " " << angles.y << " " << angles.z;
        EXPECT_TRUE(turnsAlike(Quaternion::looking(turn * Vector3::forward(), turn * Vector3::up()), turn));
        // The third angle, roll, does not change the direction of view.
        expectNear(Quaternion::euler(angles.x, angles.y, 0) * Vector3::forward(), turn * Vector3::forward(),
                   "direction", 2e-5f);
    }
}

TEST(Quaternion, InterpolatesTheShortWay) {
    Quaternion from = Quaternion::euler(0, 10, 0), to = Quaternion::euler(0, 100, 0);
    Quaternion negative{-to.x, -to.y, -to.z, -to.w};
    struct {
        float share, yaw;
    } cases[] = {{-1, 10}, {0, 10}, {0.25f, 32.5f}, {0.5f, 55}, {1, 100}, {3, 100}};
    for (auto& c : cases) {
        EXPECT_NEAR(slerp(from, to, c.share).yaw(), c.yaw, 0.001f);
        EXPECT_NEAR(slerp(from, negative, c.share).yaw(), c.yaw, 0.001f);
        EXPECT_NEAR(mix(from, negative, c.share).yaw(), c.yaw, 2);
    }
    EXPECT_TRUE(turnsAlike(slerp(from, from, 0.5f), from));
    EXPECT_EQ(mix(Vector3{}, Vector3::one(), 2), Vector3::one());
    EXPECT_EQ(mix(Color{0, 0, 0, 0}, Color{}, 0.5f), (Color{0.5f, 0.5f, 0.5f, 0.5f}));
}

TEST(Angles, AcceptRoundingErrors) {
    EXPECT_EQ(arcCosine(1.0000001f), 0);
    EXPECT_FLOAT_EQ(arcCosine(-1.5f), 180);
    EXPECT_FLOAT_EQ(arcSine(2), 90);
    EXPECT_FLOAT_EQ(angleBetween({0, 0, 2}, {3, 0, 0}), 90);
    EXPECT_FLOAT_EQ(angleBetween({1, 0, 0}, {-3, 0, 0}), 180);
    EXPECT_EQ(angleBetween({}, {3, 0, 0}), 0);
}

} // namespace engine
