#include "engine/widgets/Localization.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Font.h"
#include "engine/store/Settings.h"

namespace engine {

namespace {

struct Texts {
    // `keys` and `texts` refer to strings in `tables` and `rewritten`. A table that is merged again, as after each
    // login, is stored only once.
    std::unordered_set<std::string> tables;    // complete source texts of the merged tables
    std::unordered_set<std::string> rewritten; // decoded texts that contained escape sequences
    std::unordered_map<std::string_view, size_t> keys;
    std::vector<std::string> languages;
    std::vector<std::vector<std::string_view>> texts; // texts[language][index of the key]

    size_t numberOfLanguage(std::string_view name) {
        auto found = std::find(languages.begin(), languages.end(), name);
        if (found == languages.end()) {
            texts.emplace_back(keys.size());
            found = languages.insert(languages.end(), std::string(name));
        }
        return static_cast<size_t>(found - languages.begin());
    }
    std::string_view rewrite(std::string text) { return *rewritten.insert(std::move(text)).first; }
};
Texts known;

// Moves the first cell of `rest` to `cell`. Returns false if it was the last one of its line.
bool takeCell(std::string_view& rest, std::string_view& cell) {
    if (rest.starts_with('"')) {
        size_t close = rest.find('"', 1);
        bool pairs = false;
        while (close != std::string_view::npos && close + 1 < rest.size() && rest[close + 1] == '"') {
            pairs = true;
            close = rest.find('"', close + 2);
        }
        close = std::min(close, rest.size());
        cell = rest.substr(1, close - 1);
        if (pairs) cell = known.rewrite(replaced(cell, "\"\"", "\""));
        rest.remove_prefix(close);
        rest.remove_prefix(std::min(rest.find_first_of(",\n"), rest.size()));
    } else {
        size_t end = std::min(rest.find_first_of(",\n"), rest.size());
        cell = rest.substr(0, end);
        if (cell.ends_with('\r')) cell.remove_suffix(1);
        rest.remove_prefix(end);
    }
    if (cell.find("\\n") != std::string_view::npos) cell = known.rewrite(replaced(cell, "\\n", "\n"));
    bool more = rest.starts_with(',');
    if (!rest.empty()) rest.remove_prefix(1);
    return more;
}

} // namespace

void Localization::merge(std::string table) {
    std::string_view rest = *known.tables.insert(std::move(table)).first;
    if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3);

    std::string_view cell;
    std::vector<size_t> columns;
    for (bool more = takeCell(rest, cell); more;) {
        more = takeCell(rest, cell);
        columns.push_back(known.numberOfLanguage(trimmed(cell)));
    }
    while (!rest.empty()) {
        bool more = takeCell(rest, cell);
        if (cell.empty() && !more) continue; // an empty line
        size_t number = known.keys.try_emplace(cell, known.keys.size()).first->second;
        for (auto& texts : known.texts) texts.resize(known.keys.size());
        for (size_t column : columns) {
            cell = {};
            if (more) more = takeCell(rest, cell);
            known.texts[column][number] = cell;
        }
        while (more) more = takeCell(rest, cell); // skips cells beyond the last language
    }
}

void Localization::clear() { known = Texts(); }

// Selects the fonts in each frame, because the language may come from the settings without a call of setLanguage().
[[maybe_unused]] static const bool fontsFollow =
    (World::addTurn(World::Turn::Input, [] { Font::setLanguage(Localization::language()); }), true);

std::string Localization::language() {
    return Settings::text("Language", known.languages.empty() ? "English" : known.languages[0]);
}
void Localization::setLanguage(std::string_view language) {
    Settings::setText("Language", language);
    Font::setLanguage(std::string(language));
}
const std::vector<std::string>& Localization::languages() { return known.languages; }

bool Localization::has(std::string_view key) { return known.keys.contains(key); }

std::string_view Localization::text(std::string_view key) {
    auto found = known.keys.find(key);
    if (found == known.keys.end() || known.languages.empty()) return key;
    auto active = std::find(known.languages.begin(), known.languages.end(), language());
    if (active == known.languages.end()) active = known.languages.begin();
    return known.texts[static_cast<size_t>(active - known.languages.begin())][found->second];
}

} // namespace engine
