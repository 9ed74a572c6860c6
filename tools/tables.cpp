// Writes the four tables that are computed from other tables, checks all tables and texts of the game, and notes in
// docs/skills.md which heroes and monsters have which skills:
//
//     ./play tables            after every change of a table
//     ./play tables --check    only checks, and writes nothing
#include <cstdio>
#include <cstring>

#include "client/check/SkillUsers.h"
#include "client/check/TableCheck.h"
#include "client/data/CSUtil.h"
#include "client/data/TableFaults.h"
#include "engine/base/Error.h"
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
    log::setConsole(false); // the loaders log a line for each table
    try {
        std::string folder = arguments[1];
        auto content = std::make_shared<ContentFolder>(folder);
        if (!content->read("tables/hero_table.csv"))
            throw Error("\"" + folder + "\" is no folder with the game's content");
        content::add(content);
        if (!check) {
            // Without this, a bad row would end the program here. checkTables() reports it later.
            TableFaults ignored([](auto&, int, auto&) {});
            for (auto& [name, text] : CSUtil::BuildIndexTables())
                // Leaves unchanged files alone, since the next build would otherwise pack all content again.
                if (content->read("tables/" + name + ".csv") != text)
                    Files::write(folder + "/tables/" + name + ".csv", text);
        }
        const ContentFolder code(folder + "/../client");
        auto faults = checkTables(*content, &code);
        const std::string skills = folder + "/../docs/skills.md";
        if (faults.empty() && Files::exists(skills)) {
            const std::string document = withSkillUsers(Files::read(skills));
            if (!check) Files::write(skills, document);
            for (auto& fault : missingSkillRows(document)) faults.push_back("docs/skills.md: " + fault);
        }
        for (auto& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
        if (faults.empty()) std::printf("The tables and texts fit together.\n");
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
