#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"

namespace engine {

// Functions for text files that are written by hand, such as templates. Words end at blanks, except in quotes and
// brackets; brackets can span lines. A "#" that is a word of its own starts a comment.

// Removes the next word from `rest` and returns it with its quotes. At the end of a line, takeWord returns an empty
// word, but takeWordAcrossLines continues in the next line.
std::string_view takeWord(std::string_view& rest); // throws a FormatError if a quote or bracket is not closed
std::string_view takeWordAcrossLines(std::string_view& rest);

std::string withoutQuotes(std::string_view word); // also replaces \n, \" and \\ within the quotes

struct TextLine {
    int number = 0; // counted from 1
    int indent = 0; // leading blanks; a tab counts as four
    struct Word {
        std::string text; // without quotes
        bool quoted = false;

        // "length=1.5" has the key "length" and the value "1.5". A word without "=", or in quotes, is only a key.
        std::string_view key() const;
        std::string_view value() const;
    };
    std::vector<Word> words;
};

// Returns all lines that contain words. Throws a FormatError with the line number: "3: a quote without an end".
std::vector<TextLine> readLines(std::string_view text);

int takeIndent(std::string_view& rest);
void takeLineEnd(std::string_view& rest); // removes the rest of the line, including a comment

} // namespace engine
