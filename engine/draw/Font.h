#pragma once

#include <memory>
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

    // Files by name, looked for in the content's folder "fonts" and among the fonts of the system. "" stands for the
    // languages that have no chain of their own.
    void setFiles(std::string language, std::vector<std::string> files);
    void setBytes(std::string language, std::string bytes); // before the chain of that language

    static Font& title();
    static Font& body();

    // The language that texts are shown in, by its English name: "Korean", "English", "Japanese", "ChineseSimplified".
    // Chinese, Japanese and Korean write some of the same characters in different shapes.
    static void setLanguage(std::string language);
    static const std::string& language();

private:
    friend class Typesetter;
    struct Chain { std::string language; std::vector<std::string> files; std::vector<Face*> faces; bool open = false; };
    const std::vector<Face*>& faces() const;
    mutable std::vector<Chain> chains;
};

} // namespace engine
