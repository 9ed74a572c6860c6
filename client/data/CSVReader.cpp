/*
 * Splits a table's text into lines at once, but cuts a line into cells only when one of them is
 * read, and keeps the last line used. A read goes from the column name through find to an index,
 * then through cell to ParseLine; the typed getters convert the result. Cells are views into the
 * text or into rewrittenCells, so stored strings must not move or change. Even const reads change
 * the cached line, so threads must not share a reader without a lock. CSVRow offers one row
 * through the same cells.
 */
#include "client/data/CSVReader.h"

#include <algorithm>

#include "client/data/TableFaults.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {

// ---- Reading ----

static void unifyLineEnds(std::string& text) {
    if (text.find('\r') == std::string::npos) return;
    // Without any '\n', the '\r' is itself the line end, and erasing it would join the table into
    // a single line.
    if (text.find('\n') == std::string::npos) std::replace(text.begin(), text.end(), '\r', '\n');
    else std::erase(text, '\r');
}

Shared<CSVReader> CSVReader::LoadCSV(std::string text) {
    auto reader = make<CSVReader>(std::move(text));
    return reader->value_lines.empty() ? nullptr : reader;
}

Shared<CSVReader> CSVReader::CreateReader() { return make<CSVReader>(""); }

CSVReader::CSVReader(std::string whole, bool bNormalized) : text(std::move(whole)), bNormalized(bNormalized) {
    // Line ends are changed before any view is taken, since the lines, names and cells point into
    // text.
    unifyLineEnds(text);
    std::string_view rest = text;
    if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3); // a byte-order mark
    while (!rest.empty()) {
        size_t end = std::min(rest.find('\n'), rest.size());
        if (end > 0) value_lines.push_back(rest.substr(0, end));
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    if (value_lines.empty()) return;

    int index = 0;
    for (std::string_view name : ParseLine(0)) {
        if (!bNormalized) name = trimmed(name);
        // COLS() is the position in columns and index the position in the line. They part after a
        // repeated name: in "a,b,a,c", c is at 2 in columns but has index 3.
        if (subtitles.emplace(name, COLS()).second)
            columns.push_back({name, index}); // if a name is repeated, its first column counts
        index++;
    }
}

const std::vector<std::string_view>& CSVReader::ParseLine(int line, size_t last) const {
    if (line != cached_row) {
        cached_row = line;
        cached_line.clear();
        unparsed = value_lines[static_cast<size_t>(line)];
    }
    // Cells up to `last` are cut and the rest waits: for "a,b,c,d" and last = 1, "c,d" is left for
    // a later call. The returned list is refilled when another line is parsed, so callers must not
    // hold it across reads.
    while (!unparsed.empty() && cached_line.size() <= last) {
        if (unparsed[0] == '"' && !bNormalized) {
            if (!takeQuoted(unparsed)) unparsed = {};
            continue;
        }
        size_t end = std::min(unparsed.find(','), unparsed.size());
        std::string_view cell = unparsed.substr(0, end);
        if (bNormalized && cell.find("@@") != std::string_view::npos) cell = rewritten(cell, replaced(cell, "@@", ","));
        cached_line.push_back(cell);
        unparsed.remove_prefix(std::min(end + 1, unparsed.size()));
    }
    return cached_line;
}

// Moves the quoted cell at the front of `rest` to the cached line. Returns false if its closing quote is missing.
bool CSVReader::takeQuoted(std::string_view& rest) const {
    size_t close = rest.find('"', 1);
    bool pairs = false;
    // A doubled quote does not end the cell, so the search goes on behind the pair: in "a""b",c it
    // passes the quotes at 2 and 3 and stops at 5.
    while (close != std::string_view::npos && close + 1 < rest.size() && rest[close + 1] == '"') {
        pairs = true;
        close = rest.find('"', close + 2);
    }
    if (close == std::string_view::npos) return false;

    std::string_view cell = rest.substr(1, close - 1);
    size_t end = std::min(rest.find(',', close), rest.size());
    // Text behind the closing quote belongs to the cell.
    std::string_view tail = rest.substr(close + 1, end - close - 1);
    if (pairs || !tail.empty()) cell = rewritten(cell, replaced(cell, "\"\"", "\"") + std::string(tail));
    cached_line.push_back(cell);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    return true;
}

std::string_view CSVReader::rewritten(std::string_view cell, const std::string& as) const {
    // A line may be parsed again after the cache has moved on. try_emplace then keeps the first
    // string, and an unordered_map does not move its elements as it grows, so views handed out
    // earlier stay valid.
    return rewrittenCells.try_emplace(cell.data(), as).first->second;
}

int CSVReader::find(std::string_view key) const {
    // After column 2, the name of column 3 is tried with one comparison before the hash look-up.
    // nextColumn equals COLS() after the last column, hence the bound.
    if (nextColumn >= COLS() || columns[static_cast<size_t>(nextColumn)].name != key) {
        auto found = subtitles.find(key);
        if (found == subtitles.end()) {
            if (TableFaults::current()) missing.emplace(key);
            return -1;
        }
        nextColumn = found->second;
    }
    columns[static_cast<size_t>(nextColumn)].wasRead = true;
    return nextColumn++;
}

std::string_view CSVReader::cell(int row, int column) const {
    if (column < 0 || row < 0 || row >= ROWS()) return {};
    auto index = static_cast<size_t>(columns[static_cast<size_t>(column)].index);
    auto& cells = ParseLine(row + 1, index);
    return index < cells.size() ? cells[index] : std::string_view();
}

// ---- Cells ----

std::string_view CSVReader::GetSubtitle(int idx) const {
    return idx >= 0 && idx < COLS() ? columns[static_cast<size_t>(idx)].name : std::string_view();
}

std::string_view CSVReader::GetData(int row, std::string_view key) const { return cell(row, find(key)); }

int CSVReader::GetDataInt(int row, std::string_view key) const {
    std::string_view text = GetData(row, key);
    int number = toIntOr(text, 0);
    // A second conversion with the default 1 tells a real 0 from a failure: "0" gives 0 both
    // times, while "x" gives 0, then 1, and is reported.
    if (number == 0 && TableFaults::current() && toIntOr(text, 1) == 1)
        reportUnreadable(row, key, text, "whole number");
    return number;
}

float CSVReader::GetDataFloat(int row, std::string_view key) const {
    std::string_view text = GetData(row, key);
    float number = toFloatOr(text, 0);
    if (number == 0 && TableFaults::current() && toFloatOr(text, 1) == 1) reportUnreadable(row, key, text, "number");
    return number;
}

bool CSVReader::GetDataBool(int row, std::string_view key) const {
    std::string_view text = trimmed(GetData(row, key));
    bool isTrue = equalsIgnoringCase(text, "true");
    if (!isTrue && TableFaults::current() && !equalsIgnoringCase(text, "false"))
        reportUnreadable(row, key, text, "TRUE or FALSE");
    return isTrue;
}

int32_t CSVReader::GetDataMember(int row, std::string_view key, const EnumTable& members) const {
    std::string_view text = GetData(row, key);
    auto member = members.ignoringCase(text);
    if (!member) reportUnreadable(row, key, text, members);
    return member.value_or(0);
}

std::string CSVReader::ToString() const {
    std::string result;
    for (auto& column : columns) {
        if (&column != &columns.front()) result += ',';
        result += trimmed(column.name);
    }
    result += '\n';
    for (int line = 1; line <= ROWS(); line++) {
        std::string written;
        for (std::string_view cell : ParseLine(line)) written += replaced(cell, ",", "@@") + ',';
        // Rows with only empty cells are left out, so row numbers may differ once the result is
        // read again.
        if (written.find_first_not_of(',') == std::string::npos) continue;
        written.back() = '\n';
        result += written;
    }
    result.erase(result.find_last_not_of('\n') + 1);
    return result;
}

// ---- Reports ----

void CSVReader::reportUnreadable(int row, std::string_view key, std::string_view text, std::string_view wanted) const {
    if (auto* faults = TableFaults::current(); faults && !text.empty())
        faults->add(*this, row, format("{0} \"{1}\" is no {2}", key, text, wanted));
}
void CSVReader::reportUnreadable(int row, std::string_view key, std::string_view text, const EnumTable& wanted) const {
    auto* faults = TableFaults::current();
    if (!faults) return;
    if (!text.empty()) reportUnreadable(row, key, text, namesFor(wanted, text));
    else if (find(key) >= 0 && !wanted.ignoringCase("None"))
        faults->add(*this, row, format("{0} is empty: it needs a {1}", key, namesFor(wanted, text)));
}

int CSVReader::lineOf(int row) const {
    if (row < 0 || row >= ROWS()) return 1;
    const char* start = value_lines[static_cast<size_t>(row) + 1].data();
    return 1 + static_cast<int>(std::count(text.data(), start, '\n'));
}

std::vector<std::string_view> CSVReader::unreadColumns() const {
    std::vector<std::string_view> unread;
    for (int i = 0; i < COLS(); i++) {
        auto isFilled = [&] {
            // Uses the index directly, since a look-up through find would mark the column as read.
            for (int row = 0; row < ROWS(); row++)
                if (!cell(row, i).empty()) return true;
            return false;
        };
        auto& column = columns[static_cast<size_t>(i)];
        if (!column.wasRead && isFilled()) unread.push_back(column.name);
    }
    return unread;
}

bool CSVReader::hasCellsBeyondColumns(int row) const {
    // The width is copied out first, because both ParseLine calls return the same cached list.
    const size_t width = ParseLine(0).size();
    auto& cells = ParseLine(row + 1);
    return std::any_of(cells.begin() + static_cast<std::ptrdiff_t>(std::min(width, cells.size())), cells.end(),
                       [](std::string_view cell) { return !cell.empty(); });
}

int CSVReader::cellsOf(int row) const {
    const auto line = static_cast<size_t>(row) + 1;
    // ParseLine adds no cell after a comma at the end, so it finds two cells in "5,7," and this
    // returns 3.
    return static_cast<int>(ParseLine(row + 1).size()) + (value_lines[line].ends_with(',') ? 1 : 0);
}

// ---- Rows ----

CSVRow::CSVRow(Shared<const CSVReader> table, int row, std::string_view without, std::string_view orWithout)
    : table(std::move(table)), row(row) {
    // The parameter has been moved from, so this->table is needed. A name that the table lacks
    // gives -1, which hides no column.
    if (!without.empty()) hidden[0] = this->table->find(without);
    if (!orWithout.empty()) hidden[1] = this->table->find(orWithout);
}

CSVRow::Step CSVRow::begin() const {
    Step step(*this, -1);
    return ++step;
}
CSVRow::Step CSVRow::end() const { return Step(*this, table ? table->COLS() : 0); }

std::string_view CSVRow::operator[](std::string_view key) const {
    int column = table ? table->find(key) : -1;
    return column < 0 || hides(column) ? std::string_view() : table->cell(row, column);
}
bool CSVRow::has(std::string_view key) const {
    int column = table ? table->find(key) : -1;
    return column >= 0 && !hides(column);
}

void CSVRow::each(const std::function<bool(std::string_view column, std::string_view text)>& take) const {
    const auto read = [&] {
        // The loop reads cells without find and so marks nothing; only columns that `take` accepts
        // count as read.
        for (auto [column, text] : *this)
            if (take(column, text)) table->find(column); // marks the column as read
    };
    if (auto* faults = TableFaults::current(); faults && table) faults->readRow(*table, row, read);
    else read();
}

void CSVRow::tell(const std::string& fault) const {
    if (auto* faults = TableFaults::current(); faults && table) faults->add(*table, row, fault);
}

KeyValuePairString CSVRow::Step::operator*() const {
    return {row.table->GetSubtitle(column), row.table->cell(row.row, column)};
}
CSVRow::Step& CSVRow::Step::operator++() {
    // The step comes before the test, so begin can start from -1, the value of an unset hidden
    // entry. Hidden indexes are below COLS(), so the loop stops there at the latest.
    do column++;
    while (row.hides(column));
    return *this;
}

} // namespace game
