#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>

// If two types have the same name, the linker silently keeps the functions of only one of them. Objects of the other
// type are then destroyed by the wrong destructor.
TEST(Names, BelongToOneType) {
    const std::regex type("(?:struct|class) (\\w+)(?: final)?(?: : [^;{]*)? \\{.*"), space("namespace ([\\w:]+) \\{");
    std::map<std::string, std::string> places;
    for (const char* folder : {"engine", "client", "tests"})
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string path = entry.path();
            if (!path.ends_with(".h") && !path.ends_with(".cpp")) continue;
            if (path.ends_with("Benchmark.cpp")) continue; // a program of its own
            std::ifstream file(path);
            std::string outer;
            bool isHidden = false; // in an anonymous namespace
            for (std::string line; std::getline(file, line);) {
                std::smatch found;
                if (line == "namespace {") isHidden = true;
                else if (line == "} // namespace") isHidden = false;
                else if (std::regex_match(line, found, space)) outer = found[1];
                else if (line.starts_with("} // namespace ")) outer.clear();
                else if (!isHidden && (line.starts_with("struct ") || line.starts_with("class ")) &&
                         std::regex_match(line, found, type)) {
                    const auto [other, isNew] = places.emplace(outer + "::" + found[1].str(), path);
                    EXPECT_TRUE(isNew) << found[1] << " is in " << path << " and in " << other->second
                                       << ": put one into an anonymous namespace";
                }
            }
        }
    EXPECT_GT(places.size(), 500u);
}
