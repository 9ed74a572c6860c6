#include <gtest/gtest.h>

#include "client/battle/PassiveScript.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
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

    auto expectRow = [&](std::string_view name) {
        const size_t start = document.find(format("| `{0}` |", name));
        ASSERT_NE(start, std::string::npos) << "docs/skills.md has no row for " << name;
        EXPECT_EQ(document.substr(start, document.find('\n', start) - start).find("nobody"), std::string::npos) << name;
    };
    for (auto type : enumValues<EffectType>())
        if (type != EffectType::None) expectRow(enumText(type));
    for (auto type : enumValues<PassiveScript::PassiveType>())
        if (type != PassiveScript::PassiveType::None) expectRow(enumText(type));
    for (auto type : enumValues<Skill::AddStatusType>())
        if (type != Skill::AddStatusType::None) expectRow(enumText(type));
    for (const auto* info : ClassInfo::all())
        if (const std::string_view name = info->name(); info->isA(ClassInfo::find("Skill")))
            if (name != "Skill" && name != "Skill_Strikes") expectRow(name); // those are only bases
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

} // namespace
} // namespace game
