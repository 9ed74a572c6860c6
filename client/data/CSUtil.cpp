/*
 * Builds small index tables as CSV text, which lead from a key to row numbers in a larger table.
 * Two builders write one index row for each source row; the other two first gather all rows of a
 * key in a dictionary and then write them as one list. BuildIndexTables() runs the four builders
 * and pairs each text with the name of its index. GetItemDefines() stands apart: it parses CSV
 * text into item records by ID.
 */
#include "client/data/CSUtil.h"

#include "client/data/CSVReader.h"
#include "client/data/CSVWriter.h"
#include "client/data/Items.h"
#include "client/data/Tables.h"
#include "engine/base/Text.h"

namespace game::CSUtil {

std::string BuildHeroBaseDataDict(const CSVReader& reader) {
    CSVWriter index({"vnum", "Kind", "row"});
    eachRow(reader, [&](int row) {
        index.MakeOneRow();
        // The source row's number also serves as the row in the index. This works only while each
        // visited row adds exactly one index row, counting from 0.
        index.SetData(row, "vnum", std::to_string(reader.GetDataInt(row, "vnum")));
        index.SetData(row, "Kind", std::to_string(reader.GetDataInt(row, "Kind")));
        index.SetData(row, "row", std::to_string(row));
    });
    return index.GetCSVText();
}

std::string BuildHeroSkillLevelDict(const CSVReader& skill_csv, const CSVReader& leader_passive_csv) {
    // Numbers from SecondSkillTable upwards stand for rows of the leader table, so row 4 there is
    // written as SecondSkillTable + 4. A longer first table would run into that range and make the
    // numbers ambiguous.
    if (skill_csv.ROWS() >= SecondSkillTable) throw Error("HeroSkillData holds more rows than its index can name");
    OrderedMap<int, std::string> rowsOfHero;
    auto add = [&](const CSVReader& table, int first) {
        eachRow(table, [&](int row) {
            std::string_view id = table.GetData(row, "ID"); // a letter, then the hero's number
            // "A1203" gives 1203, with six characters at most after the letter. The min() keeps
            // substr() from throwing on an empty ID.
            int vnum = toInt(id.substr(std::min<size_t>(1, id.size()), 6));
            // A new hero starts with an empty text. Rows 4 and 9 make "4:9:", with a colon after
            // the last number too.
            rowsOfHero[vnum] += std::to_string(first + row) + ":";
        });
    };
    add(skill_csv, 0);
    add(leader_passive_csv, SecondSkillTable);

    CSVWriter index({"vnum", "skill_rows"});
    for (auto& [vnum, rows] : rowsOfHero) {
        int row = index.MakeOneRow();
        index.SetData(row, "vnum", std::to_string(vnum));
        index.SetData(row, "skill_rows", rows);
    }
    return index.GetCSVText();
}

std::string BuildWaveDict(const CSVReader& reader) {
    const std::string columns[] = {"World", "Act", "Stage", "Difficult"};
    // Declared outside the loop so that the parts last from row to row. If row 0 has W1, 1, 2 and
    // easy, and row 1 has four empty cells, both go under "W1_1_2_EASY" as "0:1:".
    std::string parts[std::size(columns)]; // parts of the stage's key; an empty cell repeats the cell above it
    OrderedMap<std::string, std::string> rowsOfStage;
    eachRow(reader, [&](int row) {
        for (size_t i = 0; i < std::size(columns); i++)
            if (auto cell = reader.GetData(row, columns[i]); !cell.empty()) parts[i] = upper(cell);
        rowsOfStage[parts[0] + "_" + parts[1] + "_" + parts[2] + "_" + parts[3]] += std::to_string(row) + ":";
    });

    CSVWriter index({"id", "rows"});
    for (auto& [stage, rows] : rowsOfStage) {
        int row = index.MakeOneRow();
        index.SetData(row, "id", stage);
        index.SetData(row, "rows", rows);
    }
    return index.GetCSVText();
}

std::string BuildMobDict(const CSVReader& reader) {
    CSVWriter index({"no", "row"});
    eachRow(reader, [&](int row) {
        index.MakeOneRow();
        // The source column is "No", but the index calls it "no".
        index.SetData(row, "no", std::to_string(reader.GetDataInt(row, "No")));
        index.SetData(row, "row", std::to_string(row));
    });
    return index.GetCSVText();
}

OrderedMap<int, Row<CItemDefine>> GetItemDefines(std::string csv_data) {
    OrderedMap<int, Row<CItemDefine>> defines;
    auto csv = CSVReader::LoadCSV(std::move(csv_data));
    // Without a readable table the result is empty. A repeated ID throws instead, so the caller
    // never gets a partly filled dictionary.
    if (!csv) return defines;
    eachRecord<CItemDefine>(*csv, [&](auto define, int row) {
        if (defines.contains(define->ID))
            throw DuplicateKeyError(format("[GetItemDefines] Duplicates data (row:{0} ID:{1}", row, define->ID));
        defines.add(define->ID, define);
    });
    return defines;
}

std::vector<std::pair<std::string, std::string>> BuildIndexTables() {
    // Each source table must exist, since the results of needTable() are used unchecked. In the
    // skill index the leader table has to be the second argument, because its row numbers are the
    // shifted ones.
    return {{"hero_data_dict", BuildHeroBaseDataDict(*needTable("hero_table"))},
            {"hero_skill_dict",
             BuildHeroSkillLevelDict(*needTable("HeroSkillData"), *needTable("HeroSkillData_LeaderPassive"))},
            {"wave_table_dict", BuildWaveDict(*needTable("wave_table"))},
            {"mob_data_dict", BuildMobDict(*needTable("mob_table"))}};
}

} // namespace game::CSUtil
