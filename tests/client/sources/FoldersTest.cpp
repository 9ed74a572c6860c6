#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

// A folder may include only folders of later lines, besides itself. Folders on one line do not include each other, but
// for the last line and for the features, which use each other's public headers.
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

TEST(Folders, IncludeOnlyWhatLiesBelow) {
    std::map<std::string, int> line;
    for (size_t i = 0; i < order.size(); i++)
        for (auto& folder : order[i]) line[folder] = static_cast<int>(i);

    const std::regex include("#include \"(client/([a-z_]+)/[^\"]+)\"");
    int seen = 0;
    for (auto& entry : std::filesystem::recursive_directory_iterator("client")) {
        const std::string path = entry.path();
        const auto extension = entry.path().extension();
        const std::string folder = path.substr(7, path.find('/', 7) - 7);
        if ((extension != ".h" && extension != ".cpp") || path.find('/', 7) == path.npos) continue;
        ASSERT_TRUE(line.count(folder)) << path << ": give its folder a place in this test";
        std::ifstream file(path);
        for (std::string text; std::getline(file, text);) {
            std::smatch found;
            if (!std::regex_search(text, found, include)) continue;
            seen++;
            const int from = line[folder], to = line.at(found[2]);
            const bool mayShare = folder == found[2] || from == features || from == data;
            EXPECT_TRUE(to > from || (to == from && mayShare)) << path << " includes " << found[1];
        }
    }
    EXPECT_GT(seen, 500);
}
