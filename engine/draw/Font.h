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
// Two are always there: "title" for headings, names of heroes and numbers that matter, "body" for all else.
class Font : public Asset {
public:
    static constexpr const char* kind = "font";

    explicit Font(std::string name);
    Font(std::string name, std::string bytes); // a font file that ships with the content, for all languages
    ~Font() override;

    // Files by name, looked for in content/fonts and among the fonts of the system; "name.ttc#2" means the third face
    // of a collection. "" stands for the languages that have no chain of their own.
    void setFiles(std::string language, std::vector<std::string> files);
    void setBytes(std::string language, std::string bytes); // goes before the files of that language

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
        Face* own = nullptr;
    };
    Chain& chain(const std::string& language);
    const Chain* chainFor(const std::string& language) const;

    std::vector<Chain> chains;
    mutable std::vector<Face*> opened;
    mutable uint32_t openedAt = 0;
};

} // namespace engine
