// An automated player makes random moves while a battle loads, runs, ends and shows its result. At random moments, the
// test takes nearly all health from some units. The game must always return to the town, without errors in the log.
//
// FIGHTS=200 sets the number of battles, SEED=3 chooses other battles, KIND=GUILDRAID only guild raids. SHOW_STEPS=1
// prints the moves, and DRAW=60 draws each sixtieth frame.
#include <optional>

#include "client/battle/entry/EnterStageScript.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "engine/draw/Camera.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

using enum WORLD_TYPE;

int setting(const char* name, int usual) {
    const char* wanted = std::getenv(name);
    return wanted ? std::atoi(wanted) : usual;
}

struct Restless : testing::TestWithParam<bool> { // GetParam(): whether the account is new
    std::optional<NewAccount> isNew;
    std::optional<Journey> player;
    Random dice{static_cast<uint64_t>(setting("SEED", 1))};
    Hands hands;
    const bool tells = std::getenv("SHOW_STEPS");

    Restless() {
        if (GetParam()) isNew.emplace();
        player.emplace();
        Lessons::areOn = true;
    }
    ~Restless() override { Graphics::resize(1280, 720); }

    void tell(const std::string& what) const {
        if (!tells) return;
        std::printf("%8.2f %s\n", gameTime(), what.c_str());
        std::fflush(stdout);
    }

    // Number of battles that a new player has begun. Each is on the next stage of the story, even if he has lost the
    // last one.
    int fought = 0;
    static Task<> win(int act, int stage) {
        UserDataManager& user = *UserDataManager::Instance;
        user.userinfo->dungeonCost = 99;
        if (act * 8 + stage > 12) user.bTutorialEnd = true; // the tutorial ends after stage 1-4
        co_await user.world().GetWorldInfo(DUNGEON);
        co_await user.world().DungeonEnter(DUNGEON, act, stage, make<Party>(), DUNGEON_DIFFICULTY::EASY, false);
        co_await user.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr);
    }
    void nextOfStory(int& act, int& stage) {
        UserDataManager& user = *UserDataManager::Instance;
        act = fought % 24 / 8 + 1;
        stage = fought % 8 + 1;
        fought++;
        const int before = act * 8 + stage - 10; // the previous stage, counted from 0 through all acts
        if (before < 0) return;
        const auto last = user.GetStageInfo(DUNGEON, before / 8 + 1, before % 8 + 1, DUNGEON_DIFFICULTY::EASY);
        if (last && last->clear) return;
        ask(win(before / 8 + 1, before % 8 + 1));
    }
    static void ask(Task<> request) {
        const auto running = UserDataManager::Instance->start(std::move(request));
        Journey::until([&] { return !running.isRunning(); });
    }

    static Task<> joinGuild() {
        UserDataManager& user = *UserDataManager::Instance;
        const auto guilds = co_await user.guild().GetGuildRecommentList(true);
        for (auto& guild : *guilds)
            if (guild->join_free && guild->members > 3 && user.userinfo->guildId == 0)
                co_await user.guild().RequestGuildJoin(guild->id);
    }
    static Task<> attackInWar(EnterStageScript& loader, Shared<Party> party) {
        UserDataManager& user = *UserDataManager::Instance;
        const auto war = co_await user.guild().GetGuildWarBattleInfo(1);
        if (!war) co_return;
        for (auto& member : war->memberInfos) {
            if (member->is_defence || member->defence_deck_flags0 <= 0) continue;
            loader.InitializeGuildArena(party, user.charInfo, member->member, 0, "Marigold", party, user.charInfo);
            co_return;
        }
    }

    // Sends the strongest heroes into a random battle. Returns the name of this battle.
    std::string enter() {
        UserDataManager& user = *UserDataManager::Instance;
        user.userinfo->goldenticket = user.userinfo->dungeonCost = user.userinfo->soulDungeonCost = 99;
        user.userinfo->adventCost = user.userinfo->guerillaCost = user.userinfo->arenaCost = 99;
        setBattleRepeated(false);
        // Most battles are stages of the story, since each stage has other monsters.
        constexpr WORLD_TYPE others[] = {PROP,      GUERILLA,      GOLDENCAT,     SOUL,      EXAM,
                                         ADVENT,    CULVERT,       FRIEND_BATTLE, WORLDBOSS, ARENA_OFFENSE,
                                         GUILDRAID, GUILDPRACTICE, GUILDARENA};
        WORLD_TYPE world = GetParam() || dice.chance(0.6f) ? DUNGEON : others[dice.range(0, std::ssize(others))];
        if (const char* kind = std::getenv("KIND"); kind && !GetParam()) world = toEnum<WORLD_TYPE>(kind);
        const bool isStory = world == DUNGEON;
        int act = isStory ? dice.range(1, 4) : 1, stage = isStory ? dice.range(1, 9) : 1;
        if (GetParam()) nextOfStory(act, stage);
        const auto easy = DUNGEON_DIFFICULTY::EASY;
        const auto difficulty = isStory && !GetParam() ? static_cast<DUNGEON_DIFFICULTY>(dice.range(0, 3)) : easy;
        for (auto& [id, hero] : *user.charInfo)
            hero->level = std::max(hero->level, std::min(hero->MAX_LEVEL(), act * 8 + stage * 3));
        if (world == GUILDRAID || world == GUILDPRACTICE || world == GUILDARENA) {
            if (user.userinfo->guildId == 0) ask(joinGuild());
            else Journey::wait(24); // the guild's battles can be fought again on the next day
        }
        const auto party = Journey::party();
        EnterStageScript* loader = WorldMapScript::BuildEnterStageScript();
        if (world == FRIEND_BATTLE)
            loader->InitializeFriendBattle(party, user.charInfo, party, user.charInfo, "Marigold");
        else if (world == ARENA_OFFENSE) {
            const auto request = user.start(user.arena().GetArenaInfo({}));
            Journey::until([&] { return !request.isRunning(); });
            const auto opponent = user.arenaInfomation->opponents.front();
            loader->InitializeArena(user.arenaInfomation->grade, party, user.charInfo, party, user.charInfo, false, 0,
                                    opponent->pzguid, opponent->name);
        } else if (world == GUILDARENA) ask(attackInWar(*loader, party));
        else if (world == WORLDBOSS) loader->InitializeWorldBoss(world, 1, 1, easy, {party}, user.charInfo);
        else loader->Initialize(world, act, stage, difficulty, party, user.charInfo);
        return format("{0} {1}-{2} {3}", enumText(world), act, stage, enumText(difficulty));
    }

    // Describes the battle and its units, for failure messages.
    static std::string state() {
        const Battle* battle = Battle::Current();
        if (!battle) return currentScene();
        std::string text = format("{0}, zone {1}, {2:F1} s, playing {3}, ended {4}, pause {5}, time x {6}",
                                  currentScene(), Battle::Zone, battle->PlayTime(), battle->IsPlaying(),
                                  battle->LEVEL_ENDED(), battle->bPause, timeScale());
        for (const auto* side : {&battle->Players(), &battle->Monsters()})
            for (auto& fighter : *side)
                if (const auto* unit = unitOf(fighter.get()))
                    text += format("\n  {0} {1} HP, {2} at {3:F1},{4:F1}", fighter->name(), unit->characterInfo->HP,
                                   fighter->isActive() ? "shown" : "hidden", fighter->transform().position().x,
                                   fighter->transform().position().z);
        return text;
    }

    // Reduces the health of a random unit, or of all units on one side, to 1.
    void strike() {
        const Battle* battle = Battle::Current();
        if (!battle) return;
        const auto& side = dice.chance(0.5f) ? battle->Players() : battle->Monsters();
        const bool all = dice.chance(0.3f);
        tell(all ? "a side is weak" : "somebody is weak");
        if (all) weaken(side);
        else if (!side.empty()) weaken({*dice.pick(side)});
    }
    static void weaken(const std::vector<Ref<Object>>& fighters) {
        for (auto& fighter : fighters)
            if (const auto* unit = unitOf(fighter.get()))
                unit->characterInfo->HP = std::min(unit->characterInfo->HP, 1);
    }
    void touchFighter() {
        const Battle* battle = Battle::Current();
        const Camera* camera = Camera::main();
        if (!battle || !camera) return;
        const auto& side = dice.chance(0.5f) ? battle->Players() : battle->Monsters();
        if (side.empty()) return;
        const Object* fighter = dice.pick(side)->get();
        if (!fighter) return;
        const Vector3 at = camera->worldToViewport(fighter->transform().position() + Vector3{0, 1, 0});
        const Vector2 from{at.x * static_cast<float>(Graphics::width()), at.y * static_cast<float>(Graphics::height())};
        tell("a touch on " + fighter->name());
        if (dice.chance(0.5f)) return Input::tap(from);
        Input::feedPointer(from);
        Input::feedButton(true);
        World::run(dice.range(1, 30));
        Input::feedPointer(Hands::anywhere(dice));
        World::run(dice.range(1, 30));
        Input::feedButton(false);
    }
    void turnWindow() {
        constexpr std::pair<int, int> sizes[] = {{1280, 720}, {320, 180}, {2560, 640}, {720, 1280}, {1024, 768}};
        const auto [width, height] = sizes[dice.range(0, std::ssize(sizes))];
        tell(format("a window of {0} x {1}", width, height));
        Graphics::resize(width, height);
    }
    void leaveWindow() {
        tell("the window is left");
        World::setFocused(false);
        World::setPaused(true);
        World::run(dice.range(0, 5));
        World::setPaused(false);
        World::setFocused(true);
    }
    void move() {
        const float kind = dice.unit();
        if (kind < 0.3f) return touchFighter();
        if (kind < 0.65f) {
            const auto choices = Explorer::buttons();
            if (choices.empty()) return;
            const Object& button = **dice.pick(choices);
            const std::string path = button.path();
            // The button "Quit" would often leave the battle, so it is seldom pressed.
            if (path.find("Quit") != path.npos && dice.chance(0.7f)) return;
            tell(path);
            return Input::tap(Touches::screenRect(*button.below<Area>()).centre());
        }
        if (kind < 0.72f) {
            tell("the back key");
            for (bool down : {true, false}) Input::feedKey(Key::Back, down);
            return;
        }
        if (kind < 0.78f) return strike();
        if (kind < 0.8f) return turnWindow();
        if (kind < 0.81f) return leaveWindow();
        tell(hands.move(Hands::anywhere(dice), dice));
    }
};

TEST_P(Restless, FindsTheWayHomeFromEachFight) {
    const int fights = setting("FIGHTS", 3);
    for (int fight = 0; fight < fights; fight++) {
        Explorer explorer;
        explorer.leave();
        const std::string name = enter();
        SCOPED_TRACE(name);
        tell("FIGHT " + name);
        const int moves = dice.range(10, 200);
        for (int i = 0; i < moves && !(i > 20 && Journey::isInLobby()); i++) {
            move();
            const int rests[] = {0, 1, 5, 20, 60, 120};
            World::run(rests[dice.range(0, 6)]);
        }
        Graphics::resize(1280, 720);
        World::run(120); // open screens adapt to the window
        explorer.frame = [] { // a battle with random orders could last for hours
            weaken(Battle::Current() ? Battle::Current()->Monsters() : std::vector<Ref<Object>>());
            World::frame(1.0 / 60);
        };
        explorer.leave();
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault << "\n" << state();
        if (HasFailure()) return;
    }
}

INSTANTIATE_TEST_SUITE_P(All, Restless, testing::Bool(),
                         [](auto& test) { return test.param ? "OfANewPlayer" : "OfARichOne"; });

} // namespace
} // namespace game
