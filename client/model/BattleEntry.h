#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/records/Callback.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;
class CharacterInformationFriend;
class CharacterInformationScenario;
class Party;
struct FriendInformation;

// A battle that is about to begin.
struct BattleEntry {
    WORLD_TYPE world{};
    int act = 0, stage = 0;
    DUNGEON_DIFFICULTY difficult{};
    Shared<Party> enterParty;
    ById<CharacterInformation> characterDict;
    Shared<FriendInformation> friendInfo; // lends a hero for friendSlot
    int friendSlot = 0;
    std::vector<Shared<CharacterInformationScenario>> scenarioHeroes; // guests of a story stage, by party slot

    bool bArenaRevenge = false;
    ARENA_TIER arenaTier = ARENA_TIER::UNRANK;
    int64_t arenaBattleID = 0; // guild war: the number of the defence party
    int64_t arenaTargetPZGUID = 0;
    Shared<Party> arenaParty; // the opponent's
    ById<CharacterInformation> arenaInfo;
    std::string arenaTargetName;

    std::vector<Shared<Party>> WorldBossParties;

    Shared<CharacterInformationFriend> lentHero; // as the server knows it now
    bool isChecked = false; // nothing is known to be missing
    bool isPaid = false; // the server waits for the end of the battle
};

} // namespace game
