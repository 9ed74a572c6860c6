#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

// Builds a table row by row. Texts are written without quoting, so they must not contain commas, quotes or line ends.
class CSVWriter {
public:
    static Shared<CSVWriter> CreateCSVWriter(std::vector<std::string> keys) { return make<CSVWriter>(std::move(keys)); }
    explicit CSVWriter(std::vector<std::string> keys); // the column names

    int MakeOneRow(); // adds a row of empty texts and returns its index
    void SetData(int row, std::string_view key, std::string value);
    std::string GetCSVText() const;
    void Save(const std::string& file_path) const; // replaces the file

private:
    std::vector<std::string> keys;
    std::vector<std::vector<std::string>> values;
};

} // namespace game
