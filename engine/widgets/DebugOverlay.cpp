/*
 * Draws labels, lines, buttons and windows that must be requested anew in each frame. The calls
 * convert positions to units of the UIRoot and append to the shared state. OverlayPicture takes
 * the lists over in onLateFrame, repaints only if they differ from the last ones, and empties
 * them, so what is not requested again vanishes. Buttons and windows read the pointer during the
 * call itself and return their result at once.
 */
#include "engine/widgets/DebugOverlay.h"

#include <vector>

#include "engine/core/World.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/TextLayout.h"
#include "engine/input/Input.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {
namespace {

constexpr float TitleHeight = 24;

// One text with an optional box behind it. The comparison decides whether the overlay is painted
// again.
struct Piece {
    Rect place; // in units of the UIRoot, from the upper left corner of the screen
    std::string text;
    float size;
    bool bold, centred;
    Color color, ground;
    bool operator==(const Piece&) const = default;
};

struct Line {
    Vector2 from, to;
    Color color;
    bool operator==(const Line&) const = default;
};

struct State {
    std::vector<Piece> pieces;
    std::vector<Line> lines;
    // The layout is the screen size in which callers give positions. The corner is the upper left
    // corner of the window being filled.
    Vector2 layout{1280, 720}, corner;
    Vector2 downAt{-1, -1}; // value of pointer() at the last press
    int draggedWindow = 0;
    Ref<Object> shown;
};
State state;

class OverlayPicture : public Widget {
public:
    std::vector<Piece> pieces;
    std::vector<Line> lines;

    void onLateFrame() override {
        if (pieces != state.pieces || lines != state.lines) {
            pieces = state.pieces;
            lines = state.lines;
            redraw();
        }
        state.pieces.clear();
        state.lines.clear();
        state.corner = {};
        // The layout lasts for one frame, so callers with another size must set it each time.
        state.layout = {1280, 720};
    }
    void paint(Brush& brush, const Rect& all, Color) override {
        const float pixel = all.height / static_cast<float>(std::max(Graphics::height(), 1));
        for (const Line& line : lines) {
            const Vector2 along = (line.to - line.from).normalized(), corner{all.x, all.y};
            // This is at right angles to the line. From (0, 0) to (10, 0) it is (0, 1) if a pixel
            // is at most one unit, so the line reaches from -1 to 1 and is 2 units thick.
            const Vector2 side = Vector2{-along.y, along.x} * std::max(pixel, 1.0f);
            const Vector2 places[] = {line.from - side, line.from + side, line.to + side, line.to - side};
            Brush::Corner corners[4];
            for (int i = 0; i < 4; i++) {
                const Vector2 place = places[i] + corner;
                corners[i] = {{place.x, place.y, 0}, {0.5f, 0.5f}, line.color};
            }
            brush.quad(&Texture::white(), corners);
        }
        for (const Piece& piece : pieces) {
            // Pieces count from the top, the brush from the bottom. In an area from 0 to 720, a
            // piece at y = 10 with height 20 gets the lower edge 720 - 30 = 690.
            Rect place{all.x + piece.place.x, all.top() - piece.place.top(), piece.place.width, piece.place.height};
            if (piece.ground.a > 0) brush.box(place, piece.ground);
            TextLayout text;
            text.set(piece.text,
                     {.size = piece.size,
                      .bold = piece.bold,
                      .align = piece.centred ? TextAlign::Centre : TextAlign::Left,
                      .overflow = TextOverflow::Clamp},
                     {place.width, 0});
            float room = piece.centred ? (place.height - text.size().y) / 2 : 0;
            brush.text(text, {place.x, place.top() - room}, {.color = piece.color, .effect = TextEffect::Shadow});
        }
    }
};

// Creates the overlay with a camera and a layer of its own. If a camera of the scene drew the overlay too, its letters
// could be rendered at a size that suits only that camera.
void wake() {
    if (state.shown) return;
    Object& root = World::make("Debug overlay");
    root.transform().setLocalPosition({0, -2000, 0});
    root.add<UIRoot>();
    root.keep();
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.orthographic = true;
    camera.nearPlane = -1;
    camera.farPlane = 1;
    camera.depth = 1000;
    camera.clearsColor = false;
    camera.layers = {"UIDebug"};
    root.addChild("Picture").add<OverlayPicture>().touchable = false;
    root.setLayerBelow(layerNumber("UIDebug"));
    state.shown = root;
}

Vector2 screenSize() { return state.shown->component<UIRoot>()->size(); }

Rect onScreen(const Rect& place) {
    // With a UIRoot of 1920 by 1080 and the default layout, the scale is 1.5. Then x = 20 in a
    // window at 100 becomes (20 + 100) * 1.5 = 180.
    Vector2 size = screenSize(), scale{size.x / state.layout.x, size.y / state.layout.y};
    return {(place.x + state.corner.x) * scale.x, (place.y + state.corner.y) * scale.y, place.width * scale.x,
            place.height * scale.y};
}

OverlayPicture& picture() {
    wake();
    auto* picture = state.shown->below<OverlayPicture>();
    picture->width = static_cast<int>(screenSize().x);
    picture->height = static_cast<int>(screenSize().y);
    return *picture;
}

void add(const Rect& place, const std::string& text, float size, bool bold, bool centred, Color color, Color ground) {
    // Must come first, since screenSize() needs the object that this creates.
    picture();
    state.pieces.push_back(
        {onScreen(place), text, size * screenSize().y / state.layout.y, bold, centred, color, ground});
}

Vector2 pointer() { // in units of the UIRoot, from the upper left corner of the screen
    float unit = screenSize().y / static_cast<float>(std::max(Graphics::height(), 1));
    Vector2 at = Input::pointer() * unit;
    return {at.x, screenSize().y - at.y};
}

[[maybe_unused]] const bool enlisted = (World::addReset([] { state = State(); }), true);

} // namespace

void DebugOverlay::layout(float width, float height) { state.layout = {std::max(width, 1.0f), std::max(height, 1.0f)}; }

void DebugOverlay::label(const Rect& place, const std::string& text, float size, bool bold, Color color) {
    add(place, text, size, bold, false, color, {0, 0, 0, 0});
}

void DebugOverlay::line(Vector3 from, Vector3 to, Color color) {
    const Camera* camera = Camera::main();
    if (!camera) return;
    const Vector3 start = camera->worldToScreen(from), end = camera->worldToScreen(to);
    if (start.z <= 0 || end.z <= 0) return; // behind the camera
    picture();
    const float unit = screenSize().y / static_cast<float>(std::max(Graphics::height(), 1));
    // Unlike pieces, lines keep y counting upwards, as paint() expects.
    state.lines.push_back({start.xy() * unit, end.xy() * unit, color});
}

bool DebugOverlay::button(const Rect& place, const std::string& text) {
    wake();
    Rect there = onScreen(place);
    bool isOver = there.contains(pointer());
    if (Input::pointerWentDown()) state.downAt = pointer();
    bool isDown = Input::pointerIsDown() && there.contains(state.downAt);
    add(place, text, 18, true, true, {}, isDown ? Color{0.15f, 0.3f, 0.33f, 0.9f} : Color{0.06f, 0.15f, 0.18f, 0.85f});
    // A click needs both the press and the release inside the button. Dragging onto it from
    // outside does nothing.
    return isOver && Input::pointerWentUp() && there.contains(state.downAt);
}

// Returns the place after dragging. It is not stored here, so the caller must pass it in again in
// the next frame.
Rect DebugOverlay::window(int id, const Rect& wanted, const std::string& title, const std::function<void()>& content) {
    wake();
    Rect place = wanted;
    Rect bar = onScreen({place.x, place.y, place.width, TitleHeight});
    if (Input::pointerWentDown() && bar.contains(pointer())) state.draggedWindow = id;
    else if (!Input::pointerIsDown()) state.draggedWindow = 0;
    // The id 0 stands for no window, so a window with this id cannot be dragged.
    if (state.draggedWindow == id && id != 0) {
        auto height = static_cast<float>(std::max(Graphics::height(), 1)),
             width = static_cast<float>(std::max(Graphics::width(), 1));
        // Converts pixels to layout units: 15 pixels on a screen 1920 wide are 10 units in a
        // layout of 1280. Below, y is subtracted because it counts downwards in the layout.
        place.x += Input::pointerMoved().x / width * state.layout.x;
        place.y -= Input::pointerMoved().y / height * state.layout.y;
    }
    // Background and title are added before the content, since later pieces are painted over
    // earlier ones.
    add(place, "", 1, false, false, {}, {0.04f, 0.1f, 0.12f, 0.8f});
    add({place.x, place.y, place.width, TitleHeight}, title, 16, true, true, {}, {0.06f, 0.25f, 0.28f, 0.95f});
    if (content) {
        // The corners of nested windows add up. The content starts at the top of the title bar, so
        // it must leave TitleHeight free to keep the title visible.
        Vector2 before = std::exchange(state.corner, state.corner + Vector2{place.x, place.y});
        content();
        state.corner = before;
    }
    return place;
}

} // namespace engine
