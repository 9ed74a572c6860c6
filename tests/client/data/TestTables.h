#pragma once

#include <map>
#include <string>

#include "client/data/GameDataTable.h"

namespace game {

// Makes GameDataTable read these tables instead of the game's, and resets it at the start and at the end.
//
//     TestTables tables{{"userExpDataProto", "Level,NeedExp\n"
//                                            "1,100\n"
//                                            "2,250\n"}};
//     GameDataTable::Instance().Initialize_UserExpData();
//     EXPECT_EQ(GameDataTable::Instance().GetUserMaxLevel(), 2);
class TestTables {
public:
    TestTables(std::initializer_list<std::pair<const std::string, std::string>> tables = {})
        : texts(tables), before(GameDataTable::LoadGameData) {
        GameDataTable::Reset();
        GameDataTable::LoadGameData = [this](const std::string& name) -> std::optional<std::string> {
            auto text = texts.find(name);
            return text == texts.end() ? std::nullopt : std::optional(text->second);
        };
    }
    ~TestTables() {
        GameDataTable::LoadGameData = before;
        GameDataTable::Reset();
    }
    TestTables(const TestTables&) = delete;

    std::map<std::string, std::string> texts;

private:
    decltype(GameDataTable::LoadGameData) before;
};

} // namespace game
