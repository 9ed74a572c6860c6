#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Class.h"

namespace game {

class CSVReader;

// Reads rows of a table into records: each registered field is read from the column with its name. Letter case and "_"
// are ignored, so the column "buy_level" fits the field buyLevel.
class RecordReader {
public:
    RecordReader(const CSVReader& table, const engine::ClassInfo& record);
    void read(int row, void* record) const;

private:
    const CSVReader& table;
    std::vector<std::pair<const engine::Field*, std::string_view>> columns;
};

} // namespace game
