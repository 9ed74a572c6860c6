#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/battle/statuses/LeaderType.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace game {

struct CHeroData;
struct CHeroSkillLevelData;
class CharacterInformation;
struct FriendInformation;
struct GuildRaidInfo;
class Party;

// One battle, from the screen that starts it through all zones of the stage: what is fought, and what was prepared for
// it. It stands on the object "enterBattleInfo", which outlives scenes until the lobby removes it.
class EnterBattleInfo : public Component {
public:
    // How many heroes of a party have each value.
    struct PartyPassiveInfo {
        OrderedMap<PROPERTY_TYPE, int> dicProp;
        OrderedMap<JOB_TYPE, int> dicJob;
        OrderedMap<int, int> dicKinship;
    };
    struct PartyBuffInfo {
        LeaderType Type = LeaderType::None;
        int JobFlags = -1; // -1: all
        int PropertyFlags = -1;
        float Amount = 0;
        Shared<PartyPassiveInfo> passiveInfo;
    };

    static constexpr const char* objectName = "enterBattleInfo";

    WORLD_TYPE world{};
    DUNGEON_DIFFICULTY difficult{};
    int Act = 0;
    int Stage = 0;
    bool bScenarioGame = false; // with heroes of the story; the server knows nothing of it
    SCENE_TYPE scenario_type = SCENE_TYPE::PRE;
    bool bFriendLeader = false;
    Shared<FriendInformation> friendInfo;
    int friendSlot = 0;
    Shared<Party> party;

    // Loaded templates by name. They stay loaded as long as this record refers to them.
    OrderedMap<std::string, Ref<Object>> LoadedPrefabs;    // heroes, the opponent's too
    OrderedMap<std::string, Ref<Object>> LoadedMobPrefabs; // monsters
    std::vector<Ref<Object>> heroes;                       // the units for the first zone

    // The opponent in an arena.
    ARENA_TIER arenaTier{};
    int arenaOpponentLeaderSlot = 0;
    std::vector<Shared<CharacterInformation>> arenaOpponentHeroes; // by party slot; null: an empty slot
    std::string arenaOpponentName;
    int64_t arenaOpponentPZGUID = 0;

    Shared<GuildRaidInfo> raidInfo;

    // World boss: the parties fight one after the other, and the later ones take their buffs from here.
    OrderedMap<int64_t, int64_t> WorldBossScoreTable;
    std::vector<Shared<Party>> WorldBossParties;
    OrderedMap<int, PartyBuffInfo> partyBuffInfo;
    std::map<std::pair<int, int>, std::string> nextPartyFace; // by party and slot

    WORLD_TYPE TableWorld() const; // practice fights against the monsters of the raid

    // The buff of a party's leader, from his skill's row. It replaces an earlier one together with its counts.
    void ApplyLeaderBuff(const CHeroSkillLevelData& row, int partyIndex);
    // Counts a hero of the party. Call it after ApplyLeaderBuff; without a buff it does nothing.
    void ApplyPassiveBuff(const CHeroData& hero, int index);

private:
    void Read(PartyBuffInfo& buff, std::string_view key, std::string_view value);
};

namespace UtilFunctions {
EnterBattleInfo* GetBattleInfo(); // null without a battle
}

} // namespace game
