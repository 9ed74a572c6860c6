#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/places/PlacePiece.h"
#include "client/places/PlaceShapes.h"
#include "client/places/Soil.h"

namespace game {

// The merged shapes of all pieces of a place. Each PlaceShapes becomes one mesh.
struct PlaceMeshes {
    SOIL soil = toEnum<SOIL>("Forest");
    PlaceShapes solid;  // back faces are not drawn
    PlaceShapes leaves; // leaves, cloth and other thin things, drawn from both sides
    PlaceShapes grass;  // casts no shadow
    PlaceShapes far;    // distant things, which cast no shadow
    PlaceShapes lights; // windows, embers and other things that glow
    PlaceShapes signs;  // glowing symbols on stones; PlaceGround::signs can tint them at any time
    PlaceShapes shafts;
    PlaceShapes water;  // mirrors the sky
    struct Spot {
        Vector3 at;
        float reach;
    };
    std::vector<Spot> spots; // points around which the ground is darker, since something stands there
    Vector3 origin; // position of the PlaceGround in the world
};

void build(PlaceMeshes& into, const PlacePiece& piece); // adds piece.count copies, spread around the piece's position
void buildAlone(PlaceMeshes& into, const PlacePiece& piece); // adds a single copy of the piece at 0,0,0

struct PieceColors {
    Color dark, light;
};

constexpr Color glowing{1, 1, 1, 0}; // for PlaceShapes::shade(): makes shapes glow

// Base of the source files in client/places/pieces. Each kind of piece is a function there, and a line in the table at
// the end: its name in scenes, the function, and its usual height and width.
//
//     struct Houses : PieceBuilder {
//         void well() {
//             solid.paint(dark("5E6670"), light("B4BCC0"));
//             solid.tube({{width / 2, {0, 0, 0}}, {width / 2, {0, height, 0}}}, 12);
//             spot(width);
//         }
//     };
//     const PieceKinds kinds{
//         {"Well", &Houses::well, 0.9f, 1.6f},
//     };
//
// The function builds one copy of a piece at 0,0,0, with its front towards the camera, along -z. build() then moves the
// copy to its position. If the order of shapes or random numbers in the function changes, all pieces of its kind look
// different.
struct PieceBuilder {
    using Ring = PlaceShapes::Ring;

    PieceBuilder(PlaceMeshes& into, const PlacePiece& piece, float usualHeight, float usualWidth);

    PlaceMeshes& into;
    const PlacePiece& piece;
    const float height, width; // from the scene, or else the usual ones of the kind
    PlaceShapes &solid = into.solid, &leaves = into.leaves, &far = into.far, &lights = into.lights;
    PlaceShapes glow; // glows like `lights`, but fades into the fog

    // Return the colour that the scene gives the piece, or else the usual one.
    Color dark(const char* usual) const { return piece.dark.a > 0 ? piece.dark : tinted(usual); }
    Color light(const char* usual) const { return piece.light.a > 0 ? piece.light : tinted(usual); }
    PieceColors colorsOf(const char* usualDark, const char* usualLight) const {
        return {dark(usualDark), light(usualLight)};
    }
    PieceColors ownStone() const; // colours of stone; darker indoors, unless the scene gives others

    void beam(Vector3 from, Vector3 to, float thick);
    void block(Vector3 at, Vector3 half, Quaternion turn = {}, float bright = 1); // a worn block in ownStone() colours
    void hewn(Vector3 at, Vector3 half, Quaternion turn, Color low, Color high); // a smooth stone of random brightness
    void shine(Vector3 at, Vector3 half, Color color, Quaternion turn = {}); // a box that glows
    void pennant(Vector3 at, float length, float high, Color cloth); // a flag that flies to the right of `at`
    void spot(float reach, Vector3 at = {}) { into.spots.push_back({at, reach}); } // darkens the ground around `at`

    void finish();
};

// How build() chooses the height at which a piece stands.
enum class Stands {
    OnGround,
    AtItsHeight,
    WhereItLikes // the kind's function is called once, and positions all `count` copies itself
};

// Registers the kinds of pieces of a source file. PieceBuilder has an example.
struct PieceKinds {
    struct Kind {
        template <class Theme>
        Kind(const char* name, void (Theme::*make)(), float height = 0, float width = 0,
             Stands stands = Stands::OnGround)
            : name(name), stands(stands), make([=](PlaceMeshes& into, const PlacePiece& piece) {
                  Theme builder{{into, piece, height, width}};
                  (builder.*make)();
                  builder.finish();
              }) {}
        std::string name;
        // Seed for the random numbers of this kind. Computed in advance, because seedOf() creates an engine::Name,
        // which background threads must not do.
        uint64_t seed = seedOf(name);
        Stands stands;
        // Builds one copy of the piece at 0,0,0. If `stands` is WhereItLikes, builds all copies at their positions.
        std::function<void(PlaceMeshes&, const PlacePiece&)> make;

    private:
        static uint64_t seedOf(const std::string& kind);
    };
    PieceKinds(std::initializer_list<Kind> kinds);
};

// Chooses random positions for the copies of a piece. next() returns the position of the next copy, relative to the
// PlaceGround.
class Scatter {
public:
    Scatter(const PlaceMeshes& into, const PlacePiece& piece);
    Vector3 next();
    Random random;

private:
    const PlacePiece& piece;
    Vector3 middle;
    int done = 0;
};

} // namespace game
