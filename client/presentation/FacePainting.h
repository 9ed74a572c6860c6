#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/draw/Image.h"

namespace game {

// The one picture of a figure: its face at the lower left, and above it a strip for each colour that runs from light above
// to deep below. Its last pixel tells which eyes, mouth and brows were painted.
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

Color shaded(Color color, float up); // light falls warm from above, shade leans to violet
void paintFace(Image& picture, const FaceLook& look, const FaceColors& colors);
// The same figure; an empty image if the picture is none of a figure.
Image inMood(const Image& picture, FACE_MOOD mood, FACE_MOVE move = FACE_MOVE::None);

} // namespace game
