#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"

namespace game {

// Builds a table row by row. Texts are written as they are: they must hold no comma, quote or line end.
class CSVWriter {
public:
    explicit CSVWriter(std::vector<std::string> keys); // the column names

    int MakeOneRow(); // of empty texts; answers its number
    void SetData(int row, std::string_view key, std::string value);
    std::string GetCSVText() const;
    void Save(const std::string& file_path) const; // replaces the file

private:
    std::vector<std::string> keys;
    std::vector<std::vector<std::string>> values;
};

} // namespace game
