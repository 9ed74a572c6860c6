#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"

namespace engine {

// Texts that people write by hand. Words are cut at blanks; quotes and brackets hold a word together,
// brackets also across lines. What follows a lone # is a comment.

// Takes the next word, with its quotes, off the line. Empty: the line is over, and rest stands before its
// end.
std::string_view takeWord(std::string_view& rest); // FormatError
std::string_view takeWordAcrossLines(std::string_view& rest);

std::string withoutQuotes(std::string_view word); // \n, \" and \\ in quotes mean what they mean everywhere

struct TextLine {
    int number = 0; // from 1, for messages
    int indent = 0; // blanks before it; a tab counts four
    struct Word {
        std::string text; // without quotes
        bool quoted = false;

        // "length=1.5" as a key and its value; a word without "=" is all key.
        std::string_view key() const;
        std::string_view value() const;
    };
    std::vector<Word> words;
};

// All lines that are not empty.
std::vector<TextLine> readLines(std::string_view text); // FormatError: "3: a quote without an end"

int takeIndent(std::string_view& rest);
void takeLineEnd(std::string_view& rest); // with the comment before it

} // namespace engine
