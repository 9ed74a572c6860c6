#pragma once

#include "client/battle/entry/EnterStageScript.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "tests/client/journey/Journey.h"

namespace game {

// A battle in which the test decides who wins.
struct UnfairFight {
    // Begins a battle of this kind, and waits until the units fight.
    static void enter(WORLD_TYPE world) {
        UserDataManager& user = *UserDataManager::Instance;
        const Ref<EnterStageScript> loader = World::make("Loader").add<EnterStageScript>();
        const auto party = Journey::party();
        setBattleRepeated(false);
        if (world == WORLD_TYPE::FRIEND_BATTLE) {
            loader->InitializeFriendBattle(party, user.charInfo, party, user.charInfo, "Marigold");
        } else if (world == WORLD_TYPE::ARENA_OFFENSE) {
            const auto request = user.start(user.arena().GetArenaInfo({}));
            Journey::until([&] { return !request.isRunning(); });
            const auto opponent = user.arenaInfomation->opponents.front();
            loader->InitializeArena(user.arenaInfomation->grade, party, user.charInfo, party, user.charInfo, false, 0,
                                    opponent->pzguid, opponent->name);
        } else if (world == WORLD_TYPE::WORLDBOSS) {
            loader->InitializeWorldBoss(world, 1, 1, DUNGEON_DIFFICULTY::EASY, {party}, user.charInfo);
        } else {
            user.userinfo->goldenticket = user.userinfo->dungeonCost = 100;
            loader->Initialize(world, 1, 1, DUNGEON_DIFFICULTY::EASY, party, user.charInfo, nullptr, false, 0, {},
                               false, true);
        }
        Journey::arrive();
        EXPECT_TRUE(Journey::until([] { return Battle::Current()->IsPlaying(); }));
    }

    // Gives one side a million health, and reduces the health of the other side to 1. Returns false when the battle has
    // ended; until then, it has to be called again.
    static bool goesOn(bool playersWin) {
        const Battle& battle = *Battle::Current();
        for (const bool isPlayer : {true, false})
            for (auto& object : isPlayer ? battle.Players() : battle.Monsters())
                if (const auto* unit = unitOf(object.get()); unit && !unit->IsDead()) {
                    CharacterStatInfo& health = *unit->characterInfo;
                    if (isPlayer == playersWin) health.HP = health.HPMaximum = 1'000'000;
                    else health.HP = std::min(health.HP, 1);
                }
        // Here, the button "Retry" declines to revive the heroes.
        if (Object* refuse = Journey::pressable("MessagePopup/Retry")) refuse->send("OnClick");
        return !ResultScript::Current;
    }
};

} // namespace game
