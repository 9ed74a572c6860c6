/*
 * Checks how a camera maps between the world and a screen of 1280 by 720 pixels, whose origin is
 * at the lower left. The third part of a screen point is the distance ahead of the camera. Other
 * tests cover which points and layers a view sees, how cameras are ordered, and drawing to a part
 * of the screen.
 */
#include "engine/draw/Camera.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

using namespace engine;

namespace {

struct Cameras : testing::Test {
    Camera& camera = World::make("Camera").add<Camera>();
    void SetUp() override { Graphics::resize(1280, 720); } // other tests leave another size
    void TearDown() override { World::reset(); }
};

void expectNear(Vector3 a, Vector3 b, float tolerance = 0.01f) {
    EXPECT_NEAR(a.x, b.x, tolerance);
    EXPECT_NEAR(a.y, b.y, tolerance);
    EXPECT_NEAR(a.z, b.z, tolerance);
}

TEST_F(Cameras, ConvertsWorldAndScreenPoints) {
    struct Row {
        const char* what;
        Vector3 position, angles;
        float fieldOfView; // 0: orthographic with size 1
        Vector3 point, screen;
    };
    // The angle spans the height of the screen. At 90 degrees and distance 10, half the height is
    // 10 units or 360 pixels, so x = 10 lands at 640 + 360 = 1000. In the flat rows half the
    // height is 1 unit, so y = 0.5 lands at 360 + 180 = 540.
    const Row rows[] = {
        {"straight ahead is the middle", {0, 0, 0}, {0, 0, 0}, 90, {0, 0, 10}, {640, 360, 10}},
        {"x right, y up", {0, 0, 0}, {0, 0, 0}, 90, {10, 10, 10}, {1000, 720, 10}},
        {"yaw 90 looks along x", {0, 0, 0}, {0, 90, 0}, 90, {10, 0, -10}, {1000, 360, 10}},
        {"tilted down", {0, 10, 0}, {90, 0, 0}, 90, {0, 0, 5}, {640, 540, 10}},
        {"flat, at its own place", {3, 0, -5}, {0, 0, 0}, 0, {3, 0.5f, -5}, {640, 540, 0}},
        {"flat, the same at any distance", {3, 0, -5}, {0, 0, 0}, 0, {4, -1, 95}, {1000, 0, 100}},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.what);
        camera.transform().setPosition(row.position);
        camera.transform().setRotation(Quaternion::euler(row.angles));
        camera.transform().setLocalScale({2, 3, 4}); // a camera ignores its scale
        camera.orthographic = row.fieldOfView == 0;
        camera.fieldOfView = row.fieldOfView;
        expectNear(camera.worldToScreen(row.point), row.screen);
        expectNear(camera.screenToWorld(row.screen), row.point);
        Ray ray = camera.ray(row.screen.xy());
        Vector3 toPoint = row.point - ray.from;
        // The ray need not start at the camera, so the test takes the point of the ray nearest to
        // the target. This formula holds only if the direction has length 1.
        expectNear(ray.from + ray.along * dot(toPoint, ray.along), row.point);
    }
}

TEST_F(Cameras, ProjectionMatrixHoldsUntilReset) {
    Vector3 seen = camera.worldToScreen({1, 1, 5});
    Matrix doubled = camera.projection();
    doubled.at(0, 0) *= 2;
    camera.setProjection(doubled);
    camera.fieldOfView = 20;
    // Doubling the first matrix entry doubles the distance from the middle column, 640, and leaves
    // y alone. The new angle has no effect while the matrix is set.
    EXPECT_NEAR(camera.worldToScreen({1, 1, 5}).x - 640, 2 * (seen.x - 640), 0.01f);
    EXPECT_NEAR(camera.worldToScreen({1, 1, 5}).y, seen.y, 0.01f);
    expectNear(camera.screenToWorld(camera.worldToScreen({1, 1, 5})), {1, 1, 5});
    EXPECT_EQ(camera.fieldOfView, 20);
    camera.resetProjection();
    // Now the angle of 20 degrees applies, and the narrower view moves the point further from the
    // middle.
    EXPECT_GT(camera.worldToScreen({1, 1, 5}).y, seen.y + 100);
}

TEST_F(Cameras, FrustumPlanesPointInwards) {
    camera.nearPlane = 1;
    camera.farPlane = 100;
    camera.transform().setPosition({0, 0, 10});
    View view = camera.look();
    EXPECT_TRUE(view.sees({0, 0, 60}, 0));
    // In the order of the planes: left, right, bottom, top, near, far. With the camera at z = 10,
    // the near plane lies at 11 and the far one at 110, so the last two points are outside by 0.5
    // and 1.
    const Vector3 outside[] = {{-60, 0, 30}, {60, 0, 30}, {0, -60, 30}, {0, 60, 30}, {0, 0, 10.5f}, {0, 0, 111}};
    for (int i = 0; i < 6; i++) {
        const Vector4& plane = view.planes[i];
        float distance = plane.x * outside[i].x + plane.y * outside[i].y + plane.z * outside[i].z + plane.w;
        EXPECT_LT(distance, 0) << i;
        EXPECT_FALSE(view.sees(outside[i], 0.1f)) << i;
        // A sphere is seen as soon as it reaches across the plane. For the near plane the distance
        // is -0.5, so a radius of 0.6 is enough.
        EXPECT_TRUE(view.sees(outside[i], 0.1f - distance)) << i;
    }
    EXPECT_NEAR(view.planes[4].w, -11, 0.001f); // the near plane is at z = 11
}

TEST_F(Cameras, AreSortedByDepth) {
    Camera& upper = World::make("Upper").add<Camera>();
    Camera& lower = World::make("Lower").add<Camera>();
    upper.depth = 2;
    lower.depth = -1;
    // The camera of the fixture has kept its initial depth and falls between -1 and 2.
    EXPECT_EQ(Camera::all(), (std::vector<Camera*>{&lower, &camera, &upper}));
    lower.object().hide();
    EXPECT_EQ(Camera::all(), (std::vector<Camera*>{&camera, &upper}));
    EXPECT_EQ(Camera::main(), nullptr);
    upper.object().setTag("MainCamera");
    EXPECT_EQ(Camera::main(), &upper);
}

TEST_F(Cameras, DrawLayerUIOnlyIfNamed) {
    EXPECT_TRUE(camera.look().sees(layerNumber("Default")));
    EXPECT_FALSE(camera.look().sees(layerNumber("UI")));
    camera.layers = {"UI"};
    EXPECT_TRUE(camera.look().sees(layerNumber("UI")));
    // Naming layers replaces the usual choice and does not add to it.
    EXPECT_FALSE(camera.look().sees(layerNumber("Default")));
}

TEST_F(Cameras, CanFillPartOfTheScreen) {
    camera.left = 0.5f;
    camera.upper = 0.5f;
    EXPECT_EQ(camera.pixelWidth(), 640);
    EXPECT_EQ(camera.pixelHeight(), 360);
    // The camera fills x from 640 to 1280 and y from 0 to 360, whose middle is 960, 180. Screen
    // points still count from the corner of the whole screen.
    expectNear(camera.worldToScreen({0, 0, 10}), {960, 180, 10});
    expectNear(camera.screenToWorld({960, 180, 10}), {0, 0, 10});
    camera.right = 0.75f;
    EXPECT_NEAR(camera.aspect(), 320.0f / 360, 0.001f);
}

} // namespace
