#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

// A folder may include itself and the folders of later lines. Folders of the same line must not include each other,
// except in the last line and in the line that begins with "lobby".
static const std::vector<std::vector<std::string>> order = {{"check"},
                                                            {"boot"},
                                                            {"lobby", "party", "battle_ui", "heroes", "items", "shop",
                                                             "events", "social", "guild", "arena", "story", "dungeons"},
                                                            {"battle_view"},
                                                            {"battle"},
                                                            {"emulation", "net"},
                                                            {"ui"},
                                                            {"assets"},
                                                            {"places", "presentation"},
                                                            {"platform"},
                                                            {"model"},
                                                            {"settings"},
                                                            {"records", "data"}};
static const int features = 2, data = 12;

// The folders of client/battle, which client/README.md calls rooms. Each may include itself and the rooms after it in
// this list. All rooms may include the headers that stand directly in client/battle, and these headers may include only
// the last room.
static const std::vector<std::string> rooms = {"stage",  "entry", "minds", "dangers", "skills",
                                               "orders", "blows", "units", "signs",   "statuses"};

// Calls check(path, header) for each header of the client that a source below the folder includes. Returns their
// number.
template <class Check>
static int eachInclude(const std::string& folder, Check check) {
    const std::regex include("#include \"(client/[^\"]+)\"");
    int seen = 0;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        const std::string path = entry.path();
        if (!path.ends_with(".h") && !path.ends_with(".cpp")) continue;
        std::ifstream file(path);
        for (std::string text; std::getline(file, text);) {
            std::smatch found;
            if (!std::regex_search(text, found, include)) continue;
            seen++;
            check(path, found[1].str());
        }
    }
    return seen;
}

// Returns the name of the folder that begins at this position of the path; empty if a file begins there.
static std::string folderIn(const std::string& path, size_t before) {
    const size_t end = path.find('/', before);
    return end == path.npos ? "" : path.substr(before, end - before);
}

TEST(Folders, IncludeOnlyWhatLiesBelow) {
    std::map<std::string, int> line;
    for (size_t i = 0; i < order.size(); i++)
        for (auto& folder : order[i]) line[folder] = static_cast<int>(i);

    const size_t client = std::string("client/").size();
    const int seen = eachInclude("client", [&](const std::string& path, const std::string& header) {
        const std::string folder = folderIn(path, client), other = folderIn(header, client);
        if (folder.empty() || other.empty()) return;
        ASSERT_TRUE(line.count(folder)) << path << ": give its folder a place in this test";
        const int from = line[folder], to = line.at(other);
        const bool mayShare = folder == other || from == features || from == data;
        EXPECT_TRUE(to > from || (to == from && mayShare)) << path << " includes " << header;
    });
    EXPECT_GT(seen, 500);
}

TEST(Folders, RoomsOfBattlesIncludeOnlyWhatLiesBelow) {
    const std::string battle = "client/battle/";
    const auto placeOf = [&](const std::string& path) {
        return std::ranges::find(rooms, folderIn(path, battle.size())) - rooms.begin();
    };
    const int seen = eachInclude(battle, [&](const std::string& path, const std::string& header) {
        const std::string room = folderIn(path, battle.size());
        ASSERT_TRUE(room.empty() || placeOf(path) < std::ssize(rooms))
            << path << ": give its room a place in this test";
        if (!header.starts_with(battle) || folderIn(header, battle.size()).empty()) return;
        const auto lowest = std::ssize(rooms) - 1;
        EXPECT_GE(placeOf(header), room.empty() ? lowest : placeOf(path)) << path << " includes " << header;
    });
    EXPECT_GT(seen, 500);
}
