/*
 * Reads the text of a recipe line by line into the fields of a Recipe. The first word of a line
 * decides what happens: it names a list to fill, or begins colours, a form or a variant; other
 * lines hold numbers and the stance. Lines take effect in the order in which they stand, so a
 * variant starts from the colours read so far, and a form changes the lists and numbers read so
 * far.
 */
#include "tools/figures/Recipe.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Lines.h"
#include "engine/base/Text.h"
#include "engine/core/Type.h"

using namespace engine;

// The position of a name is its index in Colors::strip, and the usual colours in the constructor
// follow the same order: "main" is entry 2, and so is 3D6DB3. Change the order in both places
// together.
const char* const Recipe::stripNames[] = {"skin",    "hair", "main",  "second", "trim", "metal",
                                          "leather", "dark", "white", "glow",   "wood", "eyes"};

static void readColors(const TextLine& line, size_t from, Recipe::Colors& into) {
    for (size_t i = from; i < line.words.size(); i++) {
        auto name = std::find(std::begin(Recipe::stripNames), std::end(Recipe::stripNames), line.words[i].key());
        if (name == std::end(Recipe::stripNames))
            throw FormatError(format("{0}: there is no colour \"{1}\"", line.number, line.words[i].text));
        setFromText(typeOf<Color>(), &into.strip[name - std::begin(Recipe::stripNames)], line.words[i].value());
    }
}

// Returns false for an unknown key and changes nothing, so that the callers can decide: the
// constructor throws, while dress() takes the word as something to put on or take off.
bool Recipe::readNumber(const TextLine::Word& word) {
    if (word.key() == "stance") {
        stance = word.value();
        return true;
    }
    const std::pair<const char*, float*> numbers[] = {{"size", &size},    {"head", &head},   {"build", &build},
                                                      {"legs", &legs},    {"chest", &chest}, {"shoulders", &shoulders},
                                                      {"hips", &hips},    {"arms", &arms},   {"hands", &hands},
                                                      {"weapon", &weapon}};
    auto number = std::ranges::find_if(numbers, [&](auto& known) { return word.key() == known.first; });
    if (number == std::end(numbers)) return false;
    *number->second = toFloat(word.value());
    return true;
}

static bool isHair(const std::string& thing) {
    return std::set<std::string>{"short", "spiky", "long", "tails", "bob", "bun"}.contains(thing);
}

// Applies a form, which is the same figure in other clothes. For example, "form Risen plate -cape weapon=1.3" puts on
// the plate, takes off the cape, and makes the weapon 1.3 times as large.
void Recipe::dress(const TextLine& line) {
    for (size_t i = 2; i < line.words.size(); i++) {
        const std::string& thing = line.words[i].text;
        if (!line.words[i].value().empty() && readNumber(line.words[i])) continue;
        // New words go to `hair` or `wears`, and the earlier hair stays until the form removes it:
        // "-short long" swaps one for the other. A removal searches all four lists, so "-sword"
        // works on `holds` too.
        if (!thing.starts_with('-')) (isHair(thing) ? hair : wears).insert(thing);
        else
            for (auto* list : {&face, &hair, &wears, &holds}) list->erase(thing.substr(1));
    }
}

Recipe::Recipe(std::string_view text, const std::string& form) {
    static constexpr const char* usual[] = {"F3C8A2", "6B4226", "3D6DB3", "EFE6D2", "DDAA46", "C9CFDA",
                                            "7D4F30", "3A2E36", "FBF6EC", "7FE3E0", "8C5A34", "4A7FB5"};
    for (int i = 0; i < StripCount; i++) setFromText(typeOf<Color>(), &colors.strip[i], usual[i]);
    for (const TextLine& line : readLines(text)) {
        const std::string& first = line.words[0].text;
        std::set<std::string>* list = first == "face"    ? &face
                                      : first == "hair"  ? &hair
                                      : first == "wears" ? &wears
                                      : first == "holds" ? &holds
                                                         : nullptr;
        if (list) {
            for (size_t i = 1; i < line.words.size(); i++) list->insert(line.words[i].text);
        } else if (first == "colors") {
            readColors(line, 1, colors);
        } else if (first == "form" && line.words.size() > 2) {
            // The name is listed even if this form isn't put on, so `forms` is complete after any
            // reading. A `form` that the text lacks raises no error and leaves the usual clothes.
            forms.push_back(line.words[1].text);
            if (form == forms.back()) dress(line);
        } else if (first == "variant" && line.words.size() > 2) {
            // The variant gets a copy, so a "colors" line further down no longer reaches it.
            Colors& other = variants[line.words[1].text] = colors;
            readColors(line, 2, other);
        } else {
            for (auto& word : line.words)
                if (!readNumber(word))
                    throw FormatError(format("{0}: a recipe knows no \"{1}\"", line.number, word.text));
        }
    }
}
