// The game must start and work with settings that another version has stored, or that somebody has edited. SEEDS=50
// sets the number of tries.
#include <limits>

#include "engine/store/Settings.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

constexpr const char* keys[] = {"ACTIVE_DUNGEON_PARTY_INDEX",
                                "AutoBattle",
                                "BGM",
                                "BGMMute",
                                "BattleToWorld",
                                "ChatToggleActive",
                                "DUNGEON_AutoSkill",
                                "DUNGEON_SpeedMode",
                                "FoundQuality",
                                "Framerates",
                                "FriendOrderType",
                                "FriendSortType",
                                "GrinderSortType",
                                "HPBarDisplay",
                                "HeroOrderType",
                                "HeroSortType",
                                "ItemSortType",
                                "Language",
                                "LastAct",
                                "LastAdventTap",
                                "LastCheckedStarterPackagePurchase_1",
                                "LastDifficult",
                                "LastGuildRaidOpen",

                                "LastStage",
                                "NativeHeight",
                                "NativeWidth",
                                "OpenedNews",
                                "OpeningStage",
                                "QUEST_FIRST_VIEW",
                                "QUEST_NEW_FLAGS",
                                "QualityLevel",
                                "Resolution",
                                "ResultToInventroy",
                                "RetryAfter20Min",
                                "RuneSortType",
                                "SAW_DANGER_ELEMENT_FIRE",
                                "SFX",
                                "SFXMute",
                                "ScenarioReplayLastAct",
                                "SelectedFavoriteIndex",
                                "SkillMenuDisplay",
                                "StoreRefreshDate",
                                "TodayDefeatInfo",
                                "Tutor_Basic",
                                "UIVolume",
                                "UIVolumeMute",
                                "freecam",
                                "persistentDataPath",
                                "tempArenaReplay"};

void storeSomething(const std::string& key, Random& dice) {
    constexpr int integers[] = {-1, 2, 99, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()};
    constexpr float numbers[] = {-1, 1e30f, std::numeric_limits<float>::infinity(),
                                 std::numeric_limits<float>::quiet_NaN()};
    constexpr const char* texts[] = {"",    "nobody", "-1", "99999999999999999999", "[{\"a\":1}", "12/31/9999 23:59:59",
                                     "\xff"};
    switch (dice.range(0, 4)) {
        case 0: return Settings::setText(key, texts[dice.range(0, std::ssize(texts))]);
        case 1: return Settings::setNumber(key, numbers[dice.range(0, std::ssize(numbers))]);
        default: return Settings::setInteger(key, integers[dice.range(0, std::ssize(integers))]);
    }
}

TEST(OddSettings, LetThePlayerInAndFight) {
    const char* wanted = std::getenv("SEEDS");
    for (uint64_t seed = 1; seed <= (wanted ? std::strtoull(wanted, nullptr, 10) : 2) && !HasFailure(); seed++) {
        Random dice(seed);
        SCOPED_TRACE(seed);
        for (const char* key : keys)
            if (dice.chance(0.6f)) storeSomething(key, dice);
        Journey player;
        Explorer explorer;
        player.touch("Settings");
        explorer.wander(10, dice);
        explorer.leave();
        player.choose(WORLD_TYPE::DUNGEON, 1, 1);
        player.setOut();
        World::run(600);
        explorer.wander(20, dice);
        explorer.leave();
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    }
}

} // namespace
} // namespace game
