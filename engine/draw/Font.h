#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

struct Face;

// A typeface as labels ask for it. For each language it has a chain of font files; the first that has a character
// shows it, and the chains of the body font stand behind all others. A character that no file has shows a quiet box.
//
// Two are always there: "title" for headings, names of heroes and numbers that matter, "body" for all else. Content
// replaces one, or adds others, with a file in its folder "fonts": a font file of that name, or a text "title.font"
// that names files for each language:
//     Korean = Jua.ttf, Noto.ttc#1     ("#1": the second face of a collection)
//     * = Averia.ttf                   (all languages that have no line of their own)
// Such files are looked for in content/fonts and among the fonts of the system.
class Font : public Asset {
public:
    static constexpr const char* kind = "font";

    Font(std::string name, std::string content); // of a font file, or of a text as above
    ~Font() override;

    static Font& title();
    static Font& body();

    // The language that texts are shown in, by its English name: "Korean", "English", "Japanese", "ChineseSimplified".
    // Chinese, Japanese and Korean write some of the same characters in different shapes.
    static void setLanguage(std::string language);
    static const std::string& language();

    // The faces to try for a character, in order; never none.
    const std::vector<Face*>& faces() const;
    static uint32_t changes(); // grows when texts have to be laid out anew: another language, other files

private:
    struct Chain {
        std::string language;
        std::vector<std::string> files;
    };
    const Chain* chainFor(std::string_view language) const;

    std::vector<Chain> chains;
    Face* own = nullptr; // of its own font file
    mutable std::vector<Face*> opened;
    mutable uint32_t openedAt = 0;
};

} // namespace engine
