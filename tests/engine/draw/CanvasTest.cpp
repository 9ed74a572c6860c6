#include "engine/draw/Brush.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/CanvasPaint.h"

#include "engine/draw/Face.h"
#include "engine/draw/Glyphs.h"
#include "engine/draw/Material.h"
#include "engine/draw/TextLayout.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

constexpr Color Background{0.2f, 0.2f, 0.2f, 1}, Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White;

using Canvases = FlatScreen;

// Returns 12 x 12 pixels: a red frame, 4 pixels wide, around a green centre.
Atlas::Picture frame() {
    Atlas::Picture picture{"frame", Image(12, 12, Red), {4, 4, 4, 4}};
    picture.image.paste(Image(4, 4, Green), 4, 4);
    return picture;
}

TEST_F(Canvases, SpritesOfAllKinds) {
    Image flag(10, 10, Blue); // white above, blue below
    flag.paste(Image(10, 5, White), 0, 0);
    Image high(20, 60, Red); // in the boxes below, its middle part must shrink from 40 to 20 pixels
    high.paste(Image(20, 40, Blue), 0, 10);
    high.paste(Image(20, 22, Green), 0, 19);
    Atlas atlas("test", {frame(), {"flag", flag, {}}, {"high", high, {0, 0, 10, 10}}});
    const Atlas::Sprite& frame = *atlas.sprite("frame");
    const Atlas::Sprite& flagSprite = *atlas.sprite("flag");
    struct Row {
        const Atlas::Sprite& sprite;
        SpriteLook look;
        std::vector<std::pair<Vector2, Color>> seen; // colours at places in a box of 40 x 40 pixels
    };
    using enum SpriteKind;
    const std::vector<Row> rows = {
        {frame, {.kind = Simple}, {{{5, 20}, Red}, {{20, 20}, Green}, {{11, 20}, Red}}},
        {frame, {.kind = Sliced}, {{{2, 20}, Red}, {{6, 20}, Green}, {{33, 33}, Green}, {{38, 20}, Red}}},
        {frame, {.kind = Sliced, .pixelSize = 2, .fillCentre = false}, {{{6, 20}, Red}, {{12, 20}, Background}}},
        {*atlas.sprite("high"),
         {.kind = Sliced},
         {{{20, 5}, Red}, {{20, 13}, Blue}, {{20, 20}, Green}, {{20, 27}, Blue}, {{20, 35}, Red}}},
        {frame, {.kind = Tiled}, {{{6, 6}, Green}, {{18, 30}, Green}, {{12, 6}, Red}, {{37, 6}, Red}}},
        {flagSprite, {.flip = SpriteFlip::Vertically}, {{{20, 30}, Blue}, {{20, 10}, White}}},
        {flagSprite,
         {.color = {1, 0, 0, 0.5f}},
         {{{20, 30}, {0.6f, 0.1f, 0.1f, 1}}, {{20, 10}, {0.1f, 0.1f, 0.1f, 1}}}},
        {frame,
         {.color = White, .kind = Filled, .fill = 0.6f},
         {{{20, 20}, Green}, {{23, 20}, Green}, {{25, 20}, Background}}},
        {frame, // the filled part has a border at its end, too
         {.kind = Sliced, .fill = 0.6f},
         {{{2, 20}, Red}, {{10, 20}, Green}, {{23, 20}, Red}, {{25, 20}, Background}}},
        {frame, // the filled part is too short for both borders
         {.kind = Sliced, .fill = 0.15f, .fillInverted = true},
         {{{39, 20}, Red}, {{35, 20}, Red}, {{32, 20}, Background}}},
        {frame,
         {.kind = Filled, .direction = FillDirection::Vertical, .fill = 0.25f, .fillInverted = true},
         {{{20, 32}, Red}, {{20, 28}, Background}}},
        {frame,
         {.kind = Filled, .direction = FillDirection::Radial360, .fill = 0.375f},
         {{{22, 38}, Red},
          {{38, 20}, Red},
          {{35, 8}, Red},
          {{20, 5}, Background},
          {{10, 35}, Background},
          {{15, 10}, Background}}},
        {frame,
         {.kind = Filled, .direction = FillDirection::Radial90, .fill = 0.5f},
         {{{5, 30}, Red}, {{30, 5}, Background}}},
        {frame,
         {.kind = Filled, .direction = FillDirection::Radial180, .fill = 0.5f, .fillInverted = true},
         {{{30, 20}, Red}, {{10, 20}, Background}}},
        {flagSprite,
         {.lowerColor = Color{0, 0, 0, 1}},
         {{{20, 39}, {0.98f, 0.98f, 0.98f, 1}}, {{20, 24}, {0.6f, 0.6f, 0.6f, 1}}}},
    };
    TestPanel& panel = this->panel();
    auto placeOf = [](size_t i) {
        return Vector2{static_cast<float>(i % 6) * 50 - 150, static_cast<float>(i / 6) * 50 - 60};
    };
    for (size_t i = 0; i < rows.size(); i++)
        panel.add(placeOf(i), [&row = rows[i]](Brush& brush) { brush.sprite(row.sprite, {0, 0, 40, 40}, row.look); });
    // 0: one texture per draw call, as for all software renderers. 8: up to eight textures, as on a GPU.
    for (const auto& [textures, calls] : {std::pair(0, 4), {8, 1}}) {
        CanvasPaint::texturesPerCall = static_cast<size_t>(textures);
        panel.add({0, -200}, [](Brush&) {}); // a new item makes the panel build its batches again
        Image image = shown();
        for (size_t i = 0; i < rows.size(); i++)
            for (auto& [place, color] : rows[i].seen) {
                SCOPED_TRACE("row " + std::to_string(i));
                Vector2 at = placeOf(i) + place;
                expectColor(image, static_cast<int>(at.x) + 160, static_cast<int>(at.y) + 90, color, 0.06f);
            }
        EXPECT_EQ(Graphics::figures().drawCalls, calls);
    }
    CanvasPaint::texturesPerCall = 0;
}

TEST_F(Canvases, DrawByPanelDepthThenWidgetDepth) {
    auto box = [](Color color) { return [=](Brush& brush) { brush.box({0, 0, 40, 40}, color); }; };
    TestPanel &upper = panel(), &lower = panel();
    upper.canvas.setDepth(INT32_MAX);
    lower.canvas.setDepth(-5);
    upper.add({0, 0}, box(Red));
    Painted& green = lower.add({-20, 0}, box(Green));
    Painted& blue = lower.add({-30, 0}, box(Blue));
    Image image = shown();
    expectColor(image, 165, 95, Red);
    expectColor(image, 145, 95, Blue);
    green.setDepth(3);
    expectColor(shown(), 145, 95, Green);
    green.object().hide();
    expectColor(shown(), 145, 95, Blue);
    blue.setAlpha(0.5f);
    lower.canvas.setAlpha(0.5f);
    expectColor(shown(), 145, 95, {0.15f, 0.15f, 0.4f, 1});
    EXPECT_EQ(blue.painted, 1); // none of these changes paints the item again
}

// When an item changes, only its vertices are written again. The picture must be the same as after a full update.
TEST_F(Canvases, ChangesOfSingleItemsLookLikeNewPictures) {
    TestPanel& panel = this->panel();
    panel.canvas.setClip(Rect{-60, -60, 120, 120});
    Atlas atlas("test", {frame()});
    std::function<void(Brush&)> how;
    panel.add({-40, -20}, [](Brush& brush) { brush.box({0, 0, 60, 60}, Blue); });
    Painted& item = panel.add({0, 0}, [&](Brush& brush) { how(brush); });
    panel.add({20, 0}, [](Brush& brush) { brush.box({0, 0, 10, 60}, White); });
    const auto box = [](Color color) { return [=](Brush& brush) { brush.box({0, 0, 30, 30}, color); }; };
    const auto moveTo = [&](Vector3 place) { item.transform().setLocalPosition(place); };
    how = box(Red);
    shown();
    const std::function<void()> changes[] = {
        [&] { moveTo({-30, 10, 0}); },
        [&] { item.setAlpha(0.5f); },
        [&] { item.setAlpha(0); },
        [&] { moveTo({10, 10, 0}), item.setAlpha(1); },
        [&] { how = box(Green), item.repaint(); },
        [&] { how = [&](Brush& brush) { brush.sprite(*atlas.sprite("frame"), {0, 0, 30, 30}); }, item.repaint(); },
        [&] { how = [&](Brush& brush) { box(Red)(brush), box(Green)(brush); }, item.repaint(); },
        [&] { moveTo({1000, 0, 0}); }, // so far outside the clipped area that the item is left out
        [&] { moveTo({0, 0, 0}); },
    };
    Image last = shown();
    for (size_t i = 0; i < std::size(changes); i++) {
        changes[i]();
        const Image changed = shown();
        panel.add({0, 0}, [](Brush&) {}); // a new item makes the panel write all vertices again
        EXPECT_EQ(changed.pixels, shown().pixels) << i;
        EXPECT_NE(changed.pixels, last.pixels) << i;
        last = changed;
    }
}

TEST_F(Canvases, ClippingFadesAndAppliesToInnerPanels) {
    TestPanel& outer = panel();
    TestPanel& inner = outer.object().addChild("Inner").add<TestPanel>();
    inner.canvas.setOuter(&outer.canvas);
    outer.canvas.setClip(Rect{-50, -50, 100, 100});
    inner.canvas.setClip(Rect{-100, 0, 200, 60}, {0, 20});
    inner.add({-90, -60}, [](Brush& brush) { brush.box({0, 0, 200, 120}, White); });
    Image image = shown();
    expectColor(image, 160, 90 + 30, White);
    expectColor(image, 160, 90 + 10, {0.62f, 0.62f, 0.62f, 1}, 0.05f); // within the edge that fades out
    expectColor(image, 160, 90 - 2, Background);
    expectColor(image, 160 - 53, 90 + 30, Background); // clipped by the outer panel
    expectColor(image, 160 - 48, 90 + 30, White);
    // Scrolls by 40 units: the content moves, the clipped area stays where it is.
    inner.object().transform().setLocalPosition({0, -40, 0});
    inner.canvas.setClip(Rect{-100, 40, 200, 60}, {0, 0});
    image = shown();
    expectColor(image, 160, 90 + 15, White);
    expectColor(image, 160, 90 + 25, Background); // the upper edge of the box has moved down
}

TEST_F(Canvases, ListsPaintAndDrawOnlyWhatIsNeeded) {
    TestPanel& list = panel();
    list.canvas.setClip(Rect{-50, -50, 100, 100});
    std::vector<Painted*> rows;
    for (int i = 0; i < 100; i++)
        rows.push_back(
            &list.add({0, static_cast<float>(-i * 20)}, [](Brush& brush) { brush.box({0, 0, 10, 10}, White); }));
    shown();
    EXPECT_LT(Graphics::figures().triangles, 40);
    rows[3]->repaint();
    rows[3]->repaint();
    shown();
    EXPECT_EQ(rows[3]->painted, 2);
    EXPECT_EQ(rows[4]->painted, 1);
    // Scrolls to the end of the list.
    list.object().transform().setLocalPosition({0, 1000, 0});
    list.canvas.setClip(Rect{-50, -1050, 100, 100});
    expectColor(shown(), 165, 95, White);
}

TEST_F(Canvases, ItemsCanHaveTheirOwnMaterial) {
    Shader grey(
        "grey",
        "#pragma use canvas\nuniform sampler2D _MainTex;\nuniform float _GrayValue;\n#ifdef FRAGMENT\nvoid main() {\n"
        "  vec4 seen = texture(_MainTex, place) * tint;\n  float light = dot(seen.rgb, vec3(0.3, 0.6, 0.1));\n"
        "  color = vec4(mix(seen.rgb, vec3(light), _GrayValue), seen.a) * within();\n}\n#endif\n");
    Material material("grey", grey);
    TestPanel& panel = this->panel();
    Texture green("green", Image(4, 4, Green));
    panel.add({0, 0}, [&](Brush& brush) {
        brush.texture(&green, {0, 0, 20, 20});
        brush.material(&material);
        brush.texture(&green, {30, 0, 20, 20});
        brush.material(nullptr);
        brush.texture(&green, {60, 0, 20, 20});
    });
    expectColor(shown(), 160 + 40, 100, Green);
    material.set("_GrayValue", 1.0f);
    Image image = shown();
    expectColor(image, 160 + 10, 100, Green);
    expectColor(image, 160 + 40, 100, {0.6f, 0.6f, 0.6f, 1});
    expectColor(image, 160 + 70, 100, Green);
}

TEST_F(Canvases, CanStandInTheWorld) {
    root->hide();
    Camera& camera = World::make("Main").add<Camera>();
    camera.fieldOfView = 90;
    camera.background = Background;
    auto board = [&](Vector3 place, Color color, int depth) {
        TestPanel& panel = World::make("Board").add<TestPanel>();
        panel.transform().setPosition(place);
        panel.canvas.setDepth(depth);
        panel.add({-1, -1}, [=](Brush& brush) { brush.box({0, 0, 2, 2}, color); });
    };
    board({0, 0, 4}, Red, 0); // nearer, so it is larger and on top
    board({0, 0, 8}, Green, 0);
    board({3, 0, 8}, Green, 1);
    board({3, 0, 4}, Blue, 0); // nearer, but under the green board, which has a higher depth
    Image image = shown();
    expectColor(image, 160, 90, Red);
    expectColor(image, 160 + 20, 90, Red);
    expectColor(image, 160 + 90 * 3 / 8, 90, Green);
    expectColor(image, 160 + 90 * 3 / 4, 90, Blue);
}

// Returns the bounds of all pixels that don't have the paper's colour, measured from the lower left corner.
Rect inkOf(const Image& image, Color paper) {
    int left = image.width, right = 0, lower = image.height, upper = 0;
    for (int y = 0; y < image.height; y++)
        for (int x = 0; x < image.width; x++) {
            Color c = image.color(x, image.height - 1 - y);
            if (std::abs(c.r - paper.r) + std::abs(c.g - paper.g) + std::abs(c.b - paper.b) < 0.4f) continue;
            left = std::min(left, x), right = std::max(right, x + 1), lower = std::min(lower, y),
            upper = std::max(upper, y + 1);
        }
    return {static_cast<float>(left), static_cast<float>(lower), static_cast<float>(right - left),
            static_cast<float>(upper - lower)};
}

TEST_F(Canvases, TextIsDrawnWhereItWasMeasured) {
    TestPanel& panel = this->panel();
    TextLayout layout;
    TextStyle style{.size = 24};
    Painted& item = panel.add({-70.3f, 20.4f}, [&](Brush& brush) {
        layout.set("영웅 HERO", style, {});
        brush.text(layout, {0, 0});
    });
    for (float scale : {1.0f, 0.5f, 2.0f}) {
        panel.object().transform().setLocalScale(Vector3::one() * scale);
        World::run(6);
        Rect ink = inkOf(shown(), Background);
        EXPECT_NEAR(ink.x, 160 - 70.3f * scale, 3 * scale + 1);
        EXPECT_NEAR(ink.width, layout.size().x * scale, 5 * scale + 1);
        EXPECT_NEAR(ink.top(), 90 + (20.4f - 24 * 0.1f) * scale, 3 * scale + 1);
        EXPECT_NEAR(ink.height, 24 * 0.95f * scale, 4 * scale + 1);
    }
    EXPECT_EQ(item.painted, 3); // once for each scale, after the size of the text has stopped changing
}

TEST_F(Canvases, TextIsSharpForTheNearestCamera) {
    root->hide();
    const auto look = [](float from, int depth) {
        Camera& camera = World::make("Main").add<Camera>();
        camera.background = Background;
        camera.depth = depth;
        camera.transform().setPosition({0, 0, from});
    };
    TestPanel& board = World::make("Board").add<TestPanel>();
    board.add({-0.6f, 0.2f}, [&](Brush& brush) {
        TextLayout layout;
        layout.set("영웅", {.size = 0.6f}, {});
        brush.text(layout, {0, 0});
    });
    look(-1, 2);
    World::run(8);
    const Image alone = shown();
    look(-15, 1); // a distant camera, whose picture the near camera covers
    World::run(8);
    const Image covered = shown();
    int different = 0;
    for (int y = 0; y < alone.height; y++)
        for (int x = 0; x < alone.width; x++) different += std::abs(alone.color(x, y).r - covered.color(x, y).r) > 0.2f;
    EXPECT_LT(different, 20);
    EXPECT_GT(inkOf(alone, Background).width, 100);
}

TEST_F(Canvases, TextSurvivesFullGlyphTextures) {
    TestPanel& panel = this->panel();
    panel.add({0, 20}, [&](Brush& brush) {
        TextLayout layout;
        layout.set("영웅", {.size = 30}, {});
        brush.text(layout, {0, 0});
    });
    Rect before = inkOf(shown(), Background);
    uint32_t generation = Glyphs::generation();
    Face* face = Font::body().faces().back();
    for (char32_t c = U'一'; Glyphs::generation() == generation; c++)
        Glyphs::picture(*face, face->glyph(c), {.size = 250});
    EXPECT_EQ(inkOf(shown(), Background), before);
}

TEST_F(Canvases, LaterLettersAreUploadedToo) {
    TestPanel& panel = this->panel();
    Texture pictures[] = {{"green", Image(4, 4, Green)}, {"blue", Image(4, 4, Blue)}};
    std::string text;
    int step = 0;
    Painted& label = panel.add({-80, 40}, [&](Brush& brush) {
        TextLayout layout;
        layout.set(text, {.size = 61}, {});
        brush.text(layout, {0, 0});
        brush.texture(&pictures[step % 2], {0, -90, 20, 20});
    });
    // Each step leaves the texture of a picture bound. The letters of the next step must not be uploaded into it.
    for (const char* next : {"I", "J", "L", "■■"}) {
        text = next;
        step++;
        label.repaint();
        World::run(6);
    }
    Rect ink = inkOf(shown().part(0, 0, 320, 90), Background);
    EXPECT_GT(ink.width, 80);
}

TEST_F(Canvases, TextHasColoursAndOutline) {
    TestPanel& panel = this->panel();
    panel.add({-80, 40}, [&](Brush& brush) {
        TextLayout layout;
        layout.set("[00FF00]■[-]■", {.size = 60}, {});
        brush.text(layout, {0, 0},
                   {.color = White,
                    .lowerColor = Red,
                    .effect = TextEffect::Outline,
                    .effectColor = Blue,
                    .effectDistance = {4, 4}});
    });
    World::frame(0.1);
    Image image = shown();
    Rect all = inkOf(image, Background);
    auto row = static_cast<int>(all.centre().y);
    expectColor(image, static_cast<int>(all.x) + 2, row, Blue);
    expectColor(image, static_cast<int>(all.x + all.width * 0.25f), row, Green);
    Color upper = image.color(static_cast<int>(all.x + all.width * 0.75f), image.height - 1 - row - 18);
    Color lower = image.color(static_cast<int>(all.x + all.width * 0.75f), image.height - 1 - row + 18);
    EXPECT_GT(upper.g, lower.g + 0.3f);
    EXPECT_EQ(upper.r, 1);
}

} // namespace
