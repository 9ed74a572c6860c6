#include "client/data/RecordReader.h"

#include <map>

#include "client/data/CSVReader.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {

static std::string plain(std::string_view name) { return lower(replaced(name, "_", "")); }

RecordReader::RecordReader(const CSVReader& table, const ClassInfo& record) : table(table) {
    std::map<std::string, std::string_view> known;
    for (int i = 0; i < table.COLS(); i++) known.emplace(plain(table.GetSubtitle(i)), table.GetSubtitle(i));
    for (auto& field : record.fields()) {
        const auto column = known.find(plain(field.name.text()));
        columns.emplace_back(&field, column != known.end() ? column->second : field.name.text());
    }
}

void RecordReader::read(int row, void* record) const {
    for (auto& [field, column] : columns) {
        void* value = field->in(record);
        switch (field->type->kind) {
            case Type::Kind::Flag: *static_cast<bool*>(value) = table.GetDataBool(row, column); break;
            case Type::Kind::Int: *static_cast<int*>(value) = table.GetDataInt(row, column); break;
            case Type::Kind::Float: *static_cast<float*>(value) = table.GetDataFloat(row, column); break;
            case Type::Kind::Text: *static_cast<std::string*>(value) = table.GetData(row, column); break;
            case Type::Kind::Enum:
                *static_cast<int32_t*>(value) = table.GetDataMember(row, column, field->type->members());
                break;
            default: throw ArgumentError(format("No cell fits the field {0}", field->name.text()));
        }
    }
}

} // namespace game
