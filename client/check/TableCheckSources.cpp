// Checks that the text keys in the game's source code have texts.
#include "client/check/TableCheck.h"
#include "client/data/UtilTexts.h"
#include "engine/base/Text.h"

namespace game {
namespace {

struct Literal {
    std::string text;
    int line;
    bool isBeginning; // the code appends something to it
    bool isOptional; // this or the next statement calls Localization::has(), so the text may be missing
};

// Returns all texts in double quotes outside of comments.
std::vector<Literal> literalsIn(std::string_view source) {
    std::vector<Literal> literals;
    int line = 1;
    size_t at = 0;
    const auto skipTo = [&](std::string_view end) { // moves `at` behind the next `end`
        const size_t found = std::min(source.find(end, at), source.size());
        line += static_cast<int>(std::count(source.begin() + static_cast<std::ptrdiff_t>(at),
                                            source.begin() + static_cast<std::ptrdiff_t>(found), '\n'));
        at = std::min(found + end.size(), source.size());
    };
    while (at < source.size()) {
        const std::string_view rest = source.substr(at);
        if (rest.starts_with("//")) {
            at = std::min(source.find('\n', at), source.size());
        } else if (rest.starts_with("/*")) {
            skipTo("*/");
        } else if (rest.starts_with("R\"")) {
            const size_t open = std::max<size_t>(std::min(rest.find('('), rest.size()), 2);
            at += open;
            skipTo(")" + std::string(rest.substr(2, open - 2)) + "\"");
        } else if (rest[0] == '\'') {
            // Skips '\n', 'a', or the apostrophe in 1'000.
            at += rest.starts_with("'\\") ? 4 : rest.size() > 2 && rest[2] == '\'' ? 3 : 1;
        } else if (rest[0] == '"') {
            Literal literal{"", line, false, false};
            for (at++; at < source.size() && source[at] != '"' && source[at] != '\n'; at++) {
                if (source[at] == '\\') literal.text += source[at++];
                if (at < source.size()) literal.text += source[at];
            }
            const size_t next = source.find_first_not_of(" \n", ++at);
            literal.isBeginning = next != std::string_view::npos && source[next] == '+';
            const size_t end = source.find(';', std::min(source.find(';', at), source.size() - 1) + 1);
            literal.isOptional = source.substr(at, end - at).find("Localization::has(") != std::string_view::npos;
            literals.push_back(literal);
        } else {
            if (rest[0] == '\n') line++;
            at++;
        }
    }
    return literals;
}

// Whether a key fits to a pattern, in which "{0}" and "{1:D2}" stand for any text.
bool fits(std::string_view key, std::string_view pattern) {
    const size_t open = pattern.find('{');
    if (open == std::string_view::npos) return key == pattern;
    if (!key.starts_with(pattern.substr(0, open))) return false;
    const size_t close = std::min(pattern.find('}', open), pattern.size() - 1);
    for (size_t from = open; from <= key.size(); from++)
        if (fits(key.substr(from), pattern.substr(close + 1))) return true;
    return false;
}

bool isKey(std::string_view text) {
    const std::string_view name = text.substr(0, text.find('_'));
    return name.size() < text.size() && text.find(' ') == std::string_view::npos &&
           (name.starts_with("Text") || name == "Error" || name == "Err" || name == "ERR") &&
           std::ranges::all_of(name, [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); });
}

} // namespace

// Reports literals that look like the key of a text, but for which there is no text. If the code appends something to a
// literal, at least one key must begin with it.
void TableCheck::checkSources() {
    if (!code) return;
    for (auto& file : code->paths()) {
        if (!file.ends_with(".cpp") && !file.ends_with(".h")) continue;
        for (auto& [text, line, isBeginning, isOptional] : literalsIn(code->read(file).value_or(""))) {
            if (!isKey(text) || isOptional) continue;
            const std::string pattern = isBeginning || text.ends_with('_') ? text + "{}" : text;
            const auto fault = [&](const std::string& what) { faults.insert({"client/" + file, line, what}); };
            if (pattern.find('{') != std::string::npos) {
                if (std::ranges::none_of(textKeys, [&](auto& key) { return fits(key, pattern); }))
                    fault("no text has a key such as " + replaced(pattern, "{}", "..."));
            } else if (!Localization::has(text)) {
                // An error code of the server such as "ERR_LEAVE_USER" usually has the text key "Error_ERR_LEAVE_USER".
                const std::string refusal = UtilFunctions::RefusalKey(text);
                if (refusal == text || refusal == "Error_Refused") fault(text + " has no text");
            }
        }
    }
}

} // namespace game
