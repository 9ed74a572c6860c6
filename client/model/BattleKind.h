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

// The currency that the player pays to enter a battle. The table of stages has the amount.
struct EntryPrice {
    const char* currency; // name in tables, for example "KEY"
    PopupType box = PopupType::POPUP_OK; // shown if the player cannot pay; POPUP_YESNO offers to buy more

    const std::string& Icon() const; // name of a sprite
    int Owned(const UserDataManager& player) const;

    static const EntryPrice Stamina, GoldenTicket, ArenaKey, SoulTicket, AdventKey;
};

// The reason why the player may not enter, such as too few entries. `key` is its text key; null: he may enter.
struct EntryRefusal {
    const char* key = nullptr;
    PopupType box = PopupType::POPUP_OK;
};

// Time limits in seconds.
struct PlayTimes {
    static constexpr float GoldenCat = 90, Arena = 180, GuildArena = 300, GuildRaid = 600, WorldBoss = 600;
};

// The player's keys or tickets for further battles, shown while battles repeat automatically.
struct EntriesLeft {
    const char* name = nullptr; // text key of the currency's name; null: nothing is shown
    int (*count)(const UserInfo& user) = nullptr;
};

enum class Lenders { None, Friends, Guild };
enum class ResultPanel { Usual, Arena, WorldBoss };

// The rules of a kind of battle, such as price, party and time limit. A feature declares its kind in its own source:
//
//     static const WORLD_TYPE MINE = addMember<WORLD_TYPE>("MINE");
//     static const BattleKinds mine({{.world = MINE, .party = addMember<PARTY_TYPE>("MINE"), .menu = MINE_MENU}});
struct BattleKind {
    WORLD_TYPE world{};
    PARTY_TYPE party = PARTY_TYPE::NONE;
    ECurrentMenu menu = ECurrentMenu::NONE; // the lobby's menu after the battle; NONE: the same as before the battle
    std::optional<WORLD_TYPE> stagesOf; // the kind of battle whose stages this one uses; empty: its own
    bool isAgainstPlayers = false; // the enemies are heroes of another player, real or made up
    bool isPeaceful = false; // the enemies never attack
    bool continuesRaid = false; // begins in the zone that the guild has reached, and with the enemies' present health
    bool isTower = false; // each floor gives its rewards only once, until all floors are reset
    bool hasNumbers = true; // stages are shown as "1-3  Name"; false: only the name
    bool hasDegrees = false; // the stages are difficulties, with names such as "Novice"

    // ---- Entering the battle ----
    const EntryPrice* price = &EntryPrice::Stamina; // null: the entry is free
    EntryRefusal (*limit)(const UserDataManager& player) = nullptr;
    UserDataManager::ActInfos* (*progress)(UserDataManager& player) = nullptr; // null: no progress is kept
    const char* closed = "TEXT_DUNGEON_NOTENTER"; // text key for a closed stage
    const char* notReached = "Text_Dungeon_NotReached"; // text key while the previous stage is not won
    bool isAlwaysOpen = false;
    bool isRepeatable = false; // battles can repeat automatically in stages that the player has won
    EntriesLeft left;
    const BattleServer* server = &BattleServer::Stage;

    // ---- The party screen ----
    int tabs = Constants::USER_MAX_PARTYSLOT; // number of saved parties to choose from
    int places = 4; // number of heroes in a party
    const char* entryText = nullptr; // text key, shown instead of the price
    Lenders lenders = Lenders::Friends;
    bool hasStagePopup = true; // leaving the party screen opens the stage's pop-up again
    bool showsPurse = true;    // shows how much of the price's currency the player has

    // ---- The battle ----
    const char* scene = nullptr; // null: the table of stages has the scene
    float timeLimit = 0; // seconds; 0: there is no limit, and the screen counts up
    float warnsAt = 0; // seconds after which the screen warns that the time is running out; 0: never
    bool isAutomatic = false; // the player cannot cast skills himself
    const char* noMenu = nullptr; // text key: why the battle cannot be paused; null: it can
    const char* noReplay = nullptr; // text key: why the battle cannot be started again; null: it can
    const char* givingUp = nullptr; // text key of the question before giving up; null: the usual one
    bool isLostAtLimit = false; // the player loses when `timeLimit` is over
    bool countsRealTime = false; // the clock runs at normal speed, even in pauses and slow motion
    ResultPanel result = ResultPanel::Usual;
    bool hasPay = true; // the result shows gold and experience
    bool countsForQuests = true; // quests count the battle, its enemies and its gold
    const char* nothingFound = "Text_Result_Nothing"; // text key for a result without rewards
    // The rewards of a season, shown before the battle in place of its gold and experience.
    std::vector<RewardInfo> (*prize)(const UserDataManager& player) = nullptr;

    WORLD_TYPE stages() const { return stagesOf.value_or(world); }
    bool isRaid() const { return stages() == WORLD_TYPE::GUILDRAID; }
    bool isRaidPractice() const { return isRaid() && world != WORLD_TYPE::GUILDRAID; }
};

struct BattleKinds {
    BattleKinds(std::initializer_list<BattleKind> kinds);
};

const BattleKind& kindOf(WORLD_TYPE world); // an unknown kind gets the default values
PARTY_TYPE partyTypeOf(WORLD_TYPE world, int act); // each act of the world boss has a type of its own
int placesIn(PARTY_TYPE party); // number of heroes in such a party

} // namespace game
