#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

// A table as text: a line of column names, then one line a row. The text is kept as it came and a line is taken apart
// when one of its cells is asked for, so a large table costs little until it is read. Cells are views that hold as
// long as the reader. What is missing reads as the empty text, 0, false or the member of value 0.
//
// A cell that begins with a quote runs to the closing one, commas included; two quotes in it stand for one. A comma at
// the end of a line adds no cell, and a cell whose quote is never closed is none. Empty lines are no rows.
class CSVReader {
public:
    // None for a text without lines.
    static Shared<CSVReader> LoadCSV(std::string text);

    // The normalised form, which ToString writes, knows no quotes: commas in cells are written "@@".
    explicit CSVReader(std::string text, bool bNormalized = false);
    CSVReader(const CSVReader&) = delete;
    CSVReader& operator=(const CSVReader&) = delete;

    int ROWS() const { return static_cast<int>(value_lines.size()) - 1; } // the column names are no row
    int COLS() const { return static_cast<int>(columns.size()); }
    std::string_view GetSubtitle(int idx) const; // the column names, each once
    bool hasSubtitle(std::string_view key) const { return find(key) >= 0; }

    std::string_view GetData(int row, std::string_view key) const; // as it stands, blanks included
    int GetDataInt(int row, std::string_view key) const;
    bool GetDataBool(int row, std::string_view key) const;
    float GetDataFloat(int row, std::string_view key) const;
    template <NamedEnum T>
    T GetDataEnum(int row, std::string_view key) const {
        return enumOr(GetData(row, key), T{});
    }

    std::string ToString() const;

private:
    friend class CSVRow;
    struct Column {
        std::string_view name;
        int index; // among the cells of a line
    };

    // The cells of a line, at least up to the last one that is asked for.
    const std::vector<std::string_view>& ParseLine(int line, size_t last = SIZE_MAX) const;
    bool takeQuoted(std::string_view& rest) const;
    std::string_view rewritten(std::string_view cell, const std::string& as) const;
    int find(std::string_view key) const; // in columns, or -1
    std::string_view cell(int row, int column) const;

    std::string text;
    bool bNormalized;
    std::vector<std::string_view> value_lines;
    std::vector<Column> columns;
    std::unordered_map<std::string_view, int> subtitles;

    mutable int next = 0; // the column after the last one asked for: loaders read them in order
    mutable int cached_row = -1;
    mutable std::vector<std::string_view> cached_line;
    mutable std::string_view unread; // the rest of it
    mutable std::unordered_map<const char*, std::string>
        rewrittenCells; // the few that do not stand in the text as they read
};

struct KeyValuePairString {
    std::string_view Key;
    std::string_view Value;
};

// One row as pairs of column name and text, in the order of the columns, read when they are walked:
//     for (auto [key, value] : row) ...
class CSVRow {
public:
    class Step;

    CSVRow() = default; // no cells
    CSVRow(Shared<const CSVReader> table, int row, std::string_view without = {}, std::string_view orWithout = {});

    Step begin() const;
    Step end() const;
    bool has(std::string_view key) const;
    std::string_view operator[](std::string_view key) const; // empty when there is none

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
