#include "engine/widgets/Panel.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

class Portraits : public TouchBattle {};

TEST_F(Portraits, FadeInRealTimeAndComeBackWhenTheyAreWantedAgain) {
    hud->SetPickDragMode(false);
    setTimeScale(0.05f);
    hud->SetDestroyPortrait(monster().object(), false, true); // ignored: there is no portrait yet
    hud->SpawnPortrait(monster().object(), false, {});
    const auto portrait = hud->portraits.at(monster().object());
    auto alpha = [&] { return portrait->portrait->component<Panel>()->alpha(); };
    hud->bPauseMenu = true; // stops the screen's own updates, so that only pass() moves the portraits
    auto pass = [&](int frames) {
        for (int i = 0; i < frames; i++) World::frame(1.0 / 60), hud->UpdatePortrait();
    };
    pass(6);
    EXPECT_NEAR(alpha(), 0.5f, 0.1f);
    pass(12);
    EXPECT_EQ(alpha(), 1);
    hud->SetAllDestroyPortraits();
    pass(6);
    Ref<Object> chosen;
    hud->SpawnPortrait(monster().object(), true, [&](Object& unit) { chosen = unit; });
    pass(20);
    EXPECT_EQ(alpha(), 1);
    hud->SpawnPortrait(fighter().object(), false, {}); // another portrait may appear just before the touch
    tap(*portrait->portrait->find("Badge"));
    EXPECT_EQ(chosen.get(), &monster().object());
    hud->SetDestroyPortrait(monster().object(), true, false); // the portrait grows and fades out, but is not destroyed
    pass(20);
    EXPECT_EQ(alpha(), 0);
    EXPECT_FLOAT_EQ(portrait->portrait->transform().localScale().x, 2 * portrait->creationScale.x);
    hud->SetAllDestroyPortraits();
    pass(20);
    EXPECT_TRUE(hud->portraits.empty());
}

} // namespace
} // namespace game
