#include "client/check/TableCheck.h"

#include <tuple>

#include "client/data/CSUtil.h"
#include "client/data/GameDataTable.h"
#include "client/data/Tables.h"
#include "engine/base/Text.h"

namespace game {

// While an instance exists, GameDataTable loads index tables that are built from the present tables. An outdated index
// file would lead to wrong rows, and so hide other faults.
class FreshIndexes {
public:
    FreshIndexes() : tables(CSUtil::BuildIndexTables()), before(GameDataTable::LoadGameData) {
        GameDataTable::LoadGameData = [this](const std::string& name) {
            for (auto& [index, text] : tables)
                if (index == name) return std::optional(text);
            return before(name);
        };
    }
    ~FreshIndexes() { GameDataTable::LoadGameData = before; }
    FreshIndexes(const FreshIndexes&) = delete;

    const std::vector<std::pair<std::string, std::string>> tables;

private:
    decltype(GameDataTable::LoadGameData) before;
};

const Sheet& TableCheck::sheet(const std::string& file) {
    auto& sheet = sheets[file];
    if (!sheet) {
        sheet = CSVReader::LoadCSV(content.read(file).value_or(""));
        if (!sheet) sheet = CSVReader::CreateReader();
        sheet->name = file;
    }
    return *sheet;
}

const std::set<std::string, std::less<>>& TableCheck::keysOf(const std::string& name, const std::string& column) {
    auto [found, isNew] = keys.try_emplace(name + "." + column);
    auto& sheet = table(name);
    for (int row = 0; isNew && row < sheet.ROWS(); row++) found->second.emplace(sheet.GetData(row, column));
    return found->second;
}

void TableCheck::needKey(const Sheet& sheet, int row, std::string_view column, std::string_view value,
                         const std::string& target, const std::string& key) {
    auto& known = keysOf(target, key); // empty: the table is missing, which is reported elsewhere
    if (!known.empty() && !known.contains(value))
        fault(sheet, row, format("{0} {1} is not in {2}", column, value.empty() ? "\"\"" : value, target));
}

bool TableCheck::isReported(const Sheet& sheet, int row, std::string_view column) const {
    const Fault first{sheet.name, sheet.lineOf(row), std::string(column)};
    const auto found = faults.lower_bound(first);
    return found != faults.end() && found->file == first.file && found->line == first.line &&
           found->what.starts_with(column);
}

void TableCheck::inGame(const Sheet& sheet, int row, const std::function<void()>& read) {
    TableFaults::current()->readRow(sheet, row, read);
}

void TableCheck::needOneOf(const Sheet& sheet, int row, std::string_view column,
                           const std::vector<std::string>& words) {
    const std::string_view text = sheet.GetData(row, column);
    if (!text.empty() && std::ranges::find(words, text) == words.end())
        fault(sheet, row, format("{0} \"{1}\" is none of {2}", column, text, joined(words, ", ")));
}

// ---- Files and cells ----

static bool isSheet(std::string_view file) {
    return file.ends_with(".csv") && (file.starts_with("tables/") || file.starts_with("texts/"));
}

// Reports files that a spreadsheet has saved in a form that the game cannot read.
void TableCheck::checkFormats() {
    for (auto& file : content.paths()) {
        if (!isSheet(file)) continue;
        int number = 0;
        for (auto& line : split(content.read(file).value_or(""), '\n')) {
            number++;
            if (toCodePoints(line).find(U'\uFFFD') != std::u32string::npos) {
                faults.insert({file, number, "is not in UTF-8: save the file in this encoding"});
                break;
            }
            if (number == 1 && line.find(',') == std::string::npos && line.find_first_of(";\t") != std::string::npos)
                faults.insert({file, 1, "has no commas between its cells: save the file with them"});
        }
    }
}

void TableCheck::checkWidths() {
    for (auto& file : content.paths()) {
        if (!isSheet(file)) continue;
        int number = 0;
        for (auto& line : split(content.read(file).value_or(""), '\n')) {
            number++;
            if (std::ranges::count(line, '"') % 2 != 0)
                faults.insert({file, number, "has a quote without its end: a cell cannot go on in the next line"});
        }
        auto& rows = sheet(file);
        int complete = 0;
        for (int row = 0; row < rows.ROWS(); row++) complete += rows.cellsOf(row) == rows.COLS();
        const bool areComplete = complete * 10 > rows.ROWS() * 9; // some tables leave out empty last cells
        each(rows, [&](int row) {
            if (rows.hasCellsBeyondColumns(row))
                fault(rows, row, "has more cells than columns: a text with commas needs quotes");
            else if (areComplete && rows.cellsOf(row) < rows.COLS())
                fault(rows, row, format("has {0} cells for {1} columns", rows.cellsOf(row), rows.COLS()));
        });
    }
}

void TableCheck::checkIndexes(const std::vector<std::pair<std::string, std::string>>& upToDate) {
    for (auto& [name, text] : upToDate)
        if (content.read("tables/" + name + ".csv") != text)
            fault(table(name), -1, "is out of date: run \"./play tables\"");
    for (auto [name, key] : {std::pair("hero_table", "vnum"), std::pair("mob_table", "No"),
                             std::pair("shopproductdata", "product_type")}) {
        std::set<std::string> seen;
        auto& sheet = table(name);
        each(sheet, [&](int row) {
            if (std::string value(sheet.GetData(row, key)); !seen.insert(value).second)
                fault(sheet, row, format("{0} {1} is already in the table", key, value));
        });
    }
}

// ---- Texts ----

// Returns the placeholders of a text without what follows the number: "{0" for "{0:N0}". Placeholders such as
// {0:day|days} are left out, since not every language has them.
static std::set<std::string> placeholdersIn(std::string_view text) {
    std::set<std::string> places;
    for (size_t at = text.find('{'); at != std::string_view::npos; at = text.find('{', at + 1))
        if (text.substr(at, text.find('}', at) - at).find('|') == std::string_view::npos)
            places.emplace(text.substr(at, text.find_first_of(":}", at) - at));
    return places;
}

// Loads all texts. Reports keys that occur twice, or that lack a text or a placeholder in some language.
void TableCheck::readTexts() {
    std::map<std::string, std::string, std::less<>> fileOfKey;
    // The game loads "packaged" first and then the files of LocalizationTable; "./play gallery" loads "Gallery".
    std::set<std::string> loaded = {"packaged", "Gallery"};
    for (auto& word : split(replaced(content.read("templates/LocalizationTable.txt").value_or(""), "\n", " "), ' '))
        loaded.insert(word.substr(word.find('=') + 1));
    Localization::clear();
    for (auto& file : content.paths()) {
        if (!file.starts_with("texts/") || !file.ends_with(".csv")) continue;
        auto& texts = sheet(file);
        if (!texts.hasSubtitle("KEY")) continue;
        if (!loaded.contains(file.substr(6, file.size() - 10)))
            faults.insert({file, 0, "the game does not load this file: write its texts into another one"});
        Localization::merge(content.read(file).value_or(""));
        each(texts, [&](int row) {
            std::string key(texts.GetData(row, "KEY"));
            textKeys.insert(key);
            auto [other, isNew] = fileOfKey.emplace(key, file);
            if (!isNew) fault(texts, row, format("{0} is also in {1}", key, other->second));
            std::string first(texts.GetData(row, texts.GetSubtitle(1)));
            for (int i = 1; i < texts.COLS(); i++) {
                std::string_view language = texts.GetSubtitle(i), text = texts.GetData(row, language);
                if (text.empty()) fault(texts, row, format("{0} has no text in {1}", key, language));
                else if (placeholdersIn(text) != placeholdersIn(first))
                    fault(texts, row, format("{0} has other placeholders in {1}", key, language));
            }
        });
    }
}

// ---- All ----

std::vector<std::string> TableCheck::report() const {
    std::vector<std::string> lines;
    for (auto& fault : faults)
        lines.push_back(fault.line > 0 ? format("{0}:{1}: {2}", fault.file, fault.line, fault.what)
                                       : format("{0}: {1}", fault.file, fault.what));
    return lines;
}

std::vector<std::string> TableCheck::run() {
    checkFormats();
    if (!faults.empty()) return report(); // each unreadable file would lead to thousands of further faults
    auto& tables = GameDataTable::Instance();
    auto collector = std::make_unique<TableFaults>([this](const std::string& table, int line, const std::string& what) {
        bool isAsset = table.find('/') == std::string::npos;
        faults.insert({isAsset ? "tables/" + table + ".csv" : table, line, what});
    });
    FreshIndexes indexes;
    tables.InitializeAll();
    tables.Initialize_ArenaTwoHeroDataTable();
    tables.Initialize_ArenaTwoItemDataTable();
    readTexts();
    for (auto& path : content.paths()) {
        files.insert(path);
        if (path.starts_with("pictures/icons/") || path.starts_with("pictures/faces/"))
            icons.insert(lower(path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1)));
    }
    checkWidths();
    checkIndexes(indexes.tables);
    checkReferences();
    checkNumbers();
    checkPeriods();
    checkExperience();
    checkRewards();
    checkTexts();
    checkWords();
    checkHeroes();
    checkSkills();
    checkUnits();
    checkGuests();
    checkSummons();
    checkQuests();
    checkStages();
    checkWaves();
    checkScenes();
    checkFloors();
    checkMonsters();
    checkPatterns();
    checkStory();
    checkTutorial();
    checkPictures();
    checkTemplateTexts();
    checkFeatures();
    checkSources();
    checkSigns(); // after the other checks, since it leaves out cells that they have reported
    // Reports columns that the game never reads. This comes last, since the checks before make the game read heroes,
    // waves and monsters.
    collector->addWrongColumns();
    return report();
}

std::vector<std::string> checkTables(const engine::ContentSource& content, const engine::ContentSource* code) {
    return TableCheck(content, code).run();
}

} // namespace game
