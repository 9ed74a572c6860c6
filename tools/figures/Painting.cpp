/*
 * Paints the picture that covers a figure: upright colour strips in the upper rows and the face
 * below them. paint() starts from an image in the skin colour, shades the strips pixel by pixel
 * and then hands the image to game::paintFace(), with a look that lookOf() derives from the
 * recipe's face words. Sizes come from FigurePicture and the strip order from Recipe, so both must
 * agree with whatever reads the picture.
 */
#include "tools/figures/Painting.h"

#include <cmath>

#include "client/presentation/FacePainting.h"
#include "engine/base/Number.h"

using namespace engine;
using game::FaceLook, game::FigurePicture;

// Eyes and mouth are chosen independently, and the brows follow from both. Words that are not
// tested here have no effect, and a recipe without face words keeps the defaults of FaceLook.
static FaceLook lookOf(const Recipe& recipe) {
    const auto& words = recipe.face;
    FaceLook look;
    // The order decides when several words are given: glowing wins over fierce, and fierce over
    // calm.
    if (words.contains("glowing")) look.eyes = FaceLook::Glowing;
    else if (words.contains("fierce")) look.eyes = FaceLook::Fierce;
    else if (words.contains("calm")) look.eyes = FaceLook::Calm;
    // Again the first match wins, so fangs together with grin gives fangs.
    if (words.contains("fangs")) look.mouth = FaceLook::Fangs;
    else if (words.contains("grin")) look.mouth = FaceLook::Grin;
    else if (words.contains("firm")) look.mouth = FaceLook::Firm;
    // One of the two signs is enough. Calm eyes with fangs still count as a monster and so get
    // drawn brows.
    const bool isMonster = look.eyes == FaceLook::Glowing || look.mouth == FaceLook::Fangs;
    if (words.contains("fierce") || isMonster) look.brows = FaceLook::Drawn;
    return look;
}

// The colours come separately from the recipe, which only supplies the face words here.
// `colors.strip` is indexed by the strip constants of Recipe.
Image paint(const Recipe& recipe, const Recipe::Colors& colors) {
    constexpr int above = FigurePicture::Size - FigurePicture::Face;
    // The loops below do not touch the face rows, so there paintFace() starts from this skin
    // colour.
    Image image(FigurePicture::Size, FigurePicture::Size, colors.strip[Recipe::Skin]);
    for (int y = 0; y < above; y++) // the rows above the face: a strip for each colour
        for (int x = 0; x < FigurePicture::Size; x++) {
            // Runs from 1 in the top row down to 1 / above in the last one, and never reaches 0.
            // With 4 rows it would be 1, 0.75, 0.5 and 0.25. Without the cast, the integer
            // division would give 0 in each row and the shading would vanish.
            float up = 1 - static_cast<float>(y) / above;
            // Columns to the right of the last full strip belong to the last strip. With strips 3
            // wide and 3 of them, x = 9 gives 9 / 3 = 3, which is limited to 2; otherwise the
            // index would run past the colours.
            int strip = std::min(x / FigurePicture::Strip, static_cast<int>(Recipe::StripCount) - 1);
            // The glow strip is blended towards white, by half in the top row and less further
            // down, instead of getting the shading of the other strips.
            Color color = strip == Recipe::Glow ? mix(colors.strip[strip], {1, 1, 1, 1}, up * 0.5f)
                                                : game::shaded(colors.strip[strip], up);
            uint8_t* to = image.at(x, y);
            // Clamped before the conversion, since a shade above 1 would not fit into a byte: 1.2
            // * 255 = 306 would wrap to 50 and turn a bright spot dark. Rounding makes 0.5 into
            // 128, where a plain cast would give 127.
            to[0] = static_cast<uint8_t>(std::lround(clamp01(color.r) * 255));
            to[1] = static_cast<uint8_t>(std::lround(clamp01(color.g) * 255));
            to[2] = static_cast<uint8_t>(std::lround(clamp01(color.b) * 255));
        }
    // The four colours are told apart only by their position, and all have the same type, so a
    // swapped pair would compile and paint the wrong parts.
    game::paintFace(image, lookOf(recipe),
                    {colors.strip[Recipe::Skin], colors.strip[Recipe::Hair], colors.strip[Recipe::Dark],
                     colors.strip[Recipe::Eyes]});
    return image;
}
