#include "client/data/TableFaults.h"

#include <algorithm>
#include <map>
#include <set>

#include "client/data/CSVReader.h"
#include "engine/base/Log.h"

namespace game {

static TableFaults* collecting = nullptr;

TableFaults* TableFaults::current() { return collecting; }

TableFaults::TableFaults(Report report) : report(std::move(report)) {
    collecting = this;
    receiver = log::addReceiver([this](const LogEntry& entry) {
        bool isFault = entry.kind == LogKind::Warning || entry.kind == LogKind::Error;
        if (isFault && !reading.empty()) add(*reading.back().table, reading.back().row, entry.message);
    });
}

TableFaults::~TableFaults() {
    log::removeReceiver(receiver);
    collecting = nullptr;
}

void TableFaults::add(const CSVReader& table, int row, const std::string& fault) {
    report(table.name, table.lineOf(row), fault);
}

void TableFaults::addUnreadColumns() {
    std::map<std::string, std::set<std::string_view>> unread; // a table may have been loaded more than once
    for (auto& table : tables) {
        auto columns = table->unreadColumns();
        auto [known, isFirst] = unread.try_emplace(table->name, columns.begin(), columns.end());
        if (!isFirst)
            std::erase_if(known->second,
                          [&](auto column) { return std::count(columns.begin(), columns.end(), column) == 0; });
    }
    for (auto& [table, columns] : unread)
        for (auto column : columns)
            if (!column.starts_with('#')) report(table, 1, format("nothing reads the column {0}", column));
}

void TableFaults::readRow(const CSVReader& table, int row, const std::function<void()>& read) {
    reading.push_back({&table, row});
    try {
        read();
    } catch (const Error& error) {
        add(table, row, error.what());
    }
    reading.pop_back();
}

} // namespace game
