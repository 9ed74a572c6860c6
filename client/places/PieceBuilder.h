#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/places/PlacePiece.h"
#include "client/places/PlaceShapes.h"
#include "client/places/Soil.h"

namespace game {

// What a place is merged into. Each becomes one mesh with a material of its own.
struct PlaceMeshes {
    SOIL soil = toEnum<SOIL>("Forest");
    PlaceShapes solid;  // seen from outside
    PlaceShapes leaves; // leaves and cloth, seen from both sides
    PlaceShapes grass;  // casts no shadow
    PlaceShapes far;    // distant things, without shadows too
    PlaceShapes lights; // shine by themselves: windows, embers
    PlaceShapes signs;  // too, in the colour that the place gives them at that moment
    PlaceShapes shafts;
    PlaceShapes water;  // flat, mirrors the sky
    struct Spot {
        Vector3 at;
        float reach;
    };
    std::vector<Spot> spots; // the ground is darker around these
    Vector3 origin; // of the ground in the world
};

void build(PlaceMeshes& into, const PlacePiece& piece); // all of them, where the scene has them
void buildAlone(PlaceMeshes& into, const PlacePiece& piece); // one, around 0,0,0

struct PieceColors {
    Color dark, light;
};

constexpr Color glowing{1, 1, 1, 0}; // shapes shaded with it shine by themselves

// Base of the sources in client/places/pieces. Each kind of piece is a function there, and a line in the table at the end:
// its name in scenes, the function, and its usual height and width.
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
// A piece stands on 0,0,0 and looks towards the camera, along -z. It is moved to its place afterwards. Another order of
// random numbers or shapes changes how all pieces of its kind look.
struct PieceBuilder {
    using Ring = PlaceShapes::Ring;

    PieceBuilder(PlaceMeshes& into, const PlacePiece& piece, float usualHeight, float usualWidth);

    PlaceMeshes& into;
    const PlacePiece& piece;
    const float height, width; // what the scene says, or as usual for the kind
    PlaceShapes &solid = into.solid, &leaves = into.leaves, &far = into.far, &lights = into.lights;
    PlaceShapes glow; // lights that fade into the fog

    // The colours that the scene gives, or else these.
    Color dark(const char* usual) const { return piece.dark.a > 0 ? piece.dark : tinted(usual); }
    Color light(const char* usual) const { return piece.light.a > 0 ? piece.light : tinted(usual); }
    PieceColors colorsOf(const char* usualDark, const char* usualLight) const {
        return {dark(usualDark), light(usualLight)};
    }
    PieceColors ownStone() const; // as the walls of this soil are

    void beam(Vector3 from, Vector3 to, float thick);
    void block(Vector3 at, Vector3 half, Quaternion turn = {}, float bright = 1); // of its own stone, with worn edges
    void hewn(Vector3 at, Vector3 half, Quaternion turn, Color low, Color high); // a smooth one; each differs a little
    void shine(Vector3 at, Vector3 half, Color color, Quaternion turn = {}); // a box of light
    void pennant(Vector3 at, float length, float high, Color cloth); // blows to the right
    void spot(float reach, Vector3 at = {}) { into.spots.push_back({at, reach}); } // darkens the ground

    void finish();
};

// How a piece is brought to where the scene has it.
enum class Stands {
    OnGround,
    AtItsHeight,
    WhereItLikes // its function is called once and puts all of them into the place, by a Scatter
};

// The kinds of a source.
struct PieceKinds {
    struct Kind {
        template <class Theme>
        Kind(const char* name, void (Theme::*make)(), float height = 0, float width = 0,
             Stands stands = Stands::OnGround)
            : name(name), stands(stands), make([=](PlaceMeshes& into, const PlacePiece& piece) {
                  Theme one{{into, piece, height, width}};
                  (one.*make)();
                  one.finish();
              }) {}
        std::string name;
        uint64_t start = startOf(name); // of its random numbers; the threads that build places cannot make names
        Stands stands;
        std::function<void(PlaceMeshes&, const PlacePiece&)> make; // around 0,0,0

    private:
        static uint64_t startOf(const std::string& kind);
    };
    PieceKinds(std::initializer_list<Kind> kinds);
};

// Where each piece of an object stands, from the middle of the ground.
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
