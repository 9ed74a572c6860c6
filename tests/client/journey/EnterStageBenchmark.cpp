// Measures how long it takes from setting out until the first picture of a battle, in real time and with drawing: for
// the first battle after the start, for another stage, and for the same stage again. Then it wins the last battle and
// returns to the lobby. It prints how long the changes of zone and the return take, and the longest frames.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/boot/StartGame.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

using namespace game;

// How long the main thread works in each frame, in milliseconds. Drawing is counted separately.
struct Costs {
    static inline double drawingBegins = 0, drawing = 0;
    std::vector<double> rules, pictures;

    static double threadTime() {
        timespec now{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
        return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
    }
    void frame() {
        drawing = 0;
        const double start = threadTime();
        World::measuredFrame();
        rules.push_back(threadTime() - start - drawing);
        pictures.push_back(drawing);
    }
    static std::string longest(std::vector<double> list) {
        std::ranges::sort(list, std::greater());
        std::string text;
        for (size_t i = 0; i < std::min<size_t>(list.size(), 5); i++) text += format(" {0:F1}", list[i]);
        return text;
    }
    void report(const char* of) const {
        std::printf("%s: the longest frames take%s ms, and%s ms for drawing\n", of, longest(rules).c_str(),
                    longest(pictures).c_str());
    }
};

static void fight() {
    Costs fighting, changing;
    setBattleRepeated(false);
    const double start = realTime();
    double zoneEndedAt = 0; // 0: the fight in a zone goes on
    for (int zone = Battle::Zone; !ResultScript::Current && realTime() < start + 120;) {
        const std::string scene = currentScene();
        (zoneEndedAt > 0 ? changing : fighting).frame();
        if (Battle* battle = Battle::Current())
            for (auto& monster : battle->Monsters())
                if (auto* unit = unitOf(monster.get())) unit->characterInfo->HP = std::min(unit->characterInfo->HP, 40);
        if (Battle::Zone != zone && zoneEndedAt == 0) zoneEndedAt = realTime();
        if (zoneEndedAt > 0 && Battle::Current() && anyAlive(Battle::Current()->Monsters())) {
            std::printf("Zone %d begins %.2f s after the last one has ended\n", Battle::Zone, realTime() - zoneEndedAt);
            zone = Battle::Zone;
            zoneEndedAt = 0;
        }
    }
    fighting.report("The battle");
    changing.report("The changes of zone");
}

static void goHome() {
    Costs costs;
    const double start = realTime();
    PageDoorScript* door = UtilFunctions::GetPageDoor()->below<PageDoorScript>();
    door->MoveToWorldMap();
    door->Initialize(WORLD_TYPE::DUNGEON, 1, 2, DUNGEON_DIFFICULTY::EASY);
    while (currentScene() != "WorldMap" || findObject("Loading_PageDoor")) costs.frame();
    std::printf("The lobby answers %.2f s after the battle\n", realTime() - start);
    costs.report("The way home");
}

int main() {
    log::setConsole(false);
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 1280, .height = 720});
    if (!StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package")) return 1;
    while (currentScene() != "WorldMap" || findObject("Loading_PageDoor")) {
        World::frame(1.0 / 10);
        if (Object* touch = findObject("Touch")) touch->send("OnClick");
    }
    log::addReceiver([](const LogEntry& entry) {
        if (entry.message.starts_with("[EnterStageScript] ")) std::printf("%s\n", entry.message.c_str());
    });
    World::addTurn(World::Turn::Layout, [] { Costs::drawingBegins = Costs::threadTime(); });
    World::addTurn(World::Turn::Draw, [] { Costs::drawing = Costs::threadTime() - Costs::drawingBegins; });
    const auto& heroes = UserDataManager::Instance->charInfo;
    auto party = make<Party>();
    for (auto& [id, hero] : *heroes)
        if (party->Count() < 4) party->Set(party->Count(), id);
    party->leader = 0;
    for (int stage : {1, 2, 2}) {
        for (int frame = 0; frame < 30; frame++) World::measuredFrame();
        const Ref<EnterStageScript> loader = World::make("Loader").add<EnterStageScript>();
        loader->Initialize(WORLD_TYPE::DUNGEON, 1, stage, DUNGEON_DIFFICULTY::EASY, party, heroes, nullptr, false, 0,
                           {}, false, true); // the last argument leaves out the stage's story
        while (loader) World::measuredFrame();
    }
    fight();
    goHome();
    World::reset();
    Graphics::stop();
}
