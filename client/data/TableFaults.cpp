/*
 * Collects mistakes in the game's tables while they are read and hands them to the report function
 * with table, line and text. readRow notes which row is being read, so that logged warnings and
 * errors, calls of tell and thrown errors are reported for that row. addWrongColumns compares the
 * columns of the tables with those that were asked for, so it belongs after all reading. One
 * object at a time can collect, since `collecting` holds a single pointer.
 */
#include "client/data/TableFaults.h"

#include <algorithm>
#include <map>
#include <set>

#include "client/data/CSVReader.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game {

// ---- Words that look alike ----

// Returns how many letters have to be changed, added, left out or swapped with the next one to turn `a` into `b`.
static size_t distanceOf(std::string_view a, std::string_view b) {
    // now[j] is the distance from the first i letters of `a` to the first j letters of `b`. Three
    // rows are enough, because a step looks back two rows at most.
    std::vector<size_t> twoBefore, before(b.size() + 1), now(b.size() + 1);
    for (size_t j = 0; j <= b.size(); j++) now[j] = j;
    for (size_t i = 1; i <= a.size(); i++) {
        twoBefore = std::exchange(before, now);
        now[0] = i;
        for (size_t j = 1; j <= b.size(); j++) {
            now[j] = std::min({before[j] + 1, now[j - 1] + 1, before[j - 1] + (a[i - 1] != b[j - 1])});
            // Swapped neighbours cost 1 instead of two replacements. For "Lveel" and "Level" this
            // happens at i = 3 and j = 3, where twoBefore[1] is 0.
            if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                now[j] = std::min(now[j], twoBefore[j - 2] + 1);
        }
    }
    return now.back();
}

static void sortByLikeness(std::vector<std::string>& names, std::string_view word) {
    const std::string small = lower(word);
    std::ranges::stable_sort(names, {}, [&](auto& name) { return distanceOf(lower(name), small); });
}

std::string namesFor(const EnumTable& members, std::string_view text) {
    constexpr size_t few = 10, examples = 3;
    std::vector<std::string> names;
    for (auto& member : members.members()) names.push_back(member.name);
    // Up to ten members are listed in full; from eleven on, the three most similar names stand as
    // examples. The enum needs at least one member, because the last name is taken off to follow
    // the "or".
    const bool all = names.size() <= few;
    if (!all) {
        sortByLikeness(names, text);
        names.resize(examples);
    }
    const std::string last = names.back();
    names.pop_back();
    return members.name() + (all ? ": " : ", such as ") + joined(names, ", ") + (names.empty() ? "" : " or ") + last;
}

// ---- Faults ----

static TableFaults* collecting = nullptr;

TableFaults* TableFaults::current() { return collecting; }

TableFaults::TableFaults(Report report) : report(std::move(report)) {
    collecting = this;
    // The receiver holds `this`, so the destructor has to remove it. Messages logged outside a row
    // are ignored, as they have no place in a table.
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

void TableFaults::tell(const std::string& fault) {
    // Does nothing without a collector or outside a row, so loaders can call it unconditionally.
    if (!collecting || collecting->reading.empty()) return;
    const Place& place = collecting->reading.back();
    collecting->add(*place.table, place.row, fault);
}

// Whether a table may lack a column, for example "wave_table Direction". The list contains prefixes of such names.
static bool isOptional(const std::string& column) {
    // "world_dungeon_proto open_" covers open_date as well as open_time01, and "HeroSkillData",
    // without a column, covers all columns of the tables whose names begin so.
    constexpr const char* optional[] = {"HeroSkillData",
                                        "mob_table Monster_",
                                        "scenarioherodata ScenarioHero0",
                                        "hero_awake_table type_",
                                        "wave_table CheckerType",
                                        "wave_table Direction",
                                        "world_dungeon_proto open_",
                                        "world_dungeon_proto close_date",
                                        "shopproductdata bonusValue",
                                        "shopproductdata buyExposedLimitLevel",
                                        "shopproductdata buyLimitPrev"};
    return std::ranges::any_of(optional, [&](const char* beginning) { return column.starts_with(beginning); });
}

void TableFaults::addWrongColumns() {
    std::map<std::string, std::set<std::string_view>> unread;
    std::map<std::string, std::set<std::string>> missing;
    // Several readers can share a table name. A column counts as unread if none of them read it,
    // but as missing as soon as one of them lacked it.
    for (auto& table : tables) {
        missing[table->name].insert(table->missingColumns().begin(), table->missingColumns().end());
        auto columns = table->unreadColumns();
        auto [known, isFirst] = unread.try_emplace(table->name, columns.begin(), columns.end());
        if (!isFirst)
            std::erase_if(known->second,
                          [&](auto column) { return std::count(columns.begin(), columns.end(), column) == 0; });
    }
    for (auto& [table, columns] : unread)
        for (auto column : columns) {
            if (column.starts_with('#')) continue;
            std::vector<std::string> others(missing[table].begin(), missing[table].end());
            sortByLikeness(others, column);
            // Up to a third of the letters may differ. "Direktion" has nine, so 3 changes are
            // allowed, and "Direction" is suggested with 1.
            const bool isLike = !others.empty() && distanceOf(lower(others[0]), lower(column)) <= column.size() / 3;
            // Erased, so that the loop below does not report the same misspelling again as a
            // missing column.
            if (isLike) missing[table].erase(others[0]);
            report(table, 1,
                   format("nothing reads the column {0}", column) + (isLike ? format(": write {0}", others[0]) : ""));
        }
    for (auto& [table, columns] : missing)
        for (auto& column : columns)
            if (!isOptional(table + " " + column)) report(table, 1, format("lacks the column {0}", column));
}

void TableFaults::readRow(const CSVReader& table, int row, const std::function<void()>& read) {
    reading.push_back({&table, row});
    try {
        read();
    } catch (const Error& error) {
        // Errors about numbers quote the cell, but do not name its column, which is added here.
        const std::string column(table.lastRead()), quoted = format("\"{0}\" is", table.GetData(row, column));
        // If the cell "abc" in a column Level causes a message that begins with "abc" in quotes
        // and "is", the report begins with Level.
        add(table, row, (std::string_view(error.what()).starts_with(quoted) ? column + " " : "") + error.what());
    }
    reading.pop_back();
}

} // namespace game
