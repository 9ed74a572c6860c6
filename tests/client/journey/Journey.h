#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <set>
#include <string>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/entry/LobbyRoad.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/boot/StartGame.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "tests/Tap.h"

namespace game {

// Plays the packaged game without a window, and touches buttons as a player does:
//
//     Journey player;                                // the player stands in the lobby, and has a party
//     player.choose(WORLD_TYPE::DUNGEON, 1, 1);
//     player.setOut();                               // from the stage's pop-up through the party screen
//     player.fight();                                // ends when the buttons of the result work
//     player.touch("Next");
//     player.setOut();
class Journey {
public:
    // Changes the account while the title is shown, for example to one that has played for weeks: see
    // tests/client/midway/Midway.h.
    using Past = std::function<void(UserDataManagerStandalone& user)>;
    explicit Journey(const Past& past = {}) {
        log::setConsole(false);
        Greetings::areOn = Lessons::areOn = false; // these would cover what the test touches
        EXPECT_TRUE(StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package"));
        loadScene("Title");
        if (past) {
            EXPECT_TRUE(until([] { return pressable("Touch"); }));
            past(dynamic_cast<UserDataManagerStandalone&>(*UserDataManager::Instance));
        }
        touch("Touch");
        if (Beginning::startsNew && !past) {
            // After entering a name, a new player begins with the story, not in the lobby.
            giveName();
            return;
        }
        EXPECT_TRUE(until(isInLobby));
        gameRandom().seed(1); // the same battles each time
        save(PARTY_TYPE::DUNGEON);
        UserDataManager& user = *UserDataManager::Instance;
        const auto request = user.start(user.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
        EXPECT_TRUE(until([&] { return !request.isRunning(); }));
    }
    ~Journey() {
        Greetings::areOn = Lessons::areOn = true;
        World::reset();
        log::setConsole(true);
    }
    Journey(const Journey&) = delete;

    static Object* shown(std::string_view name) {
        Object* object = findObject(name);
        return object && object->isActive() ? object : nullptr;
    }

    static void giveName() {
        EXPECT_TRUE(until([] { return shown("Nickname"); }));
        TextInput* name = findObject("Nickname")->below<TextInput>();
        name->set("Mira");
        name->Submit();
    }

    // Runs frames until `reached` returns true. Returns false after three minutes of game time.
    template <class F>
    static bool until(F reached) {
        for (int frame = 0; frame < 180 * 60; frame++) {
            if (reached()) return true;
            World::frame(1.0 / 60);
        }
        return false;
    }

    // Lets hours pass while the game stays open.
    static void wait(int hours) {
        for (int i = 0; i < hours * 6; i++) {
            DateTime::advanceClock(TimeSpan::minutes(10));
            World::run(4);
        }
    }

    // Waits for a button, and taps it. The name can begin with that of its screen: "PartySetupPanel/SetOut".
    static void touch(const std::string& name) {
        ASSERT_TRUE(until([&] { return pressable(name) && reaches(*pressable(name)); }))
            << name << (pressable(name) ? " lies below something else" : " does not appear");
        World::run(15); // a player needs this long; meanwhile, moving buttons come to rest
        tap(*pressable(name));
    }

    // Returns the four strongest heroes of different kinds.
    static Shared<Party> party() {
        std::vector<Shared<CharacterInformation>> heroes;
        for (auto& [id, hero] : *UserDataManager::Instance->charInfo) heroes.push_back(hero);
        std::ranges::stable_sort(heroes, std::greater(), [](auto& hero) { return hero->REAL_LEVEL(); });
        std::vector<int64_t> ids;
        std::set<int> kinds;
        for (auto& hero : heroes)
            if (ids.size() < 4 && kinds.insert(hero->vnum / 100).second) ids.push_back(hero->id);
        return make<Party>(0, ids);
    }

    static void save(PARTY_TYPE type) {
        UserDataManager& user = *UserDataManager::Instance;
        const auto request = user.start(user.parties().SetParty(type, 0, party()));
        EXPECT_TRUE(until([&] { return !request.isRunning(); }));
    }

    static void choose(WORLD_TYPE world, int act, int stage) {
        LobbyRoad::OpenBattleInfo(world, act, stage, DUNGEON_DIFFICULTY::EASY);
    }

    // Opens the party screen from a stage's pop-up, even if the player could set out at once.
    static void openParty() {
        const auto button = [] {
            return pressable("EnterGamePanel/Party") ? "EnterGamePanel/Party" : "EnterGamePanel/Enter";
        };
        EXPECT_TRUE(until([&] { return pressable(button()) != nullptr; }));
        touch(button());
    }

    // Fills the party with the first heroes in the list who may join, once the party screen has the button `done`.
    static void chooseHeroes(const std::string& done = "PartySetupPanel/SetOut") {
        ASSERT_TRUE(until([&] { return pressable(done) && reaches(*pressable(done)); }));
        World::run(30);
        const PartyScript& screen = *shown("PartySetupPanel")->component<PartyScript>();
        auto isFull = [&] {
            return std::ranges::count_if(screen.GetPartySlots(), [](auto& place) { return place->UID != 0; }) >= 4;
        };
        for (int page = 0; page < 20 && !isFull(); page++) {
            std::vector<Ref<Object>> slots;
            for (Object* object : activeObjects())
                if (object->name() == "HeroSlot" && object->above<HeroInventoryView>()) slots.emplace_back(*object);
            for (auto& slot : slots) {
                if (!isFull() && slot && reaches(*slot)) tap(*slot);
                if (shown("MessagePopup")) touch("MessagePopup/Quit"); // the party refuses this hero
            }
            Input::feedWheel(-3); // scrolls the list, over which the pointer still is
            World::run(30);
        }
    }

    static void setOut() {
        openParty();
        touch("PartySetupPanel/SetOut");
        arrive();
    }
    // Waits for the next battle.
    static void arrive() {
        const Ref<Battle> last = Battle::Current();
        EXPECT_TRUE(until([&] {
            return Battle::Current() && Battle::Current() != last.get() && !shown("Loading_PageDoor");
        })) << "no battle begins: "
            << scene();
    }

    // Waits for the result, and closes the notices over it until its buttons work. Refuses to revive dead heroes.
    static void fight() {
        EXPECT_TRUE(until([] {
            const ResultScript* result = ResultScript::Current.get();
            if (!result) {
                Object* refuse = pressable("MessagePopup/Retry");
                if (refuse && !anyAlive(Battle::Current()->Players()) && reaches(*refuse)) tap(*refuse);
                return false;
            }
            if (closeNotice()) return false;
            return result->mapButton && result->mapButton->isActive();
        })) << "the buttons of the result do not work: "
            << scene();
    }

    // Closes one of the notices over a result. Returns false if there is none.
    static bool closeNotice() {
        for (const char* notice :
             {"HeroPopup", "FoundHero", "FoundItem", "FoundFood", "FoundOther", "LevelUpPanel", "LevelUpRewardPanel",
              "MessagePopup", "Rank", "RewardPopup", "ItemPopup", "RunePopup", "EtcPopup"})
            for (const char* button : {"Close", "Ok", "Quit"})
                if (Object* close = pressable(std::string(notice) + "/" + button); close && reaches(*close)) {
                    tap(*close);
                    return true;
                }
        return false;
    }

    // Whether the lobby is open and takes touches.
    static bool isInLobby() {
        const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
        return lobby && lobby->IsReady() && !shown("Loading_PageDoor");
    }

    static void goHome() {
        until([] { return pressable("Map") || pressable("Leave"); });
        touch(pressable("Leave") ? "Leave" : "Map");
        EXPECT_TRUE(until(isInLobby));
    }

    static void visit(int64_t other) {
        UtilFunctions::GetWorldMapScript()->OpenOtherUser(other);
        EXPECT_TRUE(until([] { return WorldMapScript::bVisitOtherUserMode; }));
        World::run(30);
        EXPECT_TRUE(until(isInLobby));
    }

    // Presses buttons that lead back, and closes messages, until the town is reached.
    static void returnToTown() {
        EXPECT_TRUE(until([] {
            const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
            if (!lobby->IsReady()) return false;
            if (Object* way = pressable("Bottom/SetOut"); way && reaches(*way)) return true;
            for (const char* button : {"Back", "Close", "MessagePopup/Quit"}) {
                const Object* back = pressable(button);
                if (!back || !reaches(*back)) continue;
                World::run(15); // a player's reaction time, in which the screen may close by itself
                if (pressable(button) == back && reaches(*back)) tap(*pressable(button));
                return false;
            }
            return false;
        })) << "the town is out of reach: "
            << scene();
    }

    static bool reaches(const Object& button) {
        const Area* area = button.below<Area>();
        const Object* touched = area ? Touches::at(Touches::screenRect(*area).centre()) : nullptr;
        return touched && touched->isBelow(button);
    }
    // Returns the active button with this name, or null. If there are several: the last one that a touch reaches, or
    // else the last one.
    static Object* pressable(const std::string& name) {
        const auto parts = split(name, '/');
        Object* found = nullptr;
        for (Object* object : activeObjects()) {
            if (object->name() != parts.back() && object->name() != parts.back() + "(Clone)") continue;
            const Button* button = object->component<Button>();
            if (!button || !button->isActive()) continue;
            bool isThere = parts.size() == 1;
            for (const Object* above = object; above && !isThere; above = above->parent())
                isThere = above->name() == parts[0] || above->name() == parts[0] + "(Clone)";
            if (isThere && (!found || reaches(*object) || !reaches(*found))) found = object;
        }
        return found;
    }

private:
    // Returns the scene, and what lies in the middle of the screen, for failure messages.
    static std::string scene() {
        const Object* touched = Touches::at({640, 360});
        std::string text = currentScene() + ", " + (touched ? touched->path() : "nothing");
        for (const Object* above = touched; above; above = above->parent())
            if (above->name().starts_with("MessagePopup"))
                for (const Label* label : above->allBelow<Label>()) text += ", \"" + label->text + "\"";
        return text;
    }
};

} // namespace game
