#include "engine/draw/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Face.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

FT_Library library() {
    static FT_Library only = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return only;
}

// ---- Finding files ----

std::vector<std::filesystem::path> folders() {
    std::vector<std::filesystem::path> list{"content/fonts"};
    if (const char* home = std::getenv("HOME")) list.push_back(std::filesystem::path(home) / ".local/share/fonts");
    const char* shared = std::getenv("XDG_DATA_DIRS");
    for (const std::string& folder : split(shared && *shared ? shared : "/usr/local/share:/usr/share", ':'))
        if (!folder.empty()) list.push_back(std::filesystem::path(folder) / "fonts");
    return list;
}

// Returns the paths of all font files by file name. Fonts of the game's content replace system fonts of the same name.
const std::map<std::string, std::string>& files() {
    static const auto all = [] {
        std::map<std::string, std::string> found;
        for (const auto& folder : folders()) {
            std::error_code error;
            auto options = std::filesystem::directory_options::skip_permission_denied;
            for (std::filesystem::recursive_directory_iterator at(folder, options, error), end; !error && at != end;
                 at.increment(error))
                found.emplace(at->path().filename().string(), at->path().string());
        }
        return found;
    }();
    return all;
}

// ---- Faces ----

constexpr float Ideographs = 0.86f; // height to which Chinese and Korean characters are scaled, in em

Face* finish(std::unique_ptr<Face> face, hb_blob_t* blob, int index, float ideographs) {
    static uint32_t lastNumber = 0;
    unsigned length = 0;
    const char* data = hb_blob_get_data(blob, &length);
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(data), static_cast<FT_Long>(length), index,
                           &face->outlines) != 0 ||
        !FT_IS_SCALABLE(face->outlines)) {
        hb_blob_destroy(blob);
        return nullptr;
    }
    hb_face_t* shaped = hb_face_create(blob, static_cast<unsigned>(index));
    face->shaping = hb_font_create(shaped);
    face->unitsPerEm = static_cast<float>(hb_face_get_upem(shaped));
    hb_face_destroy(shaped); // releases this reference only: face->shaping keeps the object alive
    hb_blob_destroy(blob);
    face->number = ++lastNumber;

    // Scales the face so that letters of different faces fit together. Its Korean or Chinese characters get a height of
    // `ideographs` em; if the face has none, its capitals get 0.72 em. The middle of these characters is moved to 0.36
    // em above the base line.
    auto height = [&](char32_t letter) {
        hb_glyph_extents_t box{};
        uint32_t glyph = face->glyph(letter);
        if (glyph == 0 || !hb_font_get_glyph_extents(face->shaping, glyph, &box)) return std::pair(0.0f, 0.0f);
        float top = static_cast<float>(box.y_bearing), bottom = top + static_cast<float>(box.height);
        return std::pair((top - bottom) / face->unitsPerEm, (top + bottom) / 2 / face->unitsPerEm);
    };
    for (auto [letter, wanted] : {std::pair(U'뮬', ideographs), std::pair(U'圆', ideographs), std::pair(U'H', 0.72f)}) {
        auto [high, middle] = height(letter);
        if (high <= 0.1f) continue;
        face->size = std::clamp(wanted / high, 0.8f, 1.3f);
        face->lift = 0.36f - middle * face->size;
        break;
    }
    return face.release();
}

} // namespace

uint32_t Face::glyph(char32_t character) const {
    uint32_t found = 0;
    if (!hb_font_get_nominal_glyph(shaping, character, &found)) return 0;
    if (character < 0x2E80 || character == 0x3000) return found;
    // Some faces list Chinese characters for which they have only an empty glyph. These count as missing.
    hb_glyph_extents_t box{};
    return hb_font_get_glyph_extents(shaping, found, &box) && box.width != 0 ? found : 0;
}

// All faces that were opened, by file name and height of ideographs, or by a hash of the file's content. A null face
// means that there is no such font. Faces are never closed, since text layouts keep pointers to them.
static std::map<std::string, Face*>& known() {
    static auto& all = *new std::map<std::string, Face*>;
    return all;
}

Face* Face::open(const std::string& file, float ideographs) {
    auto [at, isNew] = known().emplace(format("{0} {1}", file, ideographs), nullptr);
    if (!isNew) return at->second;
    size_t mark = file.find('#');
    auto found = files().find(file.substr(0, mark));
    if (found != files().end()) {
        hb_blob_t* blob = hb_blob_create_from_file(found->second.c_str());
        at->second = finish(std::make_unique<Face>(), blob,
                            mark == std::string::npos ? 0 : toIntOr(file.substr(mark + 1), 0), ideographs);
    }
    if (!at->second) log::warning("There is no font \"{0}\"", file);
    return at->second;
}

Face* Face::fromBytes(std::string bytes) {
    auto [at, isNew] = known().emplace(format("{0} {1}", bytes.size(), std::hash<std::string>()(bytes)), nullptr);
    if (!isNew) return at->second;
    auto face = std::make_unique<Face>();
    face->bytes = std::move(bytes);
    hb_blob_t* blob = hb_blob_create(face->bytes.data(), static_cast<unsigned>(face->bytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    return at->second = finish(std::move(face), blob, 0, Ideographs);
}

Face& Face::missing() {
    static Face& only = *[] {
        auto* face = new Face;
        face->shaping = hb_font_get_empty();
        return face;
    }();
    return only;
}

// ---- Fonts ----

static uint32_t changeCount = 1;
static std::string current = "English";

Font::Font(std::string name, std::string content) : Asset(std::move(name)) {
    changeCount++;
    if (content.find('=') == content.npos || content.find('\0') != content.npos) {
        own = Face::fromBytes(std::move(content));
        if (!own) log::error("The font \"{0}\" cannot be read", this->name());
        return;
    }
    for (const std::string& line : split(content, '\n')) {
        size_t sign = line.find('=');
        if (sign == line.npos) continue;
        Chain& chain = chains.emplace_back(Chain{std::string(trimmed(std::string_view(line).substr(0, sign))), {}});
        for (const std::string& file : split(line.substr(sign + 1), ',')) chain.files.emplace_back(trimmed(file));
    }
}
Font::~Font() { changeCount++; }

const Font::Chain* Font::chainFor(std::string_view language) const {
    const Chain* common = nullptr;
    for (const Chain& chain : chains) {
        if (equalsIgnoringCase(chain.language, language)) return &chain;
        if (chain.language == "*") common = &chain;
    }
    return common;
}

const std::vector<Face*>& Font::faces() const {
    if (openedAt == changeCount) return opened;
    // Titles stand on buttons and ribbons that are made for the height of capitals, so their ideographs are smaller.
    const float ideographs = this == &title() ? 0.8f : Ideographs;
    opened.clear();
    auto add = [&](Face* face) {
        if (face && !std::ranges::count(opened, face)) opened.push_back(face);
    };
    for (const Font* font : {this, &std::as_const(body())}) {
        if (font->own) add(font->own);
        for (const Chain* chain : {font->chainFor(current), font->chainFor("*")})
            if (chain)
                for (const std::string& file : chain->files) add(Face::open(file, ideographs));
    }
    if (opened.empty()) opened.push_back(&Face::missing());
    openedAt = changeCount;
    return opened;
}

void Font::setLanguage(std::string language) {
    if (equalsIgnoringCase(language, current)) return;
    current = std::move(language);
    changeCount++;
}
const std::string& Font::language() { return current; }
uint32_t Font::changes() { return changeCount; }

// ---- Built-in fonts ----

namespace {

// The Noto collection holds, in this order, Japanese, Korean, simplified and traditional Chinese. Its characters are
// used if the faces before it lack them. DejaVu has the letters of many more languages: Polish, Turkish, Hebrew,
// Arabic.
constexpr const char* Body = R"(
    * = AveriaSansGWF-Bold.ttf, NotoSansCJK-Bold.ttc#1, DejaVuSans-Bold.ttf
    Japanese = AveriaSansGWF-Bold.ttf, NotoSansCJK-Bold.ttc#0
    Chinese = AveriaSansGWF-Bold.ttf, NotoSansCJK-Bold.ttc#2
    ChineseSimplified = AveriaSansGWF-Bold.ttf, NotoSansCJK-Bold.ttc#2
    ChineseTraditional = AveriaSansGWF-Bold.ttf, NotoSansCJK-Bold.ttc#3
)";
constexpr const char* Title = R"(
    * = AveriaSerifGWF-Bold.ttf, DejaVuSerif-Bold.ttf
    Korean = AveriaSerifGWF-Bold.ttf, BMJUA_ttf.ttf
    Japanese = AveriaSerifGWF-Bold.ttf, ReggaeOne-Regular.ttf
)";

struct BuiltInFonts : ContentSource {
    std::optional<std::string> read(const std::string& path) const override {
        if (path == "fonts/body.font") return Body;
        if (path == "fonts/title.font") return Title;
        return {};
    }
    std::vector<std::string> paths() const override { return {"fonts/body.font", "fonts/title.font"}; }
};

[[maybe_unused]] const bool enlisted = (content::add(std::make_shared<BuiltInFonts>()), true);
const AssetKind fonts("font", "fonts", {".font", ".ttf", ".otf", ".ttc"},
                      [](std::string name, std::string bytes, const ContentSource&) {
                          return std::make_unique<Font>(std::move(name), std::move(bytes));
                      });

Font& always(const char* name, Ref<Font>& known) {
    if (!known) known = loadAsset<Font>(name);
    return *known;
}

} // namespace

Font& Font::body() {
    static Ref<Font> known;
    return always("body", known);
}

Font& Font::title() {
    static Ref<Font> known;
    return always("title", known);
}

} // namespace engine
