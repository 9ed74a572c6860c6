/*
 * Compares a camera's projection on a wide and a narrow screen, both flat and in perspective: the
 * width in view must stay, and the height must grow.
 */
#include "client/presentation/WholeWidth.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Camera.h"

namespace game {

TEST(WholeWidth, ShowsTheSidesOnNarrowScreens) {
    for (const bool isFlat : {true, false}) {
        Camera& camera = World::make("Camera").add<Camera>();
        camera.orthographic = isFlat;
        camera.object().add<WholeWidth>();
        camera.setAspect(16.0f / 9);
        World::run(2);
        const Matrix wide = camera.projection();
        camera.setAspect(4.0f / 3);
        World::run(2);
        const Matrix narrow = camera.projection();
        EXPECT_NEAR(narrow.at(0, 0), wide.at(0, 0), 1e-4);
        // A smaller vertical factor means that more height fits into the picture.
        EXPECT_LT(narrow.at(1, 1), wide.at(1, 1));
        EXPECT_EQ(camera.orthographicSize, 1);
        World::reset();
    }
}

} // namespace game
