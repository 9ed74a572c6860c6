#include <gtest/gtest.h>

#include "client/check/SkillUsers.h"
#include "client/check/TableCheck.h"
#include "client/data/GameDataTable.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

TEST(SkillUsers, AreKnownForEveryEffectAndKind) {
    auto content = std::make_shared<ContentFolder>("content");
    content::add(content);
    EXPECT_EQ(checkTables(*content), std::vector<std::string>());
    const std::string document = Files::read("docs/skills.md");
    EXPECT_EQ(withSkillUsers(document), document) << "docs/skills.md is out of date: run \"./play tables\"";
    EXPECT_EQ(missingSkillRows(document), std::vector<std::string>());
    EXPECT_EQ(missingSkillRows(replaced(document, "| `Stun` |", "| `Stunned` |")),
              std::vector<std::string>{"has no row for Stun"});
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

} // namespace
} // namespace game
