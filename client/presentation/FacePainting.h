#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/draw/Image.h"

namespace game {

// The layout of a character's only texture. The face is at the lower left. Above it stands a vertical strip for each
// colour, which runs from light at its top to dark at its bottom. The last pixel stores which eyes, mouth and brows
// were painted.
struct FigurePicture {
    static constexpr int Size = 512, Face = 352, Strip = 32; // pixels
    enum Strips { Skin, Hair, Main, Second, Trim, Metal, Leather, Dark, White, Glow, Wood, Eyes, StripCount };
};

struct FaceColors {
    Color skin, hair, dark, eyes;
};
struct FaceLook {
    enum Eyes : uint8_t { Bright, Calm, Fierce, Glowing, Closed, Laughing, Startled, Peering };
    enum Mouth : uint8_t { Smile, Grin, Fangs, Firm, Open, Frown };
    enum Brows : uint8_t { Level, Drawn, High, Worried };
    Eyes eyes = Bright;
    Mouth mouth = Smile;
    Brows brows = Level;
};

ENUM(FACE_MOOD, Plain, Talking, Laughing, Startled, Worried, Angry, Content, Sneezing, Drowsy)
ENUM(FACE_MOVE, None, Speaks, Blinks) // what a face does for a moment, in any mood

Color shaded(Color color, float up); // up: from 0 (in the shade, tinted violet) to 1 (in the light, tinted warm)
void paintFace(Image& picture, const FaceLook& look, const FaceColors& colors);
// Returns a copy of a character's texture, with the face for this mood and movement. Returns an empty image if
// `picture` isn't a character's texture.
Image inMood(const Image& picture, FACE_MOOD mood, FACE_MOVE move = FACE_MOVE::None);

} // namespace game
