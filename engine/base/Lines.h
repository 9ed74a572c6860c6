#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"

namespace engine {

// Reads hand-written text files. Words end at blanks, except in quotes and brackets; brackets can span lines. A #
// before a blank starts a comment.

// Removes the next word from the line and returns it with its quotes. The result is empty at the end of the line.
std::string_view takeWord(std::string_view& rest); // throws FormatError
std::string_view takeWordAcrossLines(std::string_view& rest);

std::string withoutQuotes(std::string_view word); // resolves \n, \" and \\ in quotes

struct TextLine {
    int number = 0; // from 1
    int indent = 0; // leading blanks; a tab counts as four
    struct Word {
        std::string text; // without quotes
        bool quoted = false;

        // The parts of "length=1.5". A word without "=" is only a key.
        std::string_view key() const;
        std::string_view value() const;
    };
    std::vector<Word> words;
};

// Returns all lines that are not empty.
std::vector<TextLine> readLines(std::string_view text); // throws FormatError: "3: a quote without an end"

int takeIndent(std::string_view& rest);
void takeLineEnd(std::string_view& rest); // including the comment before it

} // namespace engine
