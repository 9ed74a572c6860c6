#pragma once

#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Class.h"

namespace game {

class CSVReader;

// Reads rows of a table into records: each registered field takes the column of its name. Letter case and "_" do not
// count: "buy_level" is read into buyLevel.
class RecordReader {
public:
    RecordReader(const CSVReader& table, const engine::ClassInfo& record);
    void read(int row, void* record) const;

private:
    const CSVReader& table;
    std::vector<std::pair<const engine::Field*, std::string_view>> columns;
};

} // namespace game
