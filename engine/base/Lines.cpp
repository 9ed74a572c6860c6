#include "engine/base/Lines.h"


namespace engine {
namespace {

bool isBlank(char c) { return c == ' ' || c == '\t' || c == '\r'; }

bool beginsComment(std::string_view line, size_t at) {
    return line[at] == '#' && (at == 0 || isBlank(line[at - 1])) && (at + 1 == line.size() || isBlank(line[at + 1]));
}

TextLine::Word readWord(std::string_view line, size_t& at) {
    TextLine::Word word;
    word.quoted = line[at] == '"';
    int depth = 0;
    bool inside = false; // quotes
    for (; at < line.size(); at++) {
        char c = line[at];
        if (inside && c == '\\' && at + 1 < line.size()) {
            char next = line[++at];
            word.text += next == 'n' ? '\n' : next;
            continue;
        }
        if (c == '"') {
            inside = !inside;
            continue;
        }
        if (!inside) {
            if (depth == 0 && isBlank(c)) break;
            depth += c == '(' || c == '{' || c == '[' ? 1 : c == ')' || c == '}' || c == ']' ? -1 : 0;
        }
        word.text += c;
    }
    if (inside) throw FormatError("a quote without an end");
    if (depth != 0) throw FormatError("a bracket without its partner");
    return word;
}

} // namespace

std::string_view TextLine::Word::key() const {
    return quoted ? std::string_view(text) : std::string_view(text).substr(0, text.find('='));
}

std::string_view TextLine::Word::value() const {
    size_t sign = quoted ? std::string::npos : text.find('=');
    return sign == std::string::npos ? std::string_view() : std::string_view(text).substr(sign + 1);
}

std::vector<TextLine> readLines(std::string_view text) {
    std::vector<TextLine> lines;
    for (int number = 1; !text.empty(); number++) {
        size_t end = text.find('\n');
        std::string_view line = text.substr(0, end);
        text = end == std::string_view::npos ? std::string_view() : text.substr(end + 1);
        TextLine read{.number = number};
        size_t at = 0;
        for (; at < line.size() && isBlank(line[at]); at++) read.indent += line[at] == '\t' ? 4 : 1;
        try {
            while (at < line.size() && !beginsComment(line, at)) {
                if (isBlank(line[at])) at++;
                else read.words.push_back(readWord(line, at));
            }
        } catch (const FormatError& error) {
            throw FormatError(std::to_string(number) + ": " + error.what());
        }
        if (!read.words.empty()) lines.push_back(std::move(read));
    }
    return lines;
}

} // namespace engine
