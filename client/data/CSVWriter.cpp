/*
 * Collects table rows in memory and turns them into comma-separated text. The constructor fixes
 * the columns, each new row is addressed by the index handed out when it was made, and saving
 * writes the text that joins the header line and the rows.
 */
#include "client/data/CSVWriter.h"

#include <algorithm>

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/store/Files.h"

namespace game {

CSVWriter::CSVWriter(std::vector<std::string> names) : keys(std::move(names)) {
    // std::find returns the first equal name, so a key that is not its own first match repeats an
    // earlier one. With a, b, a the third key finds position 0.
    for (auto key = keys.begin(); key != keys.end(); ++key)
        if (std::find(keys.begin(), key, *key) != key) throw DuplicateKeyError("Two columns are called " + *key);
}

int CSVWriter::MakeOneRow() {
    // Builds a row with one empty text per column, so cells that are never set still get their
    // commas.
    values.emplace_back(keys.size());
    return static_cast<int>(values.size()) - 1;
}

void CSVWriter::SetData(int row, std::string_view key, std::string value) {
    auto column = std::find(keys.begin(), keys.end(), key);
    if (column == keys.end()) throw MissingKeyError("Has not found key(" + std::string(key) + ")");
    if (row < 0 || row >= static_cast<int>(values.size()))
        throw IndexError("Out of range(row:" + std::to_string(row) + ")");
    values[static_cast<size_t>(row)][static_cast<size_t>(column - keys.begin())] = std::move(value);
}

std::string CSVWriter::GetCSVText() const {
    std::string text = joined(keys, ",") + "\n";
    for (auto& row : values) text += joined(row, ",") + "\n";
    return text;
}

void CSVWriter::Save(const std::string& file_path) const { Files::write(file_path, GetCSVText()); }

} // namespace game
