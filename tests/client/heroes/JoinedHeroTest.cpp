// The welcome of a hero who has joined the player in a battle.
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/JoinedHeroPopup.h"
#include "client/records/CharacterInformation.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

// The cases build on each other: charInfo is emptied once, and each hero stays in it for the cases
// that follow. Another order would need other texts.
TEST_F(RealScreen, WelcomesAHeroAndSaysWhatAnotherOneIsGoodFor) {
    constexpr int bram = 1100, awakened = 1101;
    player.charInfo->clear();
    const std::string name = localized(GameDataTable::Instance().GetHeroInfo(bram)->NAME());
    const struct {
        int vnum, stars, level;
        std::string welcome, use;
    } cases[] = {
        {awakened, 2, 1,
         localized("Text_Hero_Joins", localized(GameDataTable::Instance().GetHeroInfo(awakened)->NAME())),
         GameDataTable::Instance().GetHeroTalkBoxMsg(bram)},
        {bram, 2, 1, localized("Text_Hero_JoinsToo", name), localized("Text_Hero_Use_Same")},
        {bram, 2, 20, localized("Text_Hero_JoinsToo", name), localized("Text_Hero_Use_Star", name, 20)},
        {awakened, 3, 1,
         localized("Text_Hero_JoinsBetter", localized(GameDataTable::Instance().GetHeroInfo(awakened)->NAME())),
         localized("Text_Hero_Use_Better")},
    };
    // Both kinds count as the same character. The second case already finds the awakened hero with
    // 2 stars, so the welcome is JoinsToo; the last hero has 3 stars, more than those before, and
    // is welcomed as better.
    for (auto& given : cases) {
        const auto hero = player.CreateCharacter(given.vnum, given.stars, given.level);
        // The hero is stored before the pop-up opens, yet the first case expects the text for a
        // new one, so the pop-up must not take the hero itself for one the player already had.
        player.charInfo->set(hero->id, hero);
        Object& popup = clone(*loadTemplate("screens/battle/FoundHero"), *root);
        popup.show();
        popup.send("Initialize", HeroPopupInfo{.hero = hero});
        wait(0.2);
        const auto& shown = *popup.component<JoinedHeroPopup>();
        EXPECT_EQ(shown.welcome->text, given.welcome);
        EXPECT_EQ(shown.use->text, given.use);
        tap(*popup.find("Ok"));
    }
}
