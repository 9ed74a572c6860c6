// How units show their status effects, with the templates that the battle's screen uses.
#include <gtest/gtest.h>

#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/presentation/ParticleTerminator.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

int shownEffects() {
    int count = 0;
    for ([[maybe_unused]] auto& effect : componentsOf<ParticleTerminator>()) count++;
    return count;
}

TEST(StatusLooks, LastAsLongAsTheEffect) {
    BattleGround ground;
    const Object* screen = loadTemplate("effects/Statuses");
    ASSERT_TRUE(screen);
    for (auto& info : screen->component<UIBattleHUD>()->StatusEffectInfos) {
        EXPECT_FALSE(ground.screen->EffectInfos.contains(info.Type)) << enumText(info.Type);
        ground.screen->EffectInfos.set(info.Type, info);
    }
    auto& unit = ground.monster(900100, 10, 0);
    unit.bTutorialControl = unit.ignoreStartPosition = true;
    const Battle& battle = ground.begin(true);
    ground.run(battle, 0.1f);

    for (int i = 1; i <= static_cast<int>(EffectType::Curse); i++) {
        const auto type = static_cast<EffectType>(i);
        const std::string name(enumText(type));
        const auto* looks = ground.screen->EffectInfos.find(type);
        // These three need no looks: animations show Crush and FlyDamage, and an icon shows Aggro (a taunt).
        const bool isBare = type == EffectType::Crush || type == EffectType::FlyDamage || type == EffectType::Aggro;
        ASSERT_EQ(looks && (looks->Marker || looks->Body), !isBare) << name;
        if (isBare) continue;
        unit.characterInfo->HP = unit.characterInfo->HPMaximum;
        if (StatusEffectManager::IsAllow(type)) {
            const float amount = type == EffectType::Shield ? 2 : 0.01f;
            unit.ActiveStatus(unit, type, amount, 1);
        } else {
            unit.PlayEffect(type, 0);
        }
        ground.run(battle, 0.5f);
        if (type != EffectType::DotHeal) EXPECT_GT(shownEffects(), 0) << name;
        ground.run(battle, 4);
        EXPECT_EQ(shownEffects(), 0) << name;
    }
}

} // namespace
} // namespace game
