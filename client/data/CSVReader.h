#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

// A table as text: a line of column names, then one line per row. A line is parsed when one of its cells is read, so a
// large table costs little until it is used. Cells are views that are valid as long as the reader exists. A missing or
// unreadable cell reads as an empty text, 0 or false.
//
// A cell that begins with a quote ends at the closing quote and may hold commas; two quotes inside stand for one. A
// comma at the end of a line adds no cell, and a cell without its closing quote is dropped. Empty lines are skipped.
class CSVReader {
public:
    static Shared<CSVReader> LoadCSV(std::string text); // nullptr for a text without lines
    static Shared<CSVReader> CreateReader();            // an empty table

    // The normalised form, which ToString writes, has no quotes: a comma in a cell is written "@@".
    explicit CSVReader(std::string text, bool bNormalized = false);
    CSVReader(const CSVReader&) = delete;
    CSVReader& operator=(const CSVReader&) = delete;

    int ROWS() const { return value_lines.empty() ? 0 : static_cast<int>(value_lines.size()) - 1; }
    int COLS() const { return static_cast<int>(columns.size()); }
    std::string_view GetSubtitle(int idx) const; // name of a column
    bool hasSubtitle(std::string_view key) const { return find(key) >= 0; }

    std::string_view GetData(int row, std::string_view key) const; // not trimmed
    int GetDataInt(int row, std::string_view key) const;
    bool GetDataBool(int row, std::string_view key) const;
    float GetDataFloat(int row, std::string_view key) const;
    template <NamedEnum T>
    T GetDataEnum(int row, std::string_view key) const {
        return static_cast<T>(GetDataMember(row, key, enumTable<T>()));
    }
    // Reads the name of an enumeration's member, such as "GOLD", and returns the member's value.
    int32_t GetDataMember(int row, std::string_view key, const EnumTable& members) const;

    std::string ToString() const;

    // ---- For the check of tables in client/check, which reports faults by file and line ----

    std::string name; // the table's asset name
    int lineOf(int row) const; // the row's line in the file, from 1
    std::vector<std::string_view> unreadColumns() const; // columns that are not empty, but that no code has read
    std::string_view lastRead() const { return GetSubtitle(nextColumn - 1); }
    // Returns the names of columns that some code has tried to read, but that the table does not have.
    const std::set<std::string, std::less<>>& missingColumns() const { return missing; }
    // Whether the row has text after the table's last column, usually because a text with a comma has no quotes.
    bool hasCellsBeyondColumns(int row) const;
    int cellsOf(int row) const; // number of cells; a comma at the end of the line adds an empty cell

private:
    friend class CSVRow;
    struct Column {
        std::string_view name;
        int index; // position among the cells of a line
        mutable bool wasRead = false;
    };

    // Returns the cells of a line, at least up to the index `last`. Line 0 has the column names.
    const std::vector<std::string_view>& ParseLine(int line, size_t last = SIZE_MAX) const;
    bool takeQuoted(std::string_view& rest) const;
    std::string_view rewritten(std::string_view cell, const std::string& as) const;
    int find(std::string_view key) const; // index in columns, or -1
    std::string_view cell(int row, int column) const;
    void reportUnreadable(int row, std::string_view key, std::string_view text, std::string_view wanted) const;
    void reportUnreadable(int row, std::string_view key, std::string_view text, const EnumTable& wanted) const;

    std::string text;
    bool bNormalized;
    std::vector<std::string_view> value_lines;
    std::vector<Column> columns;
    std::unordered_map<std::string_view, int> subtitles;

    mutable std::set<std::string, std::less<>> missing; // for missingColumns(); filled only during the check of tables
    mutable int nextColumn = 0; // index of the column to try first, since loaders read columns in order
    mutable int cached_row = -1;
    mutable std::vector<std::string_view> cached_line;
    mutable std::string_view unparsed; // the rest of the cached line
    // Decoded texts of cells with escaped characters, such as "" for a quote. The key is the cell's address in `text`.
    mutable std::unordered_map<const char*, std::string> rewrittenCells;
};

struct KeyValuePairString {
    std::string_view Key;
    std::string_view Value;
};

// One row as pairs of column name and text, in the order of the columns:
//     for (auto [key, value] : row) ...
class CSVRow {
public:
    class Step;

    CSVRow() = default;
    CSVRow(Shared<const CSVReader> table, int row, std::string_view without = {}, std::string_view orWithout = {});

    Step begin() const;
    Step end() const;
    bool has(std::string_view key) const;
    std::string_view operator[](std::string_view key) const; // empty for an unknown column

    // Calls `take` for each column. `take` returns whether it has used the column, since the check of tables reports
    // unused columns.
    void each(const std::function<bool(std::string_view column, std::string_view text)>& take) const;
    void tell(const std::string& fault) const; // reports a fault of this row while the tables are being checked

private:
    bool hides(int column) const { return column == hidden[0] || column == hidden[1]; }

    Shared<const CSVReader> table;
    int row = 0;
    int hidden[2] = {-1, -1};
};

class CSVRow::Step {
public:
    KeyValuePairString operator*() const;
    Step& operator++();
    bool operator==(const Step& other) const { return column == other.column; }

private:
    friend class CSVRow;
    Step(const CSVRow& row, int column) : row(row), column(column) {}
    const CSVRow& row;
    int column;
};

} // namespace game
