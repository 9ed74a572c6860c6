#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"

namespace engine {

// One line of a text that people write by hand, cut at blanks. Quotes and brackets hold a word together, and the quotes
// around a whole word are gone. What follows a lone # is a comment; empty lines are left out.
struct TextLine {
    int number = 0; // from 1, for messages
    int indent = 0; // blanks before it; a tab counts four
    struct Word {
        std::string text;
        bool quoted = false;

        // "length=1.5" as a key and its value; a word without "=" is all key.
        std::string_view key() const;
        std::string_view value() const;
    };
    std::vector<Word> words;
};

std::vector<TextLine> readLines(std::string_view text); // FormatError: "3: a quote without an end"

} // namespace engine
