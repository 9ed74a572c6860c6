#include "engine/draw/Glyphs.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <cmath>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/Device.h"
#include "engine/draw/Face.h"

namespace engine {
namespace {

constexpr int PageSize = 2048;
constexpr int MostPages = 6; // maximum number of textures; a single screen needs fewer, but long chats may fill them

// A row of letters with about the same height. Rows fill the pages, which are textures.
struct Row {
    int page, top, height, used;
};

std::vector<std::unique_ptr<CoverageTexture>> pages;
std::vector<Row> rows;
std::vector<int> filled; // used height of each page
std::unordered_map<uint64_t, Glyphs::Picture> known;
uint32_t generationNumber = 1;

bool findRoom(int width, int height, int& page, int& x, int& y) {
    height = (height + 3) / 4 * 4;
    for (Row& row : rows)
        if (row.height == height && row.used + width <= PageSize) {
            page = row.page, x = row.used, y = row.top;
            row.used += width;
            return true;
        }
    size_t last = 0;
    while (last < filled.size() && filled[last] + height > PageSize) last++;
    if (last == filled.size()) {
        if (last == MostPages) return false;
        if (pages.size() == last) pages.push_back(std::make_unique<CoverageTexture>("letters", PageSize, PageSize));
        filled.push_back(0);
    }
    page = static_cast<int>(last), x = 0, y = filled[last];
    rows.push_back({page, y, height, width});
    filled[last] += height;
    return true;
}

uint64_t keyOf(const Face& face, uint32_t glyph, const Glyphs::Look& look) {
    // 12 bits for the face, 20 for the glyph, 14 for the size, 9 for the outline, 2 for the shift, 2 for the style
    auto size = static_cast<uint64_t>(look.size * 16), outline = static_cast<uint64_t>(look.outline * 8),
         shift = static_cast<uint64_t>(look.shift * 4);
    return uint64_t{face.number & 0xFFF} << 52 | uint64_t{glyph & 0xFFFFF} << 32 | (size & 0x3FFF) << 18 |
           (outline & 0x1FF) << 9 | (shift & 3) << 2 | uint64_t{look.bold} << 1 | uint64_t{look.italic};
}

Glyphs::Picture keep(const FT_Bitmap& bitmap, int left, int top) {
    Glyphs::Picture picture;
    constexpr int gap = 1; // free pixels around each letter, so that scaled letters do not show parts of others
    auto width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    int page, x, y;
    if (width == 0 || height == 0 || width + 2 * gap > PageSize || height + 2 * gap > PageSize) return picture;
    if (!findRoom(width + 2 * gap, height + 2 * gap, page, x, y)) {
        Glyphs::forget();
        findRoom(width + 2 * gap, height + 2 * gap, page, x, y);
    }
    pages[static_cast<size_t>(page)]->write(x + gap, y + gap, width, height, bitmap.buffer, bitmap.pitch);
    constexpr float texel = 1.0f / PageSize;
    // The picture includes half of the gap, so that the letter's edge stays smooth when the text is turned or scaled.
    picture.texture = pages[static_cast<size_t>(page)].get();
    picture.left = static_cast<float>(left) - 0.5f;
    picture.lower = static_cast<float>(top - height) - 0.5f;
    picture.width = static_cast<float>(width + 1);
    picture.height = static_cast<float>(height + 1);
    picture.u = (static_cast<float>(x + gap) - 0.5f) * texel;
    picture.v = (static_cast<float>(y + gap) - 0.5f) * texel;
    picture.uWidth = picture.width * texel;
    picture.vHeight = picture.height * texel;
    return picture;
}

Glyphs::Picture draw(const Face& face, uint32_t number, const Glyphs::Look& look) {
    FT_Set_Char_Size(face.outlines, 0, static_cast<FT_F26Dot6>(std::lround(look.size * face.size * 64)), 72, 72);
    if (FT_Load_Glyph(face.outlines, number, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0) return {};
    FT_GlyphSlot slot = face.outlines->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return {};
    if (look.bold) FT_Outline_Embolden(&slot->outline, static_cast<FT_Pos>(look.size * 64 / 24));
    if (look.italic) {
        FT_Matrix lean{0x10000, 0x3800, 0, 0x10000};
        FT_Outline_Transform(&slot->outline, &lean);
    }
    FT_Outline_Translate(&slot->outline, static_cast<FT_Pos>(look.shift * 64), 0);
    FT_Glyph glyph;
    if (FT_Get_Glyph(slot, &glyph) != 0) return {};
    if (look.outline > 0) {
        static FT_Stroker stroker = [&] {
            FT_Stroker made = nullptr;
            FT_Stroker_New(slot->library, &made);
            return made;
        }();
        FT_Stroker_Set(stroker, static_cast<FT_Fixed>(look.outline * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    }
    Glyphs::Picture picture;
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        auto bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
        picture = keep(bitmap->bitmap, bitmap->left, bitmap->top);
    }
    FT_Done_Glyph(glyph);
    return picture;
}

} // namespace

const Glyphs::Picture& Glyphs::picture(const Face& face, uint32_t glyph, const Look& look) {
    uint64_t key = keyOf(face, glyph, look);
    auto at = known.find(key);
    if (at != known.end()) return at->second;
    Picture picture = draw(face, glyph, look); // clears `known` if the textures are full
    return known[key] = picture;
}

uint32_t Glyphs::generation() { return generationNumber; }

void Glyphs::forget() {
    known.clear();
    rows.clear();
    filled.clear();
    for (auto& page : pages) page->clear();
    generationNumber++;
}

} // namespace engine
