#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Format.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CSVReader;

// Reports the faults of tables with file and line while they are loaded. Only the check of the tables ("./play tables")
// creates an instance.
class TableFaults {
public:
    using Report = std::function<void(const std::string& table, int line, const std::string& fault)>;

    explicit TableFaults(Report report);
    ~TableFaults();
    TableFaults(const TableFaults&) = delete;
    TableFaults& operator=(const TableFaults&) = delete;

    static TableFaults* current(); // null while the tables are not being checked
    // Reports a fault in the row that is being read. Does nothing unless the tables are being checked.
    static void tell(const std::string& fault);

    void add(const CSVReader& table, int row, const std::string& fault);
    // Reports unread and missing columns of all tables loaded so far. Columns whose names begin with "#" contain notes,
    // and are left out.
    void addWrongColumns();

    // ---- For loaders ----

    void keep(Shared<CSVReader> table) { tables.push_back(std::move(table)); }
    void keepMissing(const std::string& table) { report(table, 1, "is missing or empty"); }
    // Calls `read`. Errors that it throws, and errors and warnings that are logged meanwhile, are reported as faults of
    // the row.
    void readRow(const CSVReader& table, int row, const std::function<void()>& read);

private:
    struct Place {
        const CSVReader* table;
        int row;
    };
    Report report;
    std::vector<Shared<CSVReader>> tables;
    std::vector<Place> reading; // the rows that are being read now: reading one row can start reading another
    int receiver;
};

// Returns the valid names for a wrong cell: "SELL_TYPE: GOLD or CASH". For a long enumeration, returns only the names
// that look most like the cell's text.
std::string namesFor(const EnumTable& members, std::string_view text);

// Reads a cell as a member of an enumeration. An empty cell is the member None, if there is one. Numbers in the place
// of names are refused only while the tables are being checked.
template <NamedEnum T>
T memberIn(std::string_view column, std::string_view text) {
    if (text.empty() && enumTable<T>().exact("None") == 0) return T{};
    if (TableFaults::current() && !enumTable<T>().exact(text))
        throw FormatError(format("{0} \"{1}\" is no {2}", column, text, namesFor(enumTable<T>(), text)));
    return toEnum<T>(text);
}

} // namespace game
