/*
 * Pins down how CSV texts are split into cells, converted to numbers, flags and enum values,
 * iterated as rows and written back. Most tests load a short literal with CSVReader::LoadCSV and
 * query the table by row index and column name, where row 0 is the first line below the header.
 * The last tests cover CSVWriter and the indexes that CSUtil builds from tables.
 */
#include "client/data/CSVReader.h"

#include <gtest/gtest.h>

#include "client/data/CSUtil.h"
#include "client/data/CSVWriter.h"
#include "client/data/Enumerations.h"
#include "client/data/Items.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"

using namespace game;

// Returns the cells of a line in a table with four columns, separated by "|".
static std::string cellsOf(const std::string& line) {
    // The loop visits the columns of the header rather than the cells of the line. Missing cells
    // therefore show up as empty, and surplus ones vanish.
    auto table = CSVReader::LoadCSV("a,b,c,d\n" + line);
    std::vector<std::string> cells;
    for (auto [key, value] : CSVRow(table, 0)) cells.emplace_back(value);
    return joined(cells, "|");
}

TEST(CSVReader, ParsesLines) {
    // An unclosed quote swallows the rest of the text, separators included: in 1,2,"3,4 the third
    // cell becomes empty and the fourth is missing. In "4"" the last two quotes stand for one
    // literal quote, so that cell is never closed either.
    struct {
        const char* line;
        const char* cells;
    } cases[] = {
        {"1,2,3,4", "1|2|3|4"},
        {" 1 ,,3,4", " 1 ||3|4"},
        {"1,2", "1|2||"},
        {"1,2,3,4,5", "1|2|3|4"},
        {R"(1,"2,2",3,4)", "1|2,2|3|4"},
        {R"(1,"say ""hi""",3,4)", "1|say \"hi\"|3|4"},
        {R"("",2,"","")", "|2||"},
        {R"(1,2,3,"4,4")", "1|2|3|4,4"},
        {R"(1,2,3,"4",)", "1|2|3|4"},
        {R"(1,2"2,3,"4"4")", "1|2\"2|3|44\""}, // quotes inside a cell and text behind a closing quote are ordinary text
        {R"(1,2,3,"4)", "1|2|3|"}, // a cell without a closing quote counts as empty
        {R"(1,2,3,"4"")", "1|2|3|"},
        {R"(1,2,"3,4)", "1|2||"},
        {R"(1,2,3,")", "1|2|3|"},
        {R"(1,2,"""",4)", "1|2|\"|4"},
    };
    for (auto& [line, cells] : cases) EXPECT_EQ(cellsOf(line), cells) << line;
}

TEST(CSVReader, AcceptsAllLineEnds) {
    // Covers the line ends \n, \r\n and a lone \r, each with a blank line that must not become a
    // row, and a byte order mark that must not become part of the first column name.
    for (std::string text : {"a,b\n1,2\n\n3,4\n", "a,b\r\n1,2\r\n\r\n3,4\r\n", "a,b\r1,2\r\r3,4",
                             "\xEF\xBB\xBF"
                             "a,b\n1,2\n3,4"}) {
        auto table = CSVReader::LoadCSV(text);
        ASSERT_EQ(table->ROWS(), 2) << text;
        EXPECT_EQ(table->GetData(0, "a"), "1") << text;
        EXPECT_EQ(table->GetData(1, "b"), "4") << text;
        EXPECT_EQ(table->GetData(2, "a"), "") << text;
    }
    // A line with just a separator is a row of empty cells, unlike a blank line. A text without a
    // header line gives a null table.
    EXPECT_EQ(CSVReader::LoadCSV("a,b\n,\n")->ROWS(), 1);
    for (std::string empty : {"", "\n\n", "\r\n", "\xEF\xBB\xBF"}) EXPECT_EQ(CSVReader::LoadCSV(empty), nullptr);
}

TEST(CSVReader, UsesTheFirstOfSeveralColumnsWithOneName) {
    // Names are trimmed, so " id " and "id" collide and the third column is dropped. The index for
    // GetSubtitle counts the kept columns: "a,b" has index 2, but its value still comes from the
    // fourth cell of the line.
    auto table = CSVReader::LoadCSV(" id ,name,id,\"a,b\"\n1,2,3,4");
    EXPECT_EQ(table->COLS(), 3);
    EXPECT_EQ(table->GetData(0, "id"), "1");
    EXPECT_EQ(table->GetData(0, "a,b"), "4");
    EXPECT_EQ(table->GetSubtitle(2), "a,b");
    EXPECT_EQ(table->GetSubtitle(3), "");
    EXPECT_FALSE(table->hasSubtitle("ID"));
}

TEST(CSVReader, ConvertsCells) {
    // The comma behind the cell keeps the line from being blank when the cell is empty, as a blank
    // line would give no row at all.
    auto number = [](const std::string& cell) { return CSVReader::LoadCSV("a,z\n" + cell + ",")->GetDataInt(0, "a"); };
    EXPECT_EQ(number(" 12 "), 12);
    EXPECT_EQ(number("-3"), -3);
    // 2147483648 is one more than the largest 32-bit int and gives 0 instead of wrapping round.
    for (auto none : {"", "1.5", "12a", "2147483648"}) EXPECT_EQ(number(none), 0) << none;

    // Flags are trimmed and ignore case, whereas enum names ignore case but are not trimmed: "
    // HARD" falls back to EASY, as do the digit 2 and a missing column.
    auto table = CSVReader::LoadCSV("yes,one,real,hard,hell,blank,digit\n TRUE ,1,-1.5e1,hard,Hell, HARD,2");
    EXPECT_TRUE(table->GetDataBool(0, "yes"));
    EXPECT_FALSE(table->GetDataBool(0, "one"));
    EXPECT_EQ(table->GetDataFloat(0, "real"), -15.0f);
    EXPECT_EQ(table->GetDataFloat(0, "yes"), 0.0f);
    EXPECT_EQ(table->GetDataEnum<DUNGEON_DIFFICULTY>(0, "hard"), DUNGEON_DIFFICULTY::HARD);
    EXPECT_EQ(table->GetDataEnum<DUNGEON_DIFFICULTY>(0, "hell"), DUNGEON_DIFFICULTY::HELL);
    for (auto easy : {"blank", "digit", "missing"})
        EXPECT_EQ(table->GetDataEnum<DUNGEON_DIFFICULTY>(0, easy), DUNGEON_DIFFICULTY::EASY);
}

TEST(CSVReader, KeepsReturnedCellsValid) {
    // A cell with doubled quotes differs from the raw text, so its unescaped form needs storage of
    // its own. Reading a second such cell must not move or overwrite the first, because callers
    // hold views into it.
    auto table = CSVReader::LoadCSV("a,b\n\"1\"\"1\",x\n\"2\"\"2\",y");
    auto first = table->GetData(0, "a");
    EXPECT_EQ(table->GetData(1, "a"), "2\"2");
    EXPECT_EQ(first, "1\"1");
    EXPECT_EQ(table->GetData(0, "a").data(), first.data()); // the cell was not copied again
}

TEST(CSVReader, HandlesMalformedTexts) {
    // Both lines have 100001 cells, so the 7 lands under b.
    std::string wide(100000, ',');
    auto table = CSVReader::LoadCSV("a" + wide + "b\n" + wide + "7");
    EXPECT_EQ(table->GetData(0, "b"), "7");
    EXPECT_EQ(table->COLS(), 3); // columns without a name count once

    // The first of the 5001 quotes opens a cell and the other 5000 form 2500 pairs, so nothing
    // closes it. One more quote closes it and leaves 2500 characters.
    std::string quotes(5001, '"');
    EXPECT_EQ(CSVReader::LoadCSV(quotes)->COLS(), 0);
    EXPECT_EQ(CSVReader::LoadCSV("a\n" + quotes + '"')->GetData(0, "a").size(), 2500u);
    // The explicit lengths keep the zero byte inside the name; without them the strings would end
    // at "a".
    EXPECT_EQ(CSVReader::LoadCSV(std::string("a\0b,c\n1,2", 9))->GetData(0, std::string_view("a\0b", 3)), "1");
}

TEST(CSVReader, ReadsItsOwnNormalisedForm) {
    // The normal form trims column names, drops the row of empty cells and writes a comma inside a
    // cell as @@. The flag true makes the reader turn @@ back into a comma.
    auto table = CSVReader::LoadCSV(" a ,b,c\n1,\"2,2\",3\n,,\n4");
    std::string text = table->ToString();
    EXPECT_EQ(text, "a,b,c\n1,2@@2,3\n4");
    EXPECT_EQ(CSVReader(text, true).GetData(0, "b"), "2,2");
}

TEST(CSVRow, HidesColumns) {
    // Hidden columns are left out of the loop and also behave as absent when asked for by name.
    CSVRow row(CSVReader::LoadCSV("ID,No,Amount,Type\nx,1,5,Heal"), 0, "ID", "No");
    std::string pairs;
    for (auto [key, value] : row) pairs += std::string(key) + "=" + std::string(value) + ";";
    EXPECT_EQ(pairs, "Amount=5;Type=Heal;");
    EXPECT_EQ(row["Type"], "Heal");
    EXPECT_FALSE(row.has("ID"));
    EXPECT_EQ(row["ID"], "");
    for (auto cell : CSVRow()) FAIL() << cell.Key;
}

TEST(CSVWriter, WritesReadableTables) {
    CSVWriter writer({"a", "b"});
    // MakeOneRow returns the index of the new row, here 0. Cells that are never set are written
    // empty, and after two calls index 2 is out of range.
    writer.SetData(writer.MakeOneRow(), "b", "2");
    writer.MakeOneRow();
    EXPECT_EQ(writer.GetCSVText(), "a,b\n,2\n,\n");
    EXPECT_THROW(writer.SetData(0, "c", ""), MissingKeyError);
    EXPECT_THROW(writer.SetData(2, "a", ""), IndexError);
    EXPECT_THROW(CSVWriter({"a", "a"}), DuplicateKeyError);
}

TEST(CSUtil, BuildsItemDefines) {
    auto defines = CSUtil::GetItemDefines("ID,ItemType,SetType,StarRate,Grade\n7,ring,SetATK,5,RARE\n");
    EXPECT_EQ(defines.at(7)->ItemType, ITEM_TYPE::RING);
    EXPECT_EQ(defines.at(7)->Grade, ITEM_GRADE::RARE);
    EXPECT_THROW(CSUtil::GetItemDefines("ID\n7\n7\n"), DuplicateKeyError);
}

TEST(CSUtil, BuildsHeroIndexes) {
    EXPECT_EQ(CSUtil::BuildHeroBaseDataDict(*CSVReader::LoadCSV("Kind,vnum\n5,80100\n5,80101")),
              "vnum,Kind,row\n80100,5,0\n80101,5,1\n");
    // A skill ID holds the hero number between its first letter and the underscore, so S080101_00
    // belongs to 80101. Rows of the second table are offset by 10000 to tell them apart: L080101
    // in its row 1 becomes 10001. Heroes keep the order in which they first appear.
    auto skills = CSVReader::LoadCSV("ID\nS080101_00\nS080100_00\nS080101_01"),
         others = CSVReader::LoadCSV("ID\nP080100\nL080101");
    EXPECT_EQ(CSUtil::BuildHeroSkillLevelDict(*skills, *others), "vnum,skill_rows\n80101,0:2:10001:\n80100,1:10000:\n");
}
