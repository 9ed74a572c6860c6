#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

struct Face;

// A typeface for labels. It has a list of font files for each language; a character is shown by the first file that has
// it, then by the files of the body font, else as a box.
//
// "title" (headings, hero names, important numbers) and "body" (everything else) always exist. Content replaces them or
// adds fonts with a file in its folder "fonts": a font file of that name, or a text "title.font" with files per
// language:
//     Korean = Jua.ttf, Noto.ttc#1     ("#1" is the second face of a collection)
//     * = Averia.ttf                   (all other languages)
// These files are searched in content/fonts and among the system's fonts.
class Font : public Asset {
public:
    static constexpr const char* kind = "font";

    Font(std::string name, std::string content); // a font file, or a text as above
    ~Font() override;

    static Font& title();
    static Font& body();

    // The language of the texts by its English name: "Korean", "English", "Japanese", "ChineseSimplified". Chinese,
    // Japanese and Korean draw some common characters differently.
    static void setLanguage(std::string language);
    static const std::string& language();

    // The faces to try for a character, in order; never empty.
    const std::vector<Face*>& faces() const;
    static uint32_t changes(); // grows when texts have to be laid out again

private:
    struct Chain {
        std::string language;
        std::vector<std::string> files;
    };
    const Chain* chainFor(std::string_view language) const;

    std::vector<Chain> chains;
    Face* own = nullptr; // from its own font file
    mutable std::vector<Face*> opened;
    mutable uint32_t openedAt = 0;
};

} // namespace engine
