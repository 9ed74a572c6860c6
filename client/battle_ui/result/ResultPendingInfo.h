#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class CharacterInformation;
class EnterBattleInfo;
struct ArenaResultInfomation;
struct BattleResultInformation;
struct RewardInformation;
struct UserPlayData;

// All that the result screen shows of a battle.
struct ResultPendingInfo {
    // A hero as it was at the end of the battle.
    struct PLAYER_INFO {
        int64_t id = 0;
        int vnum = 0;
        int cnum = 0;
        int trans_level = 0;
        int star_rate = 0;
        int level = 0;
        int exp = 0; // before this battle's reward; 0 for heroes who are not the player's own
        bool isLeader = false;
        bool bFriend = false;
        bool bScenario = false;
        bool bRevive = false; // the hero belongs to the second party, which came after the first one had died

        bool isOwn() const { return !bFriend && !bScenario; }
        Shared<CharacterInformation> Owned() const; // null for guests, and for heroes whom the player no longer has
        Shared<CharacterInformation> AsGuest() const; // a record to show a friend's hero or a guest in a slot
    };

    std::vector<PLAYER_INFO> players;
    Shared<RewardInformation> reward; // null if the server's answer had none
    Shared<ArenaResultInfomation> arenaResult;
    Shared<BattleResultInformation> guildWarBattleResult;
    bool bPending = false; // the result waits until the story after the battle has ended
    float playTime = 0;    // whole seconds
    bool playTimeBestScore = false;
    bool bFirstDefeat = false;
    int keysBack = 0; // given back to the player after a defeat
    WORLD_TYPE world{};
    int Act = 0;
    int Stage = 0;
    DUNGEON_DIFFICULTY difficult{};
    int rank = 0; // the player's rank by clear time; 0: none
    int64_t rankTimespan = 0;
    int64_t raidDamage = 0; // the player's damage in a raid or practice raid

    void SetStage(const EnterBattleInfo& battle);
};

// Holds the record of a battle. If a story scene follows the battle, this object outlasts the battle's scene, and the
// result is shown after the story.
class ResultPendingInfoComp : public Component {
public:
    static constexpr const char* objectName = "PendingResultInfo";
    Shared<ResultPendingInfo> info = std::make_shared<ResultPendingInfo>();
};

} // namespace game
