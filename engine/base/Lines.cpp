#include "engine/base/Lines.h"

#include <algorithm>

namespace engine {
namespace {

bool isBlank(char c) { return c == ' ' || c == '\t' || c == '\r'; }
bool isBlankOrEnd(char c) { return isBlank(c) || c == '\n'; }

bool beginsComment(std::string_view text, size_t at) {
    return text[at] == '#' && (at == 0 || isBlankOrEnd(text[at - 1])) &&
           (at + 1 == text.size() || isBlankOrEnd(text[at + 1]));
}

size_t lineEnd(std::string_view text, size_t at) { return std::min(text.find('\n', at), text.size()); }

size_t quoteEnd(std::string_view text, size_t at) {
    for (at++; at < text.size() && text[at] != '\n'; at++) {
        if (text[at] == '"') return at;
        if (text[at] == '\\') at++;
    }
    throw FormatError("a quote without an end");
}

size_t wordEnd(std::string_view text, size_t at) {
    int depth = 0;
    for (; at < text.size(); at++) {
        char c = text[at];
        if (depth == 0 && isBlankOrEnd(c)) break;
        if (c == '"') at = quoteEnd(text, at);
        else if (beginsComment(text, at)) at = lineEnd(text, at);
        else if (c == '(' || c == '{' || c == '[') depth++;
        else if ((c == ')' || c == '}' || c == ']') && --depth < 0) break;
    }
    if (depth != 0) throw FormatError("a bracket without its partner");
    return at;
}

std::string_view take(std::string_view& rest, bool acrossLines) {
    size_t at = 0;
    while (at < rest.size()) {
        if (isBlank(rest[at]) || (acrossLines && rest[at] == '\n')) at++;
        else if (acrossLines && beginsComment(rest, at)) at = lineEnd(rest, at);
        else break;
    }
    rest.remove_prefix(at);
    if (rest.empty() || rest[0] == '\n' || beginsComment(rest, 0)) return {};
    std::string_view word = rest.substr(0, wordEnd(rest, 0));
    rest.remove_prefix(word.size());
    return word;
}

} // namespace

std::string_view takeWord(std::string_view& rest) { return take(rest, false); }
std::string_view takeWordAcrossLines(std::string_view& rest) { return take(rest, true); }

std::string withoutQuotes(std::string_view word) {
    if (word.find('"') == word.npos) return std::string(word);
    std::string text;
    bool inside = false;
    for (size_t i = 0; i < word.size(); i++) {
        if (word[i] == '"') inside = !inside;
        else if (!inside || word[i] != '\\' || i + 1 == word.size()) text += word[i];
        else text += word[++i] == 'n' ? '\n' : word[i];
    }
    return text;
}

std::string_view TextLine::Word::key() const {
    return quoted ? std::string_view(text) : std::string_view(text).substr(0, text.find('='));
}

std::string_view TextLine::Word::value() const {
    size_t sign = quoted ? std::string::npos : text.find('=');
    return sign == std::string::npos ? std::string_view() : std::string_view(text).substr(sign + 1);
}

int takeIndent(std::string_view& rest) {
    int indent = 0;
    size_t at = 0;
    for (; at < rest.size() && isBlank(rest[at]); at++) indent += rest[at] == '\t' ? 4 : 1;
    rest.remove_prefix(at);
    return indent;
}

void takeLineEnd(std::string_view& rest) { rest.remove_prefix(std::min(lineEnd(rest, 0) + 1, rest.size())); }

std::vector<TextLine> readLines(std::string_view text) {
    std::vector<TextLine> lines;
    int number = 1;
    for (std::string_view rest = text; !rest.empty();) {
        std::string_view from = rest;
        TextLine line{.number = number, .indent = takeIndent(rest)};
        try {
            for (auto word = takeWord(rest); !word.empty(); word = takeWord(rest))
                line.words.push_back({withoutQuotes(word), word[0] == '"'});
        } catch (const FormatError& error) {
            throw FormatError(std::to_string(number) + ": " + error.what());
        }
        takeLineEnd(rest);
        number +=
            static_cast<int>(std::count(from.begin(), from.end() - static_cast<std::ptrdiff_t>(rest.size()), '\n'));
        if (!line.words.empty()) lines.push_back(std::move(line));
    }
    return lines;
}

} // namespace engine
