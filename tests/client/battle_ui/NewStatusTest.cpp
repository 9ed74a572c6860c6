#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/statuses/Modifier.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/base/Number.h"
#include "engine/widgets/Sprite.h"
#include "tests/client/battle_ui/HudGround.h"

namespace game {

// A whole new status effect, as a feature would declare it in its own source file.
static const EffectType GLOOM = addMember<EffectType>("TestGloom");
struct GloomModifier : Modifier {
    int AttackPoint(PlayerController& unit, int attack) override {
        return attack - share(attack, unit.Status[GLOOM].Amount);
    }
};
static const Shared<Modifier> weaker = make<GloomModifier>();
static int hurt(const PlayerController&, float amount) { return roundToInt(amount * 10); }
static const StatusKinds gloom(
    {{.type = GLOOM, .lasts = true, .icon = 35, .body = "effects/status/Curse", .modifier = &weaker, .damage = hurt}});

struct NewStatus : HudGround {
    NewStatus() { makeHud(); }
};

TEST_F(NewStatus, IsAppliedAndShownByItsRowAlone) {
    PlayerController &hero = ground.hero<Skill_Attack>(1100, 10, 0), &friendly = ground.hero(3100, 10, 1),
                     &enemy = ground.monster(900100, 10, 0);
    begin();
    hud->HPBarDisplay = 1; // shows the icons of all statuses
    Skill& skill = *hero.object().component<Skill_Attack>();
    skill.Status1_Type = toEnum<EffectType>("TestGloom"); // the name of GLOOM in the data tables
    skill.Status1_Duration = 9;
    for (PlayerController* unit : {&friendly, &enemy}) skill.AddStatusEffects(*unit);
    World::run(2);
    EXPECT_FALSE(friendly.Has(GLOOM));
    ASSERT_TRUE(enemy.Has(GLOOM));
    const auto& icons = hud->characterBars.at(enemy).statusObjects;
    ASSERT_EQ(icons.size(), 1u);
    EXPECT_TRUE(icons[0]->isShown());
    EXPECT_EQ(icons[0]->component<Sprite>()->name, "Debuff_035");
    EXPECT_TRUE(enemy.EffectStatus.at(GLOOM));
}

TEST_F(NewStatus, ChangesItsUnitAsLongAsItLasts) {
    PlayerController &hero = ground.hero(1100, 10, 0), &enemy = ground.monster(900100, 10, 0);
    begin();
    const int attack = enemy.AttackPoint(), health = enemy.HP();
    for (float seconds : {1.0f, 3.0f}) enemy.ActiveStatus(hero, GLOOM, 0.3f, seconds);
    enemy.UpdateDotDamage();
    EXPECT_EQ(enemy.HP(), health - 6);
    EXPECT_EQ(enemy.AttackPoint(), attack - share(attack, 0.6f)); // two effects of the same type add up
    World::run(2 * 60);
    EXPECT_EQ(enemy.AttackPoint(), attack - share(attack, 0.3f));
    World::run(2 * 60);
    EXPECT_EQ(enemy.AttackPoint(), attack);
}

TEST_F(NewStatus, TheRowNamesTheSideThatItReaches) {
    PlayerController &hero = ground.hero(1100, 10, 0), &friendly = ground.hero(3100, 10, 1),
                     &enemy = ground.monster(900100, 10, 0);
    using enum EffectType;
    struct {
        EffectType type;
        // Whether allies and enemies can get the status. The three answers are for skills on enemies, on the team and
        // on all units.
        const char* allies;
        const char* enemies;
    } const rows[] = {{AttackPointUp, "yes yes yes ", "no no no "}, {Stun, "no no no ", "yes yes yes "},
                      {RemoveDebuff, "yes yes yes ", "no no no "},  {Stone, "no yes yes ", "yes yes yes "},
                      {Aggro, "no yes yes ", "yes no yes "},        {Blood, "no no no ", "no no no "}};
    for (auto& row : rows) {
        const auto reached = [&](PlayerController& unit) {
            std::string answers;
            for (auto aim : enumValues<Skill::TargetType>())
                answers += Skill::IsAllowApply(hero, unit, aim, row.type, {}) ? "yes " : "no ";
            return answers;
        };
        EXPECT_EQ(reached(friendly), row.allies) << enumText(row.type);
        EXPECT_EQ(reached(enemy), row.enemies) << enumText(row.type);
    }
}

} // namespace game
