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

// Collects the faults of tables while they are read; for the check of the tables. Without an instance, an unreadable
// cell reads as 0 and an error ends the load. With one, both are reported with file and line, the row is left out, and
// loading goes on.
class TableFaults {
public:
    using Report = std::function<void(const std::string& table, int line, const std::string& fault)>;

    explicit TableFaults(Report report);
    ~TableFaults();
    TableFaults(const TableFaults&) = delete;
    TableFaults& operator=(const TableFaults&) = delete;

    static TableFaults* current(); // null while the tables are not being checked
    // For code that tolerates what it does not understand: a fault of the row that is being read, if they are being checked.
    static void tell(const std::string& fault);

    void add(const CSVReader& table, int row, const std::string& fault);
    // Adds the columns that nothing has read, and those that are missing, of all tables so far. Names that begin with "#"
    // are notes.
    void addWrongColumns();

    // ---- For loaders ----

    void keep(Shared<CSVReader> table) { tables.push_back(std::move(table)); }
    void keepMissing(const std::string& table) { report(table, 1, "is missing or empty"); }
    // Errors, and what is logged as an error or a warning meanwhile, become faults of the row.
    void readRow(const CSVReader& table, int row, const std::function<void()>& read);

private:
    struct Place {
        const CSVReader* table;
        int row;
    };
    Report report;
    std::vector<Shared<CSVReader>> tables;
    std::vector<Place> reading; // the innermost row is the last
    int receiver;
};

// What a wrong cell should name: "SELL_TYPE: GOLD or CASH", or of a long enumeration the members that look like its text.
std::string namesFor(const EnumTable& members, std::string_view text);

// toEnum for a cell. An empty one is None, if there is such a member. Only the check of the tables refuses a number in the
// place of a name.
template <NamedEnum T>
T memberIn(std::string_view column, std::string_view text) {
    if (text.empty() && enumTable<T>().exact("None") == 0) return T{};
    if (TableFaults::current() && !enumTable<T>().exact(text))
        throw FormatError(format("{0} \"{1}\" is no {2}", column, text, namesFor(enumTable<T>(), text)));
    return toEnum<T>(text);
}

} // namespace game
