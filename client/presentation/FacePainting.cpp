/*
 * Paints faces into character textures and repaints them for a mood and a movement. A Brush fills
 * shapes, which are functions that return how far inside a position lies; later fills cover
 * earlier ones, so the order of the calls matters. inMood reads the character's look from the last
 * pixel and its colours from strips in the texture, changes the look, and lets paintFace paint it
 * on a copy. paintFace stores the look in the last pixel again, so both must agree on that format.
 */
#include "client/presentation/FacePainting.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/base/Number.h"

namespace game {

// The given colour itself appears at up = 0.55; below that it turns towards a purplish shadow,
// above it towards a warm highlight. For example, up = 0.65 lies 0.10 / 0.45 = 22% of the way to
// the highlight.
Color shaded(Color color, float up) {
    Color deep = mix(color * Color{0.80f, 0.72f, 0.82f, 1}, {0.30f, 0.18f, 0.36f, 1}, 0.10f);
    Color high = mix(color, {1, 0.97f, 0.88f, 1}, 0.16f);
    return up < 0.55f ? mix(deep, color, up / 0.55f) : mix(color, high, (up - 0.55f) / 0.45f);
}

namespace {

// Paints the face in a character's texture. Positions run from -1 to 1: x from left to right, y upwards.
class Brush {
public:
    explicit Brush(Image& on) : on(on) {}

    // Returns how far inside a shape a position lies, in the same units as positions. Negative: outside.
    using Shape = std::function<float(float x, float y)>;
    using Tint = std::function<Color(float x, float y)>;

    void fill(const Shape& shape, const Tint& tint) {
        constexpr int block = 16; // pixels; blocks far from the shape are skipped as a whole
        constexpr float reach = 1.5f * block / FigurePicture::Face;
        for (int top = 0; top < FigurePicture::Face; top += block)
            for (int left = 0; left < FigurePicture::Face; left += block) {
                // A pixel is 2 / Face wide, so reach is 12 pixels. The farthest pixel of a block
                // is 11.3 pixels from the tested point, and the soft edge adds 0.55. A shape's
                // value must therefore not change much faster than the distance moved, or blocks
                // that it touches would be skipped.
                if (shape(placeOf(left + block / 2), placeOf(top + block / 2)) < -reach) continue;
                for (int y = top; y < std::min(top + block, FigurePicture::Face); y++)
                    for (int x = left; x < std::min(left + block, FigurePicture::Face); x++) dot(x, y, shape, tint);
            }
    }
    void fill(const Shape& shape, Color color) {
        fill(shape, [=](float, float) { return color; });
    }

    // Fills the whole face. The colour depends only on the height.
    void ground(const std::function<Color(float y)>& tint) {
        for (int y = 0; y < FigurePicture::Face; y++) {
            const Color color = tint(placeOf(y));
            // Needs values from 0 to 1, because anything larger doesn't fit into a byte.
            const auto part = [](float value) { return static_cast<uint8_t>(std::lround(value * 255)); };
            const uint8_t r = part(color.r), g = part(color.g), b = part(color.b);
            // y counts upwards from the image's last row. Whole rows of the face area are
            // overwritten, which removes an earlier face; the fourth byte, alpha, stays.
            uint8_t* to = on.at(0, FigurePicture::Size - 1 - y);
            for (int x = 0; x < FigurePicture::Face; x++, to += 4) to[0] = r, to[1] = g, to[2] = b;
        }
    }

    // `turned` is in degrees, counterclockwise. The result is 0 on the edge and the smaller radius
    // at the centre. With radii 0.2 and 0.1, a point 0.1 to the right of the centre gives (1 -
    // 0.5) * 0.1 = 0.05.
    static Shape oval(float cx, float cy, float rx, float ry, float turned = 0) {
        float s = std::sin(turned * 0.0174533f), c = std::cos(turned * 0.0174533f);
        return [=](float x, float y) {
            float dx = x - cx, dy = y - cy, u = (dx * c + dy * s) / rx, v = (dy * c - dx * s) / ry;
            return (1 - std::sqrt(u * u + v * v)) * std::min(rx, ry);
        };
    }
    // A curved stroke that becomes thinner towards its ends. rise: how much higher its middle is.
    static Shape bow(float x1, float y1, float x2, float y2, float rise, float thick) {
        // The term 4 * share * (1 - share) is 0 at both ends and 1 in the middle, which makes a
        // parabola. Dividing by the root with the slope turns the vertical distance into the
        // distance from the line. `thick` is half of the stroke's thickness in the middle; the
        // ends have 35% of it. x1 may be greater than x2, as it is for the left brow, but they
        // must differ.
        return [=](float x, float y) {
            float share = clamp01((x - x1) / (x2 - x1));
            float line = y1 + (y2 - y1) * share + rise * 4 * share * (1 - share);
            float slope = ((y2 - y1) + rise * 4 * (1 - 2 * share)) / (x2 - x1);
            float beside = std::max(std::min(x1, x2) - x, x - std::max(x1, x2));
            float width = thick * (0.35f + 0.65f * std::sqrt(4 * share * (1 - share)));
            return std::min(width - std::abs(y - line) / std::sqrt(1 + slope * slope), width * 0.4f - beside);
        };
    }
    static Shape both(Shape a, Shape b) {
        // The smaller value decides, so a position is inside if it is inside both shapes.
        return [=](float x, float y) { return std::min(a(x, y), b(x, y)); };
    }
    static Shape below(float cx, float cy, float slope) { // the area below a line, for eyelids
        return [=](float x, float y) { return (cy + (x - cx) * slope - y) / std::sqrt(1 + slope * slope); };
    }

private:
    // Uses the pixel's centre, which makes the range symmetric: the first pixel gives -1 + 1 /
    // Face, the last 1 - 1 / Face.
    static float placeOf(int pixel) { return (static_cast<float>(pixel) + 0.5f) / FigurePicture::Face * 2 - 1; }
    void dot(int x, int y, const Shape& shape, const Tint& tint) {
        // The edge is blended over 1.1 pixels: cover is 0.5 exactly on the edge, and 1 from 0.55
        // pixels inside. Without this, edges would look jagged.
        constexpr float soft = 2.2f / FigurePicture::Face;
        const float px = placeOf(x), py = placeOf(y), cover = clamp01(shape(px, py) / soft + 0.5f);
        if (cover <= 0) return;
        const Color color = tint(px, py);
        uint8_t* to = on.at(x, FigurePicture::Size - 1 - y);
        const float parts[] = {color.r, color.g, color.b};
        for (int i = 0; i < 3; i++)
            to[i] = static_cast<uint8_t>(std::lround(mix(static_cast<float>(to[i]), parts[i] * 255, cover * color.a)));
    }
    Image& on;
};

// `side` is -1 for the eye on the left of the picture and 1 for the other. Offsets and slopes
// multiplied by it are mirrored.
void paintEye(Brush& brush, FaceLook::Eyes kind, const FaceColors& colors, float side) {
    const Color iris = colors.eyes, line = mix(colors.dark, {0.12f, 0.07f, 0.1f, 1}, 0.5f);
    const float x = 0.39f * side, y = -0.19f;
    if (kind == FaceLook::Glowing) {
        // The turn raises the outer corner of each eye.
        brush.fill(Brush::oval(x, y, 0.20f, 0.17f, 14 * side), line);
        brush.fill(Brush::oval(x, y, 0.145f, 0.115f, 14 * side), [=](float px, float py) {
            // Pale at the centre; the oval ends at 0.145, so the edge reaches about 97% of the
            // iris colour.
            float far = std::hypot(px - x, py - y) / 0.15f;
            return mix(Color{1, 1, 0.9f, 1}, iris, far);
        });
        return;
    }
    if (kind == FaceLook::Closed || kind == FaceLook::Laughing) {
        const bool laughs = kind == FaceLook::Laughing;
        // Both lids are a single stroke: the laughing one arches upwards, the closed one sags.
        const float at = y - (laughs ? 0.08f : 0.05f);
        brush.fill(Brush::bow(x - 0.19f, at, x + 0.19f, at, laughs ? 0.1f : -0.07f, 0.036f), line);
        return;
    }
    const bool fierce = kind == FaceLook::Fierce, calm = kind == FaceLook::Calm, startled = kind == FaceLook::Startled;
    // `high` is half the height of the eye. `small` shrinks the iris and pupil of a startled eye,
    // so that more white shows around them.
    const float high = fierce ? 0.21f : startled ? 0.3f : 0.275f, small = startled ? 0.62f : 1;
    // The line under which the eye is visible. For a fierce eye, it falls towards the nose; for a
    // calm one, it falls slightly outwards. At 0.5 it lies above the tallest eye, which ends at
    // 0.344, and cuts nothing off.
    Brush::Shape lid = Brush::below(x,
                                    y + (fierce ? 0.10f
                                         : calm ? 0.12f
                                                : 0.5f),
                                    fierce ? 0.45f * side
                                    : calm ? -0.1f * side
                                           : 0);
    auto within = [&](Brush::Shape shape) { return Brush::both(std::move(shape), lid); };
    // The white that follows covers most of this dark oval. A rim of 0.078 remains at the top and
    // almost none at the bottom, so it looks like lashes.
    brush.fill(within(Brush::oval(x, y + 0.018f, 0.205f, high + 0.026f)), line); // lashes
    brush.fill(within(Brush::oval(x - 0.004f * side, y - 0.022f, 0.18f, high - 0.012f)), Color{0.99f, 0.98f, 0.96f, 1});
    // Both irises sit slightly towards the nose.
    float ix = x - 0.022f * side, iy = y - 0.012f;
    brush.fill(within(Brush::oval(ix, iy, 0.14f * small, (high - 0.032f) * small)), [=](float, float py) {
        // Close to 0 at the bottom of the iris and close to 1 at its top, so the colour darkens
        // upwards, as if under the shadow of the lid.
        float up = clamp01((py - iy) / high * 0.5f + 0.5f);
        return mix(mix(iris, {1, 1, 1, 1}, 0.38f), iris * Color{0.42f, 0.38f, 0.5f, 1}, up);
    });
    brush.fill(within(Brush::oval(ix, iy + 0.02f * small, 0.066f * small, high * 0.46f * small)),
               iris * Color{0.16f, 0.13f, 0.2f, 1});
    brush.fill(Brush::oval(ix + 0.045f * small, iy + high * 0.36f * small, 0.044f * small, 0.052f * small),
               Color{1, 1, 1, 1}); // reflected light, on the same side of both eyes
    brush.fill(Brush::oval(ix - 0.04f * small, iy - high * 0.42f * small, 0.026f * small, 0.024f * small),
               Color{1, 1, 1, 0.85f});
    if (fierce || calm) { // the edge of the eyelid
        float slope = fierce ? 0.45f * side : -0.1f * side, at = fierce ? 0.10f : 0.12f;
        // Follows the same line as `lid` and is drawn last, over the cut edge of the eye.
        brush.fill(Brush::bow(x - 0.2f, y + at - 0.2f * slope, x + 0.2f, y + at + 0.2f * slope, 0.012f, 0.03f), line);
    }
}

void paintMouth(Brush& brush, FaceLook::Mouth kind, Color skin) {
    const Color lip = mix(skin * Color{0.55f, 0.34f, 0.34f, 1}, {0.35f, 0.1f, 0.12f, 1}, 0.4f);
    const Color inside = lip * Color{0.8f, 0.6f, 0.6f, 1}, tongue{0.93f, 0.45f, 0.42f, 1};
    const float y = -0.60f;
    if (kind == FaceLook::Grin || kind == FaceLook::Fangs) {
        const bool fangs = kind == FaceLook::Fangs;
        float wide = fangs ? 0.27f : 0.17f;
        // About the lower half of an oval, with a straight upper edge. The tongue and the teeth
        // are limited to this shape, so that they don't spill onto the skin.
        Brush::Shape open = Brush::both(Brush::oval(0, y + 0.03f, wide, 0.13f), Brush::below(0, y + 0.035f, 0));
        brush.fill(open, inside);
        brush.fill(Brush::both(open, Brush::oval(0, y - 0.10f, wide * 0.6f, 0.06f)), tongue);
        if (fangs) {
            for (float side : {-1.0f, 1.0f})
                brush.fill(
                    [=](float px, float py) { // a fang, which points down
                        float from = y + 0.04f - py;
                        // Half the width shrinks from 0.045 at the top to 0 at a depth of 0.1; at
                        // a depth of 0.05, it is 0.0225. The first term cuts the fang off at its
                        // upper edge.
                        return std::min(from, 0.045f * (1 - from / 0.1f) - std::abs(px - wide * 0.58f * side));
                    },
                    Color{1, 0.98f, 0.9f, 1});
        } else {
            // The upper teeth: the strip of the opening above y + 0.005, which is 0.03 high.
            brush.fill(Brush::both(open, [=](float, float py) { return py - (y + 0.005f); }), Color{1, 1, 0.98f, 1});
        }
    } else if (kind == FaceLook::Open) {
        const Brush::Shape open = Brush::oval(0, y - 0.01f, 0.085f, 0.105f);
        brush.fill(open, inside);
        brush.fill(Brush::both(open, Brush::oval(0, y - 0.09f, 0.06f, 0.05f)), tongue);
    } else if (kind == FaceLook::Frown) {
        brush.fill(Brush::bow(-0.11f, y - 0.03f, 0.11f, y - 0.03f, 0.05f, 0.02f), lip);
    } else if (kind == FaceLook::Firm) {
        brush.fill(Brush::bow(-0.09f, y, 0.09f, y, -0.008f, 0.018f), lip);
    } else {
        // A smile, also used for a kind that has no case above. The negative rise puts the middle
        // below the corners; the frown has a positive one.
        brush.fill(Brush::bow(-0.12f, y + 0.02f, 0.12f, y + 0.02f, -0.055f, 0.02f), lip);
    }
}

// The texture's last pixel stores which eyes, mouth and brows were painted: their numbers, multiplied by `step`.
constexpr int step = 20;

// The helpers `eyes` and `mouth` let glowing eyes and fangs survive a mood. Moods that name a
// mouth directly, such as Startled, replace even fangs.
FaceLook changed(FaceLook look, FACE_MOOD mood) {
    const bool glows = look.eyes == FaceLook::Glowing, bites = look.mouth == FaceLook::Fangs;
    const auto eyes = [&](FaceLook::Eyes wanted) { return glows ? look.eyes : wanted; };
    const auto mouth = [&](FaceLook::Mouth wanted) { return bites ? look.mouth : wanted; };
    switch (mood) {
        case FACE_MOOD::Plain: return look;
        case FACE_MOOD::Talking: return {look.eyes, mouth(FaceLook::Open), look.brows};
        case FACE_MOOD::Laughing: return {eyes(FaceLook::Laughing), mouth(FaceLook::Grin), FaceLook::High};
        case FACE_MOOD::Startled: return {eyes(FaceLook::Startled), FaceLook::Open, FaceLook::High};
        case FACE_MOOD::Worried: return {eyes(FaceLook::Bright), FaceLook::Frown, FaceLook::Worried};
        case FACE_MOOD::Angry: return {eyes(FaceLook::Fierce), mouth(FaceLook::Frown), FaceLook::Drawn};
        case FACE_MOOD::Content: return {eyes(FaceLook::Closed), mouth(FaceLook::Smile), FaceLook::Level};
        case FACE_MOOD::Sneezing: return {eyes(FaceLook::Closed), FaceLook::Open, FaceLook::Worried};
        case FACE_MOOD::Drowsy: return {eyes(FaceLook::Peering), mouth(FaceLook::Firm), FaceLook::Level};
    }
    // Reached with a value outside the enum; the look then stays as it is.
    return look;
}

FaceLook changed(FaceLook look, FACE_MOVE move) {
    if (move == FACE_MOVE::Speaks) look.mouth = FaceLook::Open;
    // Laughing eyes are already strokes and glowing ones have no lid, so neither blinks. Speaking,
    // in contrast, opens the mouth whatever its kind, fangs included.
    if (move == FACE_MOVE::Blinks && look.eyes != FaceLook::Glowing && look.eyes != FaceLook::Laughing)
        look.eyes = FaceLook::Closed;
    return look;
}

} // namespace

void paintFace(Image& picture, const FaceLook& look, const FaceColors& colors) {
    Brush brush(picture);
    const Color blood = mix(colors.skin, {0.93f, 0.35f, 0.32f, 1}, 0.55f);
    // Must come first, since it paints over the whole face area. The values run from about 0.58 to
    // 0.72, so the skin is a little brighter than its plain colour, most of all at the top.
    brush.ground([&](float y) { return shaded(colors.skin, 0.65f + y * 0.07f); });
    const bool monster = look.mouth == FaceLook::Fangs || look.eyes == FaceLook::Glowing;
    const Color brow = mix(colors.hair * Color{0.62f, 0.55f, 0.6f, 1}, colors.dark, 0.25f);
    // Indexed by look.brows, so the rows must follow the order of FaceLook::Brows. `inner` is the
    // height of the end at the nose; in the second row it is much lower than `outer`, which gives
    // a scowl.
    struct {
        float inner, outer, thick;
    } constexpr brows[] = {{0.225f, 0.205f, 0.03f},
                           {0.10f, 0.26f, 0.042f},
                           {0.29f, 0.27f, 0.03f},
                           {0.3f, 0.17f, 0.03f}};
    const auto& lie = brows[look.brows];
    for (float side : {-1.0f, 1.0f}) {
        if (!monster)
            brush.fill(Brush::oval(0.58f * side, -0.46f, 0.19f, 0.12f), [=](float x, float y) {
                float far = std::hypot((x - 0.58f * side) / 0.19f, (y + 0.46f) / 0.12f);
                // The blush has an opacity of 0.55 at its centre and fades to 0 at the oval's
                // edge, so no outline is visible.
                return blood.withAlpha(0.55f * clamp01(1 - far));
            });
        const bool peers = look.eyes == FaceLook::Peering; // one eye is open, the other closed
        // paintEye has no case for Peering, so it is resolved here into a different kind for each
        // eye.
        paintEye(brush, !peers ? look.eyes : side < 0 ? FaceLook::Calm : FaceLook::Closed, colors, side);
        brush.fill(Brush::bow(0.19f * side, lie.inner, 0.56f * side, lie.outer, 0.035f, lie.thick), brow);
    }
    paintMouth(brush, look.mouth, colors.skin);
    uint8_t* lastPixel = picture.at(FigurePicture::Size - 1, FigurePicture::Size - 1);
    // Read back by inMood through a division by `step`: number 3 is stored as 60, and values from
    // 60 to 79 give 3 again.
    lastPixel[0] = static_cast<uint8_t>(look.eyes * step);
    lastPixel[1] = static_cast<uint8_t>(look.mouth * step);
    lastPixel[2] = static_cast<uint8_t>(look.brows * step);
}

Image inMood(const Image& picture, FACE_MOOD mood, FACE_MOVE move) {
    if (picture.width != FigurePicture::Size || picture.height != FigurePicture::Size) return {};
    const uint8_t* lastPixel = picture.at(FigurePicture::Size - 1, FigurePicture::Size - 1);
    // Larger values can't come from paintFace, so the picture has no face, and the empty result
    // tells the caller so. The checks take Startled, Frown and Worried as the highest numbers of
    // their enums; a higher one would be rejected as well.
    if (lastPixel[0] > FaceLook::Startled * step || lastPixel[1] > FaceLook::Frown * step ||
        lastPixel[2] > FaceLook::Worried * step)
        return {};
    const FaceLook own{static_cast<FaceLook::Eyes>(lastPixel[0] / step),
                       static_cast<FaceLook::Mouth>(lastPixel[1] / step),
                       static_cast<FaceLook::Brows>(lastPixel[2] / step)};
    const auto colorOf = [&](FigurePicture::Strips strip) { // returns the strip's colour at medium brightness
        // The row lies 45% of the way through the part of the picture outside the face's rows, so
        // painting a face doesn't change the colours read here. The column is the middle of the
        // strip.
        constexpr int plain = (FigurePicture::Size - FigurePicture::Face) * 45 / 100;
        return picture.color(strip * FigurePicture::Strip + FigurePicture::Strip / 2, plain);
    };
    Image moved = picture;
    // The mood is applied before the movement, so that speaking or blinking acts on the face of
    // the mood. The result stores the changed look, so the next face must start from the original
    // picture: after a blink, the eyes would otherwise stay closed.
    paintFace(moved, changed(changed(own, mood), move),
              {colorOf(FigurePicture::Skin), colorOf(FigurePicture::Hair), colorOf(FigurePicture::Dark),
               colorOf(FigurePicture::Eyes)});
    return moved;
}

} // namespace game
