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

// The current battle with all its zones: which stage it is, who fights, and which templates are loaded. It is a
// component of the object "enterBattleInfo", which stays when scenes change, until the lobby removes it.
class EnterBattleInfo : public Component {
public:
    // How many heroes of a party have each element, job and kinship.
    struct PartyPassiveInfo {
        OrderedMap<PROPERTY_TYPE, int> dicProp;
        OrderedMap<JOB_TYPE, int> dicJob;
        OrderedMap<int, int> dicKinship;
    };
    struct PartyBuffInfo {
        LeaderType Type = LeaderType::None;
        int JobFlags = -1; // bits of the jobs that get the buff; -1: all
        int PropertyFlags = -1;
        float Amount = 0;
        Shared<PartyPassiveInfo> passiveInfo;
    };

    static constexpr const char* objectName = "enterBattleInfo";

    WORLD_TYPE world{};
    DUNGEON_DIFFICULTY difficult{};
    int Act = 0;
    int Stage = 0;
    // The heroes belong to the story, not to the player. The server isn't told about such a battle.
    bool bScenarioGame = false;
    SCENE_TYPE scenario_type = SCENE_TYPE::PRE;
    bool bFriendLeader = false;
    Shared<FriendInformation> friendInfo;
    int friendSlot = 0;
    Shared<Party> party;

    // Loaded templates by name. They stay loaded as long as this record refers to them.
    OrderedMap<std::string, Ref<Object>> LoadedPrefabs;    // templates of all heroes, including the opponent's
    OrderedMap<std::string, Ref<Object>> LoadedMobPrefabs;
    std::vector<Ref<Object>> heroes;

    ARENA_TIER arenaTier{};
    int arenaOpponentLeaderSlot = 0;
    std::vector<Shared<CharacterInformation>> arenaOpponentHeroes; // by party slot; null: an empty slot
    std::string arenaOpponentName;
    int64_t arenaOpponentPZGUID = 0;

    Shared<GuildRaidInfo> raidInfo;

    // World boss: the parties fight one after the other. partyBuffInfo has the leader buffs of the second party (key 1)
    // and the third party (key 2).
    OrderedMap<int64_t, int64_t> WorldBossScoreTable;
    std::vector<Shared<Party>> WorldBossParties;
    OrderedMap<int, PartyBuffInfo> partyBuffInfo;
    // Portraits of the heroes in the second and third party, by party index (1 or 2) and slot.
    std::map<std::pair<int, int>, std::string> nextPartyFace;

    // Returns the kind of battle whose tables describe this stage. Raid practice uses the tables of the guild raid.
    WORLD_TYPE TableWorld() const;

    void ApplyLeaderBuff(const CHeroSkillLevelData& row, int partyIndex);
    // Counts the hero's element, job and kinship for the leader buff of his party. Without a buff, nothing is counted,
    // so call ApplyLeaderBuff first.
    void ApplyPassiveBuff(const CHeroData& hero, int index);

private:
    void Read(PartyBuffInfo& buff, std::string_view key, std::string_view value);
};

namespace UtilFunctions {
EnterBattleInfo* GetBattleInfo(); // null without a battle
}

} // namespace game
