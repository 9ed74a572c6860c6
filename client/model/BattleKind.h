#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <vector>

#include "client/data/Constants.h"
#include "client/data/Enumerations.h"
#include "client/model/BattleServer.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/records/PopupType.h"

namespace game {

struct RewardInfo;

// The currency that an entry takes from the player. The table of stages has the amount.
struct EntryPrice {
    const char* currency; // its name, as in tables
    PopupType box = PopupType::POPUP_OK; // of the refusal; POPUP_YESNO offers to buy more

    const std::string& Icon() const; // a sprite
    int Owned(const UserDataManager& player) const;

    static const EntryPrice Stamina, GoldenTicket, ArenaKey, SoulTicket, AdventKey;
};

// A further limit, such as a number of entries a day. Without a key the player may enter.
struct EntryRefusal {
    const char* key = nullptr;
    PopupType box = PopupType::POPUP_OK;
};

// Time limits in seconds.
struct PlayTimes {
    static constexpr float GoldenCat = 90, Arena = 180, GuildArena = 300, GuildRaid = 600, WorldBoss = 600;
};

// What the player has left for more battles of a kind, shown while they repeat themselves.
struct EntriesLeft {
    const char* name = nullptr; // the key of the text; null: nothing is shown
    int (*count)(const UserInfo& user) = nullptr;
};

enum class Lenders { None, Friends, Guild };
enum class ResultPanel { Usual, Arena, WorldBoss };

// What is particular to a kind of battle. A feature declares its own kind in its own source:
//
//     static const WORLD_TYPE MINE = addMember<WORLD_TYPE>("MINE");
//     static const BattleKinds mine({{.world = MINE, .party = addMember<PARTY_TYPE>("MINE"), .menu = MINE_MENU}});
struct BattleKind {
    WORLD_TYPE world{};
    PARTY_TYPE party = PARTY_TYPE::NONE;
    ECurrentMenu menu = ECurrentMenu::NONE; // where it begins and leads back to; NONE changes nothing
    std::optional<WORLD_TYPE> stagesOf; // the kind whose stages it borrows
    bool isAgainstPlayers = false; // the opponents are heroes of another player, or of the computer in his place
    bool isPeaceful = false; // the opponents never strike
    bool continuesRaid = false; // it begins where the guild has come
    bool isTower = false; // its floors close again
    bool hasNumbers = true; // names of its stages stand behind their numbers
    bool hasDegrees = false; // its stages differ in their difficulty only

    // The entry.
    const EntryPrice* price = &EntryPrice::Stamina; // null: nothing is taken
    EntryRefusal (*limit)(const UserDataManager& player) = nullptr;
    UserDataManager::ActInfos* (*progress)(UserDataManager& player) = nullptr; // null: not kept
    const char* closed = "TEXT_DUNGEON_NOTENTER"; // the key of the text while it is closed
    const char* notReached = "Text_Dungeon_NotReached"; // the same for a stage while the one before it is not cleared
    bool isAlwaysOpen = false;
    bool isRepeatable = false; // by itself, once the stage is cleared
    EntriesLeft left;
    const BattleServer* server = &BattleServer::Stage;

    // The party screen.
    int tabs = Constants::USER_MAX_PARTYSLOT; // saved parties to choose from
    int places = 4; // for heroes
    const char* entryText = nullptr; // the key of what stands in the price's place
    Lenders lenders = Lenders::Friends;
    bool hasStagePopup = true; // to which the screen leads back
    bool showsPurse = true;    // what the player owns of the price

    // The battle.
    const char* scene = nullptr; // null: that of the stage
    float timeLimit = 0; // seconds; 0: none, the screen counts up
    float warnsAt = 0;
    bool isAutomatic = false; // the player cannot cast skills himself
    const char* noMenu = nullptr; // the key of the text that tells why it cannot be paused
    const char* noReplay = nullptr; // the same for beginning it again
    const char* givingUp = nullptr; // of the question if it costs more than the entry
    bool isLostAtLimit = false; // else the kind has an end of its own
    bool countsRealTime = false; // without the time between two zones
    ResultPanel result = ResultPanel::Usual;
    bool hasPay = true; // gold and experience
    bool countsForQuests = true; // as a battle, its enemies and its gold
    const char* nothingFound = "Text_Result_Nothing"; // the key of what the result says without rewards
    std::vector<RewardInfo> (*prize)(const UserDataManager& player) =
        nullptr; // what a season pays, instead of each battle

    WORLD_TYPE stages() const { return stagesOf.value_or(world); }
    bool isRaid() const { return stages() == WORLD_TYPE::GUILDRAID; }
    bool isRaidPractice() const { return isRaid() && world != WORLD_TYPE::GUILDRAID; }
};

struct BattleKinds {
    BattleKinds(std::initializer_list<BattleKind> kinds);
};

const BattleKind& kindOf(WORLD_TYPE world); // a row without particulars for an unknown kind
PARTY_TYPE partyTypeOf(WORLD_TYPE world, int act); // the world boss has a party for each element
int placesIn(PARTY_TYPE party); // for heroes

} // namespace game
