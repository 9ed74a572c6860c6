#include "engine/draw/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Face.h"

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

const std::map<std::string, std::string>& files() { // by name; content's own win
    static const auto all = [] {
        std::map<std::string, std::string> found;
        for (const auto& folder : folders()) {
            std::error_code error;
            auto options = std::filesystem::directory_options::skip_permission_denied;
            for (std::filesystem::recursive_directory_iterator at(folder, options, error), end; !error && at != end; at.increment(error))
                found.emplace(at->path().filename().string(), at->path().string());
        }
        return found;
    }();
    return all;
}

// ---- Faces ----

Face* finish(std::unique_ptr<Face> face, hb_blob_t* blob, int index) {
    static uint32_t lastNumber = 0;
    unsigned length = 0;
    const char* data = hb_blob_get_data(blob, &length);
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(data), static_cast<FT_Long>(length), index, &face->outlines) != 0 ||
        !FT_IS_SCALABLE(face->outlines)) {
        hb_blob_destroy(blob);
        return nullptr;
    }
    hb_face_t* shaped = hb_face_create(blob, static_cast<unsigned>(index));
    face->shaping = hb_font_create(shaped);
    face->unitsPerEm = static_cast<float>(hb_face_get_upem(shaped));
    hb_face_destroy(shaped); // the font keeps it, and the face keeps the blob
    hb_blob_destroy(blob);
    face->number = ++lastNumber;

    // A full letter is meant to be 0.86 em high, a capital 0.72, and its middle 0.36 above the base line, whatever the face.
    auto height = [&](char32_t letter) {
        hb_glyph_extents_t box{};
        uint32_t glyph = face->glyph(letter);
        if (glyph == 0 || !hb_font_get_glyph_extents(face->shaping, glyph, &box)) return std::pair(0.0f, 0.0f);
        float top = static_cast<float>(box.y_bearing), bottom = top + static_cast<float>(box.height);
        return std::pair((top - bottom) / face->unitsPerEm, (top + bottom) / 2 / face->unitsPerEm);
    };
    for (auto [letter, wanted] : {std::pair(U'뮬', 0.86f), std::pair(U'圆', 0.86f), std::pair(U'H', 0.72f)}) {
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
    return hb_font_get_nominal_glyph(shaping, character, &found) ? found : 0;
}

float Face::advance(uint32_t glyph) const { return static_cast<float>(hb_font_get_glyph_h_advance(shaping, glyph)) / unitsPerEm * size; }

Face* Face::open(const std::string& file) {
    static std::map<std::string, Face*> known;
    auto [at, isNew] = known.emplace(file, nullptr);
    if (!isNew) return at->second;
    size_t mark = file.find('#');
    auto found = files().find(file.substr(0, mark));
    if (found != files().end()) {
        hb_blob_t* blob = hb_blob_create_from_file(found->second.c_str());
        at->second = finish(std::make_unique<Face>(), blob, mark == std::string::npos ? 0 : toIntOr(file.substr(mark + 1), 0));
    }
    if (!at->second) log::warning("There is no font \"{0}\"", file);
    return at->second;
}

Face* Face::fromBytes(std::string bytes) {
    auto face = std::make_unique<Face>();
    face->bytes = std::move(bytes);
    hb_blob_t* blob = hb_blob_create(face->bytes.data(), static_cast<unsigned>(face->bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    return finish(std::move(face), blob, 0);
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

Font::Font(std::string name) : Asset(std::move(name)) {}
Font::Font(std::string name, std::string bytes) : Asset(std::move(name)) { setBytes("", std::move(bytes)); }
Font::~Font() = default;

Font::Chain& Font::chain(const std::string& language) {
    for (Chain& chain : chains)
        if (equalsIgnoringCase(chain.language, language)) return chain;
    return chains.emplace_back(Chain{language, {}, nullptr});
}

const Font::Chain* Font::chainFor(const std::string& language) const {
    const Chain* common = nullptr;
    for (const Chain& chain : chains) {
        if (equalsIgnoringCase(chain.language, language)) return &chain;
        if (chain.language.empty()) common = &chain;
    }
    return common;
}

void Font::setFiles(std::string language, std::vector<std::string> files) {
    chain(language).files = std::move(files);
    changeCount++;
}

void Font::setBytes(std::string language, std::string bytes) {
    Face* face = Face::fromBytes(std::move(bytes));
    if (!face) log::error("The font \"{0}\" cannot be read", name());
    chain(language).own = face;
    changeCount++;
}

const std::vector<Face*>& Font::faces() const {
    if (openedAt == changeCount) return opened;
    openedAt = changeCount;
    opened.clear();
    auto add = [&](const Chain* chain) {
        if (!chain) return;
        if (chain->own) opened.push_back(chain->own);
        for (const std::string& file : chain->files)
            if (Face* face = Face::open(file); face && !std::ranges::count(opened, face)) opened.push_back(face);
    };
    add(chainFor(current));
    add(chainFor(""));
    if (this != &body())
        for (Face* face : body().faces())
            if (!std::ranges::count(opened, face)) opened.push_back(face);
    if (opened.empty()) opened.push_back(&Face::missing());
    return opened;
}

void Font::setLanguage(std::string language) {
    if (equalsIgnoringCase(language, current)) return;
    current = std::move(language);
    changeCount++;
}
const std::string& Font::language() { return current; }
uint32_t Font::changes() { return changeCount; }

// Warm faces that stay readable on a phone. Noto's collection holds, in this order, Japanese, Korean, simplified and
// traditional Chinese; it steps in wherever a face lacks a character.
Font& Font::body() {
    static Font& only = *[] {
        auto* font = new Font("body");
        for (auto [language, noto] : {std::pair("", 1), std::pair("Japanese", 0), std::pair("Chinese", 2), std::pair("ChineseSimplified", 2),
                                      std::pair("ChineseTraditional", 3)})
            font->setFiles(language, {"AveriaSansGWF-Bold.ttf", "NotoSansCJK-Bold.ttc#" + std::to_string(noto)});
        return font;
    }();
    return only;
}

Font& Font::title() {
    static Font& only = *[] {
        auto* font = new Font("title");
        font->setFiles("", {"AveriaSerifGWF-Bold.ttf"});
        font->setFiles("Korean", {"AveriaSerifGWF-Bold.ttf", "BMJUA_ttf.ttf"});
        font->setFiles("Japanese", {"AveriaSerifGWF-Bold.ttf", "ReggaeOne-Regular.ttf"});
        return font;
    }();
    return only;
}

} // namespace engine
