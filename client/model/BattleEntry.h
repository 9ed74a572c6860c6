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

// A battle that is about to begin: where it is, and who fights. The party screen fills this for the battle loader.
struct BattleEntry {
    WORLD_TYPE world{};
    int act = 0, stage = 0;
    DUNGEON_DIFFICULTY difficult{};
    Shared<Party> enterParty;
    ById<CharacterInformation> characterDict;
    Shared<FriendInformation> friendInfo; // the player who lends the hero in friendSlot; null: nobody
    int friendSlot = 0;
    std::vector<Shared<CharacterInformationScenario>> scenarioHeroes; // guests of a story stage, by party slot

    bool bArenaRevenge = false;
    ARENA_TIER arenaTier = ARENA_TIER::UNRANK;
    int64_t arenaBattleID = 0; // arena: battle_id of the opponent; guild war: index of his party
    int64_t arenaTargetPZGUID = 0;
    Shared<Party> arenaParty; // the party of the opponent
    ById<CharacterInformation> arenaInfo;
    std::string arenaTargetName;

    std::vector<Shared<Party>> WorldBossParties;

    Shared<CharacterInformationFriend> lentHero;
    bool isChecked = false; // the loader has found the scene and the templates of all units
    bool isPaid = false; // the server has taken the price, and waits for the battle's result
};

} // namespace game
