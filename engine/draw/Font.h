#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

struct Face;

// A typeface for labels. It has a list of font files for each language. A character is taken from the first file that
// has it, then from the files of the body font; if all lack it, a box is shown.
//
// The fonts "title" (headings, hero names, important numbers) and "body" (everything else) always exist. Content
// replaces them or adds others with a file in its folder "fonts": either a font file such as "title.ttf", or a text
// such as "title.font", which lists font files for each language:
//     Korean = Jua.ttf, Noto.ttc#1     ("#1" is the second face of a collection)
//     * = Averia.ttf                   (all other languages)
// These files are searched in content/fonts and among the system's fonts.
class Font : public Asset {
public:
    static constexpr const char* kind = "font";

    Font(std::string name, std::string content); // the bytes of a font file, or a text that lists font files
    ~Font() override;

    static Font& title();
    static Font& body();

    // Sets the language of the texts by its English name: "Korean", "English", "Japanese", "ChineseSimplified". Each
    // language has its own font files, since Chinese, Japanese and Korean draw some common characters differently.
    static void setLanguage(std::string language);
    static const std::string& language();

    // Returns the faces that are searched for a character, in this order. There is at least one.
    const std::vector<Face*>& faces() const;
    static uint32_t changes(); // a number that grows when texts have to be laid out again

private:
    struct Chain {
        std::string language;
        std::vector<std::string> files;
    };
    const Chain* chainFor(std::string_view language) const;

    std::vector<Chain> chains;
    Face* own = nullptr; // replaces `chains` if the font was made from a single font file
    mutable std::vector<Face*> opened;
    mutable uint32_t openedAt = 0;
};

} // namespace engine
