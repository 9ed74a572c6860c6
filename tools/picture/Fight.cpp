#include "tools/picture/Fight.h"

#include <algorithm>
#include <utility>

#include "client/arena/ArenaTwo.h"
#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/model/BattleKind.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "tools/picture/Frames.h"
#include "tools/picture/Game.h"
#include "tools/picture/Seen.h"
#include "tools/picture/Sounds.h"

using namespace engine;

namespace picture {

// Pretends that the battle has been repeated automatically this many times, and has given rewards each time.
static void pretendRuns(int runs) {
    using namespace game;
    setBattleRepeated(runs > 0);
    AutoRepeatInfo::PlayRepeatCount = runs;
    AutoRepeatInfo::PlayRepeatWin = runs - runs / 3;
    AutoRepeatInfo::AddReward(REWARD_TYPE::GOLD, 5143 * runs);
    if (runs > 0)
        for (auto& [id, item] : *UserDataManager::Instance->ITEMS()) AutoRepeatInfo::AddItemReward(*item);
}

// Returns new heroes with these IDs, at the level of the strongest monster of the wave.
static game::EnterStageScript::HeroInfos heroesFor(const std::vector<int>& ids, int wave) {
    using namespace game;
    int level = 1;
    for (auto& monster : GameDataTable::Instance().GetMonsterInfos(wave))
        if (monster) level = std::max(level, monster->Level);
    EnterStageScript::HeroInfos heroes;
    for (size_t i = 0; i < ids.size(); i++) {
        auto hero = make<CharacterInformation>();
        hero->id = static_cast<int64_t>(i) + 1;
        hero->vnum = ids[i];
        hero->star_rate = 3;
        hero->level = level;
        hero->skill_level_0 = hero->skill_level_1 = hero->skill_level_2 = 1;
        heroes.set(hero->id, hero);
    }
    return heroes;
}

// Puts the heroes into parties of six, which fight the world boss one after another.
static void addWorldBossParties(game::EnterBattleInfo& info, const std::vector<int64_t>& ids) {
    using namespace game;
    for (size_t i = 0; i < ids.size() / 6 * 6; i++) {
        const auto [number, slot] = std::pair(static_cast<int>(i / 6), static_cast<int>(i % 6));
        if (slot == 0) info.WorldBossParties.push_back(make<Party>(0, std::vector(&ids[i], &ids[i] + 6)));
        if (number > 0) info.nextPartyFace[{number, slot}] = UserDataManager::Instance->charInfo->at(ids[i])->FACE();
    }
    for (int rank = 1; rank <= 100; rank++) info.WorldBossScoreTable.set(rank, 1000000 / rank);
}

static Task<> enterStage(game::WORLD_TYPE world, int act, int stage, game::DUNGEON_DIFFICULTY difficulty,
                         std::vector<int> numbers, std::string place, int zone) {
    using namespace game;
    auto waves = GameDataTable::Instance().GetStageData(world, act, stage, difficulty);
    std::erase_if(waves, [&](auto& wave) { return wave->Zone != zone; });
    if (waves.empty()) throw Error("there is no such stage");
    Battle::Zone = zone;
    auto& info = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    info.object().keep();
    info.world = world;
    info.Act = act;
    info.Stage = stage;
    info.difficult = difficulty;
    const bool isWorldBoss = world == WORLD_TYPE::WORLDBOSS;
    const auto heroes = isWorldBoss ? *UserDataManager::Instance->charInfo : heroesFor(numbers, waves.front()->waveNo);
    std::vector<int64_t> ids;
    for (auto& [id, hero] : heroes)
        if (!isWorldBoss || ids.size() < 18) ids.push_back(id);
    if (isWorldBoss) addWorldBossParties(info, ids);
    auto party = make<Party>(0, ids);
    co_await EnterStageScript::LoadCharacterPrefabs(info, party, {}, heroes, true, {});
    co_await EnterStageScript::LoadMobPrefabs(info);
    if (isWorldBoss) party = info.WorldBossParties.front();
    EnterStageScript::BuildHeroes(info.LoadedPrefabs, EnterStageScript::BuildCharacterPartyArray(*party, heroes), 0);
    co_await enterScene(place.empty() ? waves.front()->SceneName : place);
}

// Begins a battle of the arena, against the first opponent in the player's list.
static Task<> enterArena(Ref<game::EnterStageScript> loader, Shared<game::Party> party) {
    game::UserDataManager& player = *game::UserDataManager::Instance;
    co_await player.arena().GetArenaInfo({});
    const auto opponent = player.arenaInfomation->opponents.front();
    const auto [defence, heroes] = co_await player.arena().GetArenaOpponentPartyInfo(opponent->pzguid, {});
    loader->InitializeArena(player.arenaInfomation->grade, party, player.charInfo, defence, heroes, false, 0,
                            opponent->pzguid, opponent->name);
}

// Joins a guild, since only members can fight in raids. Sets `raid` to the difficulty of this guild's raid.
static Task<> joinRaid(Shared<game::DUNGEON_DIFFICULTY> raid) {
    game::UserDataManager& player = *game::UserDataManager::Instance;
    co_await joinGuild();
    co_await player.guild().RequestGuildRaidReward();
    if (const auto info = co_await player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}))
        *raid = info->raid_dungeon_difficulty;
}

// Begins a battle of the guild war, against the first member of the other guild who still has a flag.
static Task<> enterGuildWar(Ref<game::EnterStageScript> loader, Shared<game::Party> party) {
    using namespace game;
    UserDataManager& player = *UserDataManager::Instance;
    co_await joinGuild();
    co_await player.guild().GetGuildWarInfo({});
    constexpr int othersCamp = 1;
    const auto war = co_await player.guild().GetGuildWarBattleInfo(othersCamp, {});
    const auto target = std::ranges::find_if(war->memberInfos, [](auto& one) {
        return one->defence_deck_flags0 + one->defence_deck_flags1 > 0;
    });
    if (target == war->memberInfos.end()) throw Error("nobody is left to fight in the guild war");
    const int deck = (*target)->defence_deck_flags0 > 0 ? 0 : 1;
    const int64_t id = (*target)->member;
    const auto who = std::ranges::find_if(war->playerInfos, [id](auto& one) { return one->pzguid == id; });
    const auto [defence, heroes] = co_await player.guild().GetGuildWarDefenceDeck(id, (*target)->guild_id, {}, {});
    loader->InitializeGuildArena(party, player.charInfo, id, deck, (*who)->name, defence, heroes);
}

// Begins a battle against the world boss, with up to three parties of six heroes.
static void enterWorldBoss(game::EnterStageScript& loader, int act, int stage) {
    using namespace game;
    const auto& owned = UserDataManager::Instance->charInfo;
    std::vector<Shared<Party>> parties;
    std::vector<int64_t> ids;
    for (auto& [id, hero] : *owned) {
        ids.push_back(id);
        if (ids.size() < 6) continue;
        parties.push_back(make<Party>(0, std::exchange(ids, {})));
        if (parties.size() == 3) break;
    }
    if (parties.empty()) throw Error("the account has too few heroes for the world boss");
    loader.InitializeWorldBoss(WORLD_TYPE::WORLDBOSS, act, stage, DUNGEON_DIFFICULTY::EASY, parties, owned);
}

static bool isAgainstPlayer(game::WORLD_TYPE world) {
    using enum game::WORLD_TYPE;
    return world == FRIEND_BATTLE || world == ARENA_OFFENSE || world == GUILDARENA || world == ARENATWO;
}

// Begins a battle as players do, with heroes of the account. Against a friend, the same heroes stand on both sides.
static void fightWithOwnHeroes(const Wish& wish, game::WORLD_TYPE world, int act, int stage,
                               game::DUNGEON_DIFFICULTY hardness) {
    using namespace game;
    const auto& owned = UserDataManager::Instance->charInfo;
    const std::vector<int64_t> ids = ownHeroes(wish);
    Ref<EnterStageScript> loader = World::make("Loader").add<EnterStageScript>();
    setBattleRepeated(false);
    const auto party = make<Party>(0, ids);
    auto enter = [](Task<> task) {
        const auto entering = UserDataManager::Instance->start(std::move(task));
        runUntil("the opponent", [&] { return !entering.isRunning(); });
    };
    if (world == WORLD_TYPE::FRIEND_BATTLE) {
        loader->InitializeFriendBattle(party, owned, party, owned, "Marigold");
    } else if (world == WORLD_TYPE::ARENA_OFFENSE) {
        enter(enterArena(loader, party));
    } else if (world == WORLD_TYPE::GUILDARENA) {
        enter(enterGuildWar(loader, party));
    } else if (world == WORLD_TYPE::ARENATWO) {
        // BattleProcess() makes a loader of its own.
        enter(UtilFunctions::BattleProcess(party));
        loader->object().destroy();
        runUntil("the battle", [] { return Battle::Current() && !isShown("Loading_PageDoor"); });
    } else if (world == WORLD_TYPE::WORLDBOSS) {
        enterWorldBoss(*loader, act, stage);
    } else {
        const auto difficulty = make<DUNGEON_DIFFICULTY>(hardness);
        if (kindOf(world).lenders == Lenders::Guild) {
            const auto joining = UserDataManager::Instance->start(joinRaid(difficulty));
            runUntil("the guild", [&] { return !joining.isRunning(); });
        }
        // The last argument skips the story scenes of the stage.
        loader->Initialize(world, act, stage, *difficulty, party, owned, nullptr, false, 0, {}, false, true);
    }
    runUntil("the battle", [&] { return !loader; });
}

template <class Change>
static void changeLiving(const std::vector<Ref<Object>>& units, Change change) {
    for (auto& object : units)
        if (const auto* unit = game::unitOf(object.get()); unit && !unit->IsDead()) change(*unit->characterInfo);
}

// Brings the battle to its end soon: the winners lose no health, the losers have hardly any left. With `withLastBlow`,
// the losers keep enough health for a few blows, and the function returns right after the last blow. Otherwise it
// returns when the result screen has opened.
static void endFight(bool isWon, bool withLastBlow) {
    constexpr int someBlows = 500, endless = 1'000'000'000;
    game::UserDataManager::Instance->bTutorialEnd = true; // heroes cannot die before the tutorial has ended
    const auto fill = [](auto& unit) { unit.HP = unit.HPMaximum; };
    const auto weaken = [&](auto& unit) {
        unit.HP = std::min(unit.HP, withLastBlow ? std::min(unit.HPMaximum / 5, someBlows) : 1);
    };
    // Up to 600 seconds, since three parties fight a world boss one after another.
    runUntil("the result", 600, [&] {
        const game::Battle* battle = game::Battle::Current();
        if (!battle) throw Error("the battle was refused");
        if (isWon) {
            // Heroes get far more than their full health, since a single blow could take all of that.
            changeLiving(battle->Players(), [](auto& hero) { hero.HP = endless; });
            changeLiving(battle->Monsters(), weaken);
        } else {
            changeLiving(battle->Players(), weaken);
            changeLiving(battle->Monsters(), fill);
        }
        if (withLastBlow && game::Battle::IsDecided()) return true;
        // Declines to revive the heroes: the button "Cancel" of this question is the object "Retry".
        if (Object* question = findObject("MessagePopup")) question->find("Retry")->send("OnClick");
        return game::ResultScript::Current != nullptr;
    });
    if (isWon) changeLiving(game::Battle::Current()->Players(), fill);
}

static void cast(const Wish::Cast& wish) {
    for (game::PlayerController& unit : componentsOf<game::PlayerController>()) {
        if (!unit.characterInfo || unit.characterInfo->No != wish.number) continue;
        for (auto& skill : unit.skills) {
            if (skill->Slot != wish.slot) continue;
            skill->ForceMaxSkillCost();
            skill->DoSkill(true);
            return;
        }
    }
    throw Error("no unit there has this skill");
}

static void giveStatuses(const std::vector<game::EffectType>& types) {
    size_t next = 0;
    for (game::PlayerController& unit : componentsOf<game::PlayerController>()) {
        if (next == types.size()) return;
        if (!unit.IsDead()) {
            const auto type = types[next++];
            unit.ActiveStatus(unit, type, type == game::EffectType::Shield ? 3 : 0.3f, 5, {.isSilent = true});
        }
    }
}

bool showBattle(Wish& wish) {
    const auto parts = split(wish.name, '-');
    const auto world = tryEnum<game::WORLD_TYPE>(parts[0]);
    if (parts.size() < 3 || parts.size() > 4 || !world) return false;
    const auto difficulty = toEnum<game::DUNGEON_DIFFICULTY>(parts.size() > 3 ? parts[3] : "EASY");
    startGame(wish);
    gameRandom().seed(static_cast<uint64_t>(wish.seed));
    beginSound();
    if (wish.result) {
        fightWithOwnHeroes(wish, *world, toInt(parts[1]), toInt(parts[2]), difficulty);
        World::run(wish.at * 60);
        endFight(*wish.result == game::ResultScript::eRESULT::WIN, wish.lastBlow);
        startGraphics(wish);
        wish.at = 0;
        return true;
    }
    if (isAgainstPlayer(*world)) {
        fightWithOwnHeroes(wish, *world, toInt(parts[1]), toInt(parts[2]), difficulty);
    } else {
        pretendRuns(wish.runs);
        auto entering = game::AssetBundleManager::Instance().start(
            enterStage(*world, toInt(parts[1]), toInt(parts[2]), difficulty, wish.party, wish.place, wish.zone));
        runUntil("the battle", [&] { return !entering.isRunning(); });
        if (entering.hasFailed()) throw Error("the battle is broken");
    }
    constexpr double drawn = 0.3; // only these last seconds before the picture are drawn, to save time
    auto runTo = [&](double before) { // runs until this many seconds before the picture
        const double seconds = std::max(0.0, wish.at - before);
        World::run(seconds * 60);
        wish.at -= seconds;
    };
    if (wish.cast) {
        runTo(wish.cast->before);
        cast(*wish.cast);
    }
    if (!wish.statuses.empty()) {
        runTo(1);
        giveStatuses(wish.statuses);
    }
    runTo(drawn);
    if (wish.sightSeconds > 0) measureSight(wish.sightSeconds);
    startGraphics(wish);
    if (wish.measuredUnits) measureFrames(wish.measuredUnits);
    return true;
}

} // namespace picture
