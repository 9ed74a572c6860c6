#include "client/data/CSVReader.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace game {

// ---- Reading ----

static void unifyLineEnds(std::string& text) {
    if (text.find('\r') == std::string::npos) return;
    if (text.find('\n') == std::string::npos) std::replace(text.begin(), text.end(), '\r', '\n');
    else std::erase(text, '\r');
}

Shared<CSVReader> CSVReader::LoadCSV(std::string text) {
    auto reader = make<CSVReader>(std::move(text));
    return reader->value_lines.empty() ? nullptr : reader;
}

CSVReader::CSVReader(std::string whole, bool bNormalized) : text(std::move(whole)), bNormalized(bNormalized) {
    unifyLineEnds(text);
    std::string_view rest = text;
    if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3); // the mark of an editor
    while (!rest.empty()) {
        size_t end = std::min(rest.find('\n'), rest.size());
        if (end > 0) value_lines.push_back(rest.substr(0, end));
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    if (value_lines.empty()) return;

    int index = 0;
    for (std::string_view name : ParseLine(0)) {
        if (!bNormalized) name = trimmed(name);
        if (subtitles.emplace(name, COLS()).second) columns.push_back({name, index}); // the first of a name counts
        index++;
    }
}

const std::vector<std::string_view>& CSVReader::ParseLine(int line, size_t last) const {
    if (line != cached_row) {
        cached_row = line;
        cached_line.clear();
        unread = value_lines[static_cast<size_t>(line)];
    }
    while (!unread.empty() && cached_line.size() <= last) {
        if (unread[0] == '"' && !bNormalized) {
            if (!takeQuoted(unread)) unread = {};
            continue;
        }
        size_t end = std::min(unread.find(','), unread.size());
        std::string_view cell = unread.substr(0, end);
        if (bNormalized && cell.find("@@") != std::string_view::npos) cell = rewritten(cell, replaced(cell, "@@", ","));
        cached_line.push_back(cell);
        unread.remove_prefix(std::min(end + 1, unread.size()));
    }
    return cached_line;
}

// Takes a cell that begins with a quote off the front. False: it is never closed, and the line ends without it.
bool CSVReader::takeQuoted(std::string_view& rest) const {
    size_t close = rest.find('"', 1);
    bool pairs = false;
    while (close != std::string_view::npos && close + 1 < rest.size() && rest[close + 1] == '"') {
        pairs = true;
        close = rest.find('"', close + 2);
    }
    if (close == std::string_view::npos) return false;

    std::string_view cell = rest.substr(1, close - 1);
    size_t end = std::min(rest.find(',', close), rest.size());
    std::string_view tail = rest.substr(close + 1, end - close - 1); // what follows the closing quote belongs to it
    if (pairs || !tail.empty()) cell = rewritten(cell, replaced(cell, "\"\"", "\"") + std::string(tail));
    cached_line.push_back(cell);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    return true;
}

std::string_view CSVReader::rewritten(std::string_view cell, const std::string& as) const {
    return rewrittenCells.try_emplace(cell.data(), as).first->second;
}

int CSVReader::find(std::string_view key) const {
    if (next < COLS() && columns[static_cast<size_t>(next)].name == key) return next++;
    auto found = subtitles.find(key);
    if (found == subtitles.end()) return -1;
    next = found->second + 1;
    return found->second;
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
int CSVReader::GetDataInt(int row, std::string_view key) const { return toIntOr(GetData(row, key), 0); }
float CSVReader::GetDataFloat(int row, std::string_view key) const { return toFloatOr(GetData(row, key), 0); }
bool CSVReader::GetDataBool(int row, std::string_view key) const {
    return equalsIgnoringCase(trimmed(GetData(row, key)), "true");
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
        if (written.find_first_not_of(',') == std::string::npos) continue;
        written.back() = '\n';
        result += written;
    }
    result.erase(result.find_last_not_of('\n') + 1);
    return result;
}

// ---- Rows ----

CSVRow::CSVRow(Shared<const CSVReader> table, int row, std::string_view without, std::string_view orWithout)
    : table(std::move(table)), row(row) {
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

KeyValuePairString CSVRow::Step::operator*() const {
    return {row.table->GetSubtitle(column), row.table->cell(row.row, column)};
}
CSVRow::Step& CSVRow::Step::operator++() {
    do column++;
    while (row.hides(column));
    return *this;
}

} // namespace game
