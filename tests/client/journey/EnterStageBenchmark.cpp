// Prints the time from the start of an entry to the first picture of the battle, in real time and with drawing: the first
// battle after the start of the game, another stage, and the same stage again.
#include <cstdio>
#include <filesystem>

#include "client/battle/EnterStageScript.h"
#include "client/boot/StartGame.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

using namespace game;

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
    const auto& heroes = UserDataManager::Instance->charInfo;
    auto party = make<Party>();
    for (auto& [id, hero] : *heroes)
        if (party->Count() < 4) party->Set(party->Count(), id);
    party->leader = 0;
    for (int stage : {1, 2, 2}) {
        for (int frame = 0; frame < 30; frame++) World::measuredFrame();
        const Ref<EnterStageScript> loader = World::make("Loader").add<EnterStageScript>();
        loader->Initialize(WORLD_TYPE::DUNGEON, 1, stage, DUNGEON_DIFFICULTY::EASY, party, heroes);
        while (loader) World::measuredFrame();
    }
    World::reset();
    Graphics::stop();
}
