#include <algorithm>

#include "client/arena/ArenaOpponentDefenceDeckInfo.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroSlot.h"
#include "client/presentation/PlacePicture.h"
#include "client/records/CharacterInformation.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, APartyStandsInTheMiddleHoweverSmallItIs) {
    const std::vector<int> kinds = {1100, 3100, 11100, 39500, 54200};
    for (size_t heroes = 5; heroes > 0; heroes--) { // the opponent's party is as large as the player's
        SCOPED_TRACE(heroes);
        player.charInfo->clear();
        for (size_t i = 0; i < heroes; i++) {
            const auto hero = player.CreateCharacter(kinds[i], 3, 10);
            player.charInfo->set(hero->id, hero);
        }
        // Each pass needs a new opponent, since an opponent's party never changes.
        const auto& deck = open<ArenaOpponentDefenceDeckInfo>("ArenaDeck", static_cast<int64_t>(9000 + heroes));
        wait(2);
        Object& place = *deck.stage->shown();
        float sum = 0, widest = 0;
        for (size_t i = 0; i < heroes; i++) {
            const Object* spot = place.find(i == 0 ? "Leader" : format("Hero{0}", i));
            const float x = spot->transform().localPosition().x;
            sum += x;
            widest = std::max(widest, std::abs(x));
        }
        EXPECT_NEAR(sum, 0, 0.1);
        EXPECT_NEAR(widest, 0.7f * static_cast<float>(heroes - 1), 0.3);
        CloseScreen("ArenaDeck");
        wait(0.5);
    }
}
