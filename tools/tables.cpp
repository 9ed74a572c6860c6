// Checks the tables and texts of the game against each other, after writing the four index tables that go
// wrong by hand:
//
//     tables CONTENT-FOLDER            after every change of a table
//     tables CONTENT-FOLDER --check    only looks
#include <cstdio>
#include <cstring>

#include "client/check/TableCheck.h"
#include "client/data/CSUtil.h"
#include "engine/base/Log.h"
#include "engine/store/Files.h"

using namespace engine;
using namespace game;

int main(int count, char** arguments) {
    bool check = count == 3 && std::strcmp(arguments[2], "--check") == 0;
    if (count != 2 && !check) {
        std::fprintf(stderr, "tables CONTENT-FOLDER [--check]\n");
        return 2;
    }
    log::setConsole(false); // the loaders talk a lot
    try {
        std::string folder = arguments[1];
        auto content = std::make_shared<ContentFolder>(folder);
        content::add(content);
        if (!check)
            for (auto& [name, text] : CSUtil::BuildIndexTables())
                Files::write(folder + "/tables/" + name + ".csv", text);
        auto faults = checkTables(*content);
        for (auto& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
        if (faults.empty()) std::printf("The tables and texts fit together.\n");
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
