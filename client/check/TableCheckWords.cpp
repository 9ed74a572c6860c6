#include "client/check/TableCheck.h"
#include "engine/base/Text.h"

namespace game {

static bool isLetter(std::string_view text, size_t at) {
    return at < text.size() && ((text[at] >= 'a' && text[at] <= 'z') || static_cast<unsigned char>(text[at]) >= 0x80);
}

// Whether a text in lower case has the word or its plural. A word of Latin letters must stand alone. A word in another
// script may be part of a longer word, since endings and other words can follow without a space.
static bool hasWord(std::string_view text, std::string_view word) {
    bool isLatin = word.front() >= 'a' && word.front() <= 'z';
    for (size_t at = text.find(word); at != std::string_view::npos; at = text.find(word, at + 1)) {
        size_t end = at + word.size();
        if (!isLatin) return true;
        if (end < text.size() && text[end] == 's') end++;
        if ((at == 0 || !isLetter(text, at - 1)) && !isLetter(text, end)) return true;
    }
    return false;
}

// Reports words that glossary.csv names as wrong: each thing has a single name in each language.
void TableCheck::checkWords() {
    auto& glossary = sheet("glossary.csv");
    for (auto& file : content.paths()) {
        if (!file.starts_with("texts/") || !file.ends_with(".csv")) continue;
        auto& texts = sheet(file);
        if (!texts.hasSubtitle("KEY")) continue;
        each(texts, [&](int row) {
            std::string_view key = texts.GetData(row, "KEY");
            for (int entry = 0; entry < glossary.ROWS(); entry++) {
                std::string_view language = glossary.GetData(entry, "Language");
                std::string_view only = glossary.GetData(entry, "Only"), except = glossary.GetData(entry, "Except");
                if (!texts.hasSubtitle(language) || key.find(only) == std::string_view::npos ||
                    (!except.empty() && key.find(except) != std::string_view::npos))
                    continue;
                std::string text = lower(texts.GetData(row, language));
                std::string wrong = lower(glossary.GetData(entry, "Instead"));
                std::string right = lower(glossary.GetData(entry, "Write"));
                if (right.find(wrong) != std::string::npos)
                    text = replaced(text, right, ""); // the right "golden cat" contains a wrong "cat"
                if (!wrong.empty() && hasWord(text, wrong))
                    fault(texts, row,
                          format("{0} says \"{1}\" in {2} instead of \"{3}\"", key, wrong, language, right));
            }
        });
    }
}

} // namespace game
