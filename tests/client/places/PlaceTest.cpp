/*
 * Builds small scenes from a PlaceGround and its PlacePiece children, then checks them by draw
 * figures, mesh bounds, pixels or questions put to PlaceFloor. In the tests that draw, kind, size
 * and position are set before the first shown(), so the meshes are built from the final values.
 * The others step the world with World::run, or read their results without any frame.
 */
#include "client/places/PieceModel.h"
#include "client/places/PlaceFloor.h"
#include "client/places/PlaceGround.h"
#include "client/places/PlaceOnGround.h"

#include <thread>

#include "client/places/PlacePiece.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/draw/MeshRenderer.h"
#include "tests/engine/draw/Screen.h"

namespace game {
namespace {

using Places = Screen;

TEST_F(Places, AreDrawnAsAFewMeshes) {
    auto& camera = World::make("Camera").add<Camera>();
    camera.transform().setPosition({0, 3, -9});
    camera.transform().lookAt({0, 1, 0});
    auto& ground = World::make("Ground").add<PlaceGround>();
    const auto& kinds = enumTable<PieceKind>().members();
    for (auto& [name, value] : kinds) {
        auto& piece = ground.object().addChild(name).add<PlacePiece>();
        piece.kind = static_cast<PieceKind>(value);
        // With 10 kinds, value 0 would stand at x = -5 and value 9 at x = 4, so the row spreads
        // about the middle of the view.
        piece.transform().setPosition({static_cast<float>(value) - static_cast<float>(kinds.size()) / 2, 0, 3});
        if (name == "Grass") piece.count = 500, piece.spread = {8, 0, 4}, piece.transform().setPosition({0, 0, 3});
    }
    shown();
    const auto best = Graphics::figures();
    // The loop adds a piece for each kind, but this limit does not grow with the enum, so pieces
    // have to share draw calls.
    EXPECT_LE(best.drawCalls, 9);
    for (auto* renderer : ground.object().allBelow<MeshRenderer>()) {
        const Box box = renderer->bounds(); // NaN if a piece is broken
        // A comparison with NaN is false, so a broken piece fails here just as an oversized one
        // does.
        EXPECT_LT(box.size().length(), 400) << renderer->object().name();
    }
    Graphics::setQuality(0);
    shown();
    // The figures in best are a copy and survive the second shown(). More than 500 triangles must
    // vanish, which ties this margin to the grass count set above.
    EXPECT_LT(Graphics::figures().triangles, best.triangles - 500); // no grass is drawn
}

TEST_F(Places, StandOnTheirGround) {
    auto& ground = World::make("Ground").add<PlaceGround>();
    ground.soil = toEnum<SOIL>("Ruins");
    auto& piece = ground.object().addChild("Column").add<PlacePiece>();
    piece.kind = toEnum<PieceKind>("Column");
    piece.transform().setPosition({9, 0, 9});
    shown();
    const Box box = ground.object().find("Solid")->component<MeshRenderer>()->bounds();
    // The column was placed at y = 0, so its foot can only match the soil's height at (9, 9) if
    // the ground lifted it.
    EXPECT_NEAR(box.low.y, soilOf(ground.soil).height(9, 9), 0.1f);
}

TEST_F(Places, HideWhatStandsBehindTheirPieces) {
    auto& ground = World::make("Ground").add<PlaceGround>();
    auto& wall = ground.object().addChild("Wall").add<PlacePiece>();
    wall.kind = toEnum<PieceKind>("Wall");
    wall.width = 4, wall.height = 2;
    shown();
    // Only the first target is hidden. The sight line to the second ends before the wall at z = 0;
    // the third line crosses z = 0 at y = 3.5, above the height of 2; the fourth crosses it at x =
    // 3, beyond the half width of 2.
    EXPECT_EQ(ground.countHidden({0, 1, -5}, {{0, 1, 5}, {0, 1, -2}, {0, 6, 5}, {6, 1, 5}}), 1);
}

TEST_F(Places, GiveWayToTheEyeBeforeTheFight) {
    auto& camera = World::make("Camera").add<Camera>();
    camera.background = {1, 0, 0, 1};
    camera.transform().setPosition({0, 2, -9});
    auto& ground = World::make("Ground").add<PlaceGround>();
    // One wall stands in front of the battle, at the left, and one behind it, at the right.
    for (const float x : {-1.5f, 1.5f}) {
        auto& wall = ground.object().addChild("Wall").add<PlacePiece>();
        wall.kind = toEnum<PieceKind>("Wall");
        wall.width = 2.5f, wall.height = 6;
        // x = -1.5 gives z = -3, between the camera and the fight at z = 0, while x = 1.5 gives z
        // = 3, behind it.
        wall.transform().setPosition({x, 0, 2 * x});
    }
    // Red is the camera's background, so a red pixel means that no wall covers this spot.
    const auto redAt = [](const Image& image, int x) { return image.color(x, image.height * 2 / 5).r > 0.98f; };
    const Image before = shown();
    ground.openTo({0, 2, 0}, 1);
    const Image open = shown();
    ground.openTo({0, 2, 0}, 0);
    const Image after = shown();
    // The near wall is 6 from the camera and the far one 12, so the same shift of 1.5 looks half
    // as large: 1/8 of the width left of the centre against 1/16 right of it.
    const int left = before.width * 3 / 8, right = before.width * 9 / 16;
    EXPECT_FALSE(redAt(before, left) || redAt(before, right));
    EXPECT_TRUE(redAt(open, left));
    EXPECT_FALSE(redAt(open, right));
    EXPECT_FALSE(redAt(after, left));
}

TEST_F(Places, SetLightsOnTheGroundWhenTheyAreShown) {
    auto& ground = World::make("Ground").add<PlaceGround>();
    ground.soil = toEnum<SOIL>("Ruins");
    Object& light = World::make("Light");
    light.hide();
    light.transform().setPosition({9, 0.5f, 9});
    light.add<PlaceOnGround>();
    World::run(1);
    for (int i = 0; i < 2; i++) { // the ground's height must be added only once
        light.show();
        // The light's own 0.5 stays as its distance from the soil. Adding the height on each show
        // would fail in the second round.
        EXPECT_FLOAT_EQ(light.transform().position().y, 0.5f + soilOf(ground.soil).height(9, 9));
        light.hide();
    }
}

TEST_F(Places, KnowWhereFightersStand) {
    auto& ground = World::make("Ground").add<PlaceGround>();
    ground.soil = toEnum<SOIL>("Brook");
    auto add = [&](const char* kind, Vector3 at, float width) {
        auto& piece = ground.object().addChild(kind).add<PlacePiece>();
        piece.kind = toEnum<PieceKind>(kind);
        piece.width = width;
        piece.transform().setPosition(at);
    };
    // The water is 8 wide around x = 0 and ends at x = 4, which leaves the bed at x = 9 dry.
    add("Water", {0, -0.14f, 5.6f}, 8);
    add("Wall", {-3, 0, 0}, 3);
    add("Cliff", {0, 0, -8}, 8);
    const PlaceFloor floor(ground);
    EXPECT_EQ(floor.faultAt({}), "");
    EXPECT_EQ(floor.faultAt({0, 0, 5.6f}), PlaceFloor::water);
    EXPECT_EQ(floor.faultAt({9, 0, 5.6f}), PlaceFloor::air); // the brook's bed is deep here, but has no water
    EXPECT_EQ(floor.faultAt({-3, 0, 0}), "through Wall");
    EXPECT_EQ(floor.faultAt({0, 0, -8}), "through Cliff");
    const Vector3 before = floor.reachable({-3, 0, -2}, {-3, 0, 0}); // a unit that is pushed into the wall stops here
    EXPECT_EQ(floor.faultAt(before), "");
    // The wall stands at z = 0 and the push starts at z = -2, so the unit must stop short of the
    // wall but still get close to it.
    EXPECT_LT(before.z, -0.3f);
    EXPECT_GT(before.z, -1.2f);
}

TEST_F(Places, PiecesOfUnitsMoveWithThem) {
    Object& unit = World::make("Unit");
    unit.transform().setPosition({5, 0, 0});
    // The kind is set before PieceModel is added, since the mesh is expected without a frame in
    // between.
    unit.add<PlacePiece>().kind = toEnum<PieceKind>("Idol");
    unit.add<PieceModel>();
    // The mesh must exist at once: when a unit starts, it collects the meshes that it will colour.
    auto* stone = unit.below<MeshRenderer>();
    ASSERT_TRUE(stone);
    EXPECT_NEAR(stone->bounds().centre().x, 5, 0.1f);
    unit.transform().setPosition({-3, 0, 0});
    EXPECT_NEAR(stone->bounds().centre().x, -3, 0.1f);
}

TEST_F(Places, HideAPartWithoutTheOthers) {
    auto& ground = World::make("Ground").add<PlaceGround>();
    Object& behind = ground.object().addChild("Behind");
    // The barrel stays outside this part. If the wall were merged with it, the first count would
    // be 2, and hiding one could not spare the other.
    behind.add<PlacePart>();
    behind.addChild("Wall").add<PlacePiece>().kind = toEnum<PieceKind>("Wall");
    ground.object().addChild("Barrel").add<PlacePiece>().kind = toEnum<PieceKind>("Barrel");
    shown();
    auto drawn = [&] { return ground.object().allBelow<MeshRenderer>().size(); };
    EXPECT_EQ(drawn(), 3u); // two pieces and the ground
    behind.hide();
    EXPECT_EQ(drawn(), 2u);
}

TEST_F(Places, CanBeLeftWhileTheyAreMerged) {
    for (int i = 0; i < 20; i++) {
        auto& ground = World::make("Ground").add<PlaceGround>();
        auto& piece = ground.object().addChild("Trees").add<PlacePiece>();
        piece.kind = toEnum<PieceKind>("Tree");
        piece.count = 20;
        ground.prepare();
        // The first four rounds already cover each pairing: 0 resets at once, 1 runs a frame and
        // destroys, 2 destroys at once, 3 runs a frame and resets.
        if (i % 2) World::run(1);
        if (i % 3) ground.object().destroy();
        else World::reset();
        World::run(1);
    }
}

TEST_F(Places, LookTheSameWhenTheyWerePrepared) {
    auto& camera = World::make("Camera").add<Camera>();
    camera.transform().setPosition({0, 3, -9});
    auto& ground = World::make("Ground").add<PlaceGround>();
    auto& piece = ground.object().addChild("Behind").add<PlacePart>().object().addChild("Tower").add<PlacePiece>();
    piece.kind = toEnum<PieceKind>("Tower");
    piece.transform().setPosition({1, 0, 6});
    // The clone is taken before anything is drawn, so it has to be prepared by itself, and it is
    // hidden to keep it out of the first image.
    Object& prepared = clone(ground.object());
    prepared.hide();
    const Image atOnce = shown();
    ground.object().hide();
    // Without this check, two images that both lack the tower would pass as equal.
    EXPECT_NE(shown().pixels, atOnce.pixels);
    while (!prepare(prepared)) std::this_thread::yield();
    prepared.show();
    EXPECT_EQ(shown().pixels, atOnce.pixels);
}

} // namespace
} // namespace game
