#include <filesystem>
#include <fstream>
#include <regex>

#include <gtest/gtest.h>

// The last digit of what these functions return depends on the processor and the C library, and a single different
// digit changes a whole battle. engine/base/Portable.h has functions that return the same everywhere.
TEST(Machines, FightTheSameBattles) {
    const std::regex differs(
        R"((^|std::|[^\w:.>])(sin|cos|tan|asin|acos|atan2?|sinh|cosh|tanh|pow|exp2?|expm1|log(2|10|1p)?|)"
        R"(hypot|cbrt|tgamma|lgamma|erfc?)f?\()");
    int seen = 0;
    for (const char* folder : {"client/battle", "engine/base", "engine/core", "engine/motion"})
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string path = entry.path();
            if (!path.ends_with(".h") && !path.ends_with(".cpp")) continue;
            seen++;
            std::ifstream file(path);
            for (std::string line; std::getline(file, line);) {
                const std::string code = line.substr(0, line.find("//"));
                EXPECT_FALSE(std::regex_search(code, differs)) << path << ": " << line;
            }
        }
    EXPECT_GT(seen, 200);
}
