// The strength of the opponents that the game makes for the arena when there is no server.
#include <gtest/gtest.h>

#include "client/data/Heroes.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"

namespace game {

// The player's strongest heroes, each of another kind.
static std::vector<Shared<CharacterInformation>> bestHeroes(const UserDataManager& player) {
    // Heroes whose numbers differ only in the last two digits are of one kind: 1100 and 1101 both
    // give 11. As the list is sorted by falling level, the first of a kind is its strongest. Fewer
    // than five may be returned.
    std::vector<Shared<CharacterInformation>> heroes, best;
    for (auto& [id, hero] : *player.charInfo)
        if (hero->proto()->SkillEnable) heroes.push_back(hero);
    // Stable, so that heroes of equal level keep the order of the player's records and the same
    // seed gives the same party.
    std::ranges::stable_sort(heroes, std::greater(), [](auto& hero) { return hero->REAL_LEVEL(); });
    for (auto& hero : heroes)
        if (best.size() < 5 &&
            std::ranges::none_of(best, [&](auto& other) { return other->vnum / 100 == hero->vnum / 100; }))
            best.push_back(hero);
    return best;
}

TEST(ArenaOpponents, LoseMostFightsButNotAllAgainstAFittingParty) {
    constexpr int fights = 200;
    int won = 0;
    for (int fight = 0; fight < fights; fight++) {
        // Seeds 1 to 200 make each fight different but repeatable.
        BattleGround ground(static_cast<uint64_t>(fight + 1), WORLD_TYPE::ARENA_OFFENSE);
        UserDataManagerStandalone& player = ground.device.player;
        ground.device.run(player.account().Login("", true, "", {}));
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::ARENA_OFFENSE), 1);
        const auto [party, heroes] = ground.device.ask(player.arena().GetArenaOpponentPartyInfo(2));
        ground.entry.arenaOpponentLeaderSlot = party->leader;
        // The party holds only the IDs of its heroes, which are looked up in the second result.
        for (int slot = 0; slot < 5; slot++) ground.oppose(heroes->at(party->Get(slot)));
        int place = 0;
        for (auto& hero : bestHeroes(player)) {
            // The templates must be loaded first, since the hero is built from them.
            ground.loadHero(*hero);
            EnterStageScript::BuildHero(ground.entry.LoadedPrefabs, hero, place == 0, place, 0);
            place++;
        }
        ground.run(ground.begin(), 240, 30);
        const auto& results = ground.screen->results;
        // A fight without a result after 240 seconds counts as not won.
        won += !results.empty() && results.front() == Battle::WIN;
    }
    // With 200 fights, 80 to 170 wins are accepted.
    EXPECT_GE(won, fights * 4 / 10);
    EXPECT_LE(won, fights * 17 / 20); // wide bounds, since each hero added to the tables changes all fights
}

} // namespace game
