#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "client/data/CSVReader.h"
#include "engine/base/Error.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localization.h"

namespace engine {
class Object;
}

namespace game {

// Checks the game's tables and texts. Returns a line for each fault, such as "tables/mob_table.csv:7: Monster_1_No 12
// is not in hero_table". The game must already use `content`, since the checks load GameDataTable again. If `code` is
// the folder client/, the text keys in its sources are checked, too.
std::vector<std::string> checkTables(const engine::ContentSource& content, const engine::ContentSource* code = nullptr);

struct CHeroData;
struct SMonsterInfo;
struct SWaveInfo;
struct RewardColumns;

// A table whose `name` is the path of its file, such as "tables/mob_table.csv".
using Sheet = CSVReader;

// Does the work of checkTables(). Each subject has a source of its own, such as TableCheckHeroes.cpp.
class TableCheck {
public:
    TableCheck(const engine::ContentSource& content, const engine::ContentSource* code)
        : content(content), code(code) {}
    std::vector<std::string> run();

private:
    struct Fault {
        std::string file;
        int line; // from 1; 0 if the fault has no line
        std::string what;
        auto operator<=>(const Fault&) const = default;
    };

    const Sheet& table(const std::string& name) { return sheet("tables/" + name + ".csv"); }
    const Sheet& sheet(const std::string& file);
    const std::set<std::string, std::less<>>& keysOf(const std::string& table, const std::string& column);
    static std::vector<std::string> columnsOf(const Sheet& sheet, std::string_view pattern); // "#" stands for any digit

    void fault(const Sheet& sheet, int row, const std::string& what) {
        faults.insert({sheet.name, sheet.lineOf(row), what});
    }
    template <class F>
    void each(const Sheet& sheet, F look) {
        for (int row = 0; row < sheet.ROWS(); row++) {
            try {
                look(row);
            } catch (const Error& error) {
                fault(sheet, row, error.what());
            }
        }
    }
    // Calls `read`. Errors that it throws, and warnings that it logs, become faults of the row.
    static void inGame(const Sheet& sheet, int row, const std::function<void()>& read);
    bool isReported(const Sheet& sheet, int row, std::string_view column) const;
    void needOneOf(const Sheet& sheet, int row, std::string_view column, const std::vector<std::string>& words);
    // Checks that a hero in the row has a possible level for his star rank, and possible levels of his skills. `star`,
    // `level` and `skills` are the names of the columns with these values.
    void needLevels(const Sheet& sheet, int row, int hero, const std::string& star, const std::string& level,
                    const std::vector<std::string>& skills);
    void needKey(const Sheet& sheet, int row, std::string_view column, std::string_view value,
                 const std::string& target, const std::string& key);
    void needPicture(const Sheet& sheet, int row, const std::string& path);
    void needSprite(const Sheet& sheet, int row, const std::string& name);
    void needHero(const Sheet& sheet, int row, const std::string& name);
    void needFile(const Sheet& sheet, int row, const std::string& path) {
        if (!files.contains(path)) fault(sheet, row, "there is no " + path);
    }
    void needText(const Sheet& sheet, int row, const std::string& key) {
        if (!Localization::has(key)) fault(sheet, row, key + " has no text");
    }

    std::vector<std::string> report() const; // all faults so far, as lines
    void checkFormats();
    void readTexts();
    void checkWidths();
    void checkIndexes(const std::vector<std::pair<std::string, std::string>>& upToDate);
    void checkReferences();
    void checkNumbers();
    void checkPeriods();
    void checkExperience();
    void checkSigns();
    void checkRewards();
    void checkReward(const Sheet& sheet, int row, const RewardColumns& columns, const std::string& typeColumn);
    void checkTexts();
    void checkWords();
    void checkHeroes();
    void checkSkills();
    void checkMotions(const CHeroData& hero, const Object& unit);
    void checkChangedSkills(const Sheet& sheet, int row, const SMonsterInfo& monster);
    static std::string fileOf(const std::string& model); // the path of the template of a hero, a costume or a monster
    const Object* templateOf(const std::string& model) const; // null if there is no such file
    void checkUnits();
    void checkGuests();
    void checkSummons();
    void checkQuests();
    void checkStages();
    void checkWaves();
    void checkScenes();
    void checkFloors();
    void checkZone(const Sheet& sheet, const std::vector<int>& rows, const std::vector<Shared<SWaveInfo>>& waves);
    void checkMonsters();
    void checkPatterns();
    void checkStory();
    void checkTutorial();
    void checkPictures();
    void checkTemplateTexts();
    void checkFeatures();
    void checkSources();

    const engine::ContentSource& content;
    const engine::ContentSource* code;
    std::set<std::string> textKeys;
    std::map<std::string, Shared<CSVReader>> sheets;
    std::map<std::string, std::set<std::string, std::less<>>> keys;
    std::set<std::string> files;
    std::set<std::string> icons; // names of the pictures of icons and faces, in lower case
    std::set<std::string> missingPictures; // pictures that are already reported as missing
    std::set<Fault> faults;
};

} // namespace game
