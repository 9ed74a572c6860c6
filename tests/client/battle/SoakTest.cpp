// Random parties in random battles of every kind. Each must end, log no complaint and repeat exactly with its seed,
// also in a game that has been open for a month. The environment variable SOAK sets the number of battles, SOAK_RATE
// the frames per second (0: frames of different lengths). tools/soak runs a thousand on all processors.
#include <cstdlib>
#include <map>

#include <gtest/gtest.h>

#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"
#include "tests/client/battle/RaidServer.h"
#include "tests/engine/core/Uptime.h"

namespace game {
namespace {

struct Stage {
    WORLD_TYPE world{};
    int act = 1, number = 1;
    DUNGEON_DIFFICULTY difficulty{};
};

// All stages and heroes from which a fight is drawn at random.
struct Choice {
    std::vector<std::vector<Stage>> worlds;
    std::vector<int> heroes;

    Choice() {
        Emulation device;
        const auto& tables = GameDataTable::Instance();
        std::map<WORLD_TYPE, std::vector<Stage>> byWorld;
        for (auto& row : tables.GetAllDungeonInfo())
            if (!tables.GetStageData(row.world, row.act, row.stage, row.difficulty).empty())
                byWorld[row.world].push_back({row.world, row.act, row.stage, row.difficulty});
        using enum WORLD_TYPE;
        for (auto& stage : byWorld[GUILDRAID])
            for (auto practice : {GUILDPRACTICE, GUILDPRACTICE_CONTINUE})
                byWorld[practice].push_back({practice, stage.act, stage.number, stage.difficulty});
        for (auto arena : {ARENA_OFFENSE, ARENATWO, FRIEND_BATTLE, GUILDARENA}) byWorld[arena].push_back({arena});
        for (auto& [world, stages] : byWorld) worlds.push_back(stages);
        for (auto& hero : tables.GetHeroInfos())
            if (hero->Appearance) heroes.push_back(hero->vnum);
    }
};

struct Member {
    int hero, level;
};

class Fight {
public:
    explicit Fight(uint64_t seed) : seed(seed) {
        static const Choice choice;
        Random chance(seed);
        stage = *chance.pick(*chance.pick(choice.worlds));
        int level = BattleGround::levelOf(stage.act, stage.number, stage.difficulty,
                                          isPractice() ? WORLD_TYPE::GUILDRAID : stage.world);
        if (level == 0) level = chance.range(2, 150); // an arena has no level of its own
        auto draw = [&] {
            std::vector<Member> party(static_cast<size_t>(chance.range(1, 6)));
            for (auto& member : party)
                member = {*chance.pick(choice.heroes), std::max(1, chance.range(level / 2, level * 3 / 2))};
            return party;
        };
        party = draw();
        opponents = draw();
        zone = stage.world == WORLD_TYPE::GUILDPRACTICE ? chance.range(1, 5) : 1;
        castsBySelf = chance.chance(0.8f);
        hasRunes = seed % 3 == 0;
    }

    std::string name() const {
        std::string text =
            format("seed {0}: {1} {2}-{3} {4} zone {5}, auto {6}, {7}party", seed, enumText(stage.world), stage.act,
                   stage.number, enumText(stage.difficulty), zone, castsBySelf, hasRunes ? "runes, " : "");
        for (auto& member : party) text += format(" {0}/{1}", member.hero, member.level);
        if (isArena()) text += " against";
        if (isWorldBoss()) text += " and then";
        if (isArena() || isWorldBoss())
            for (auto& member : opponents) text += format(" {0}/{1}", member.hero, member.level);
        return text;
    }

    struct Outcome {
        float seconds = 0;
        std::vector<int> results;
        std::vector<std::string> damage;
        std::string complaints;
    };
    Outcome run(int framesPerSecond, double daysOpen = 0) const {
        setUptime(daysOpen);
        BattleGround ground(seed, isPractice() ? WORLD_TYPE::GUILDRAID : stage.world, stage.act, stage.number,
                            stage.difficulty);
        ground.entry.world = stage.world;
        ground.entry.raidInfo = make<GuildRaidInfo>();
        Battle::Zone = zone;
        if (stage.world == WORLD_TYPE::GUILDRAID) World::make("Server").add<RaidServer>().userinfo = make<UserInfo>();
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(stage.world), castsBySelf);
        int place = 0;
        for (auto& member : party) ground.realHero(recordOf(member), place++);
        if (isArena())
            for (auto& member : opponents) ground.oppose(recordOf(member));
        if (isWorldBoss()) addSecondParty(ground);
        Outcome outcome;
        outcome.seconds = ground.runStage(limit, framesPerSecond);
        outcome.results = ground.screen->results;
        outcome.damage = ground.screen->damage;
        outcome.complaints = ground.device.complaints();
        return outcome;
    }

    static constexpr float limit = 1500;

private:
    Shared<CharacterInformation> recordOf(const Member& member) const {
        auto hero = BattleGround::recordOfLevel(member.hero, member.level);
        if (!hasRunes) return hero;
        hero->RUNES = make<OrderedMap<int64_t, Shared<RuneInformation>>>();
        for (auto stat : {RUNE_STAT::ReflectionRate, RUNE_STAT::BloodsuckingRate}) {
            auto rune = make<RuneInformation>();
            rune->main_stat = stat;
            rune->main_value = 17; // the highest value of a rune
            hero->RUNES->set(std::ssize(*hero->RUNES) + 1, rune);
        }
        hero->runeSlot0 = 1;
        hero->runeSlot1 = 2;
        return hero;
    }
    // Adds a second party, which takes the places of the dead. Each kind of hero fights only once.
    void addSecondParty(BattleGround& ground) const {
        auto& heroes = ground.device.player.charInfo;
        heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        std::vector<int64_t> first(8), second(8);
        for (size_t place = 0; place < party.size(); place++) first[place] = static_cast<int64_t>(place) + 1;
        for (size_t place = 0; place < opponents.size(); place++) {
            const Member& member = opponents[place];
            const auto before = opponents.begin() + static_cast<std::ptrdiff_t>(place);
            if (std::ranges::find(party, member.hero, &Member::hero) != party.end()) continue;
            if (std::find_if(opponents.begin(), before, [&](auto& other) { return other.hero == member.hero; }) !=
                before)
                continue;
            auto record = recordOf(member);
            record->id = second[place] = 100 + static_cast<int64_t>(place);
            heroes->set(record->id, record);
            ground.loadHero(*record);
        }
        for (auto& ids : {first, second}) ground.entry.WorldBossParties.push_back(make<Party>(0, ids));
    }

    bool isWorldBoss() const { return stage.world == WORLD_TYPE::WORLDBOSS; }
    bool isArena() const {
        using enum WORLD_TYPE;
        return stage.world == ARENA_OFFENSE || stage.world == ARENATWO || stage.world == FRIEND_BATTLE ||
               stage.world == GUILDARENA;
    }
    bool isPractice() const {
        return stage.world == WORLD_TYPE::GUILDPRACTICE || stage.world == WORLD_TYPE::GUILDPRACTICE_CONTINUE;
    }

    uint64_t seed;
    Stage stage;
    std::vector<Member> party, opponents;
    int zone;
    bool castsBySelf, hasRunes; // hasRunes: all heroes wear runes that reflect damage and restore health
};

int setting(const char* name, int usual) {
    const char* wanted = std::getenv(name);
    return wanted ? std::atoi(wanted) : usual;
}

// A hash of all blows, which changes with the time, the victim or the strength of any of them.
size_t digest(const std::vector<std::string>& blows) {
    std::string all;
    for (auto& blow : blows) all += blow + "\n";
    return std::hash<std::string>()(all);
}

std::string firstDifference(const std::vector<std::string>& blows, const std::vector<std::string>& others) {
    const auto [one, other] = std::ranges::mismatch(blows, others);
    if (one == blows.end() && other == others.end()) return "";
    return format("blow {0}: {1} / {2}", one - blows.begin(), one == blows.end() ? "none" : *one,
                  other == others.end() ? "none" : *other);
}

class Soak : public testing::TestWithParam<int> {};

TEST_P(Soak, BattlesEndAndRepeat) {
    const Fight fight(static_cast<uint64_t>(GetParam()));
    SCOPED_TRACE(fight.name());
    const auto first = fight.run(setting("SOAK_RATE", 60));
    EXPECT_EQ(first.results.size(), 1u) << "after " << first.seconds << " seconds";
    EXPECT_EQ(first.complaints, "");
    if (std::getenv("TELL"))
        std::printf("%s -> %d in %.2f s, %zu blows %016zx\n", fight.name().c_str(),
                    first.results.empty() ? -1 : first.results[0], static_cast<double>(first.seconds),
                    first.damage.size(), digest(first.damage));
    if (GetParam() % 4 != 0 && !std::getenv("SOAK")) return;
    // At 25 frames per second, each frame has two physics steps. This finds code that looks only once in a frame, and
    // misses what happens in every second step.
    const auto again = fight.run(GetParam() % 8 < 4 ? 0 : 25, 30);
    EXPECT_EQ(again.results, first.results);
    EXPECT_EQ(firstDifference(first.damage, again.damage), "");
}

const int first = setting("SOAK_FROM", 1);
INSTANTIATE_TEST_SUITE_P(Battles, Soak, testing::Range(first, first + setting("SOAK", 30)));

} // namespace
} // namespace game
