#include "client/model/BattleKind.h"

#include <algorithm>
#include <deque>

#include "client/data/Constants.h"
#include "client/data/UtilRewards.h"
#include "client/model/DungeonRules.h"
#include "client/model/Money.h"
#include "client/model/PartyRules.h"
#include "client/model/WorldBossPrize.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"

namespace game {

const EntryPrice EntryPrice::Stamina = {"KEY"};
const EntryPrice EntryPrice::GoldenTicket = {"GOLDEN_TICKET"};
const EntryPrice EntryPrice::ArenaKey = {"ARENA_KEY"};
const EntryPrice EntryPrice::SoulTicket = {"SOUL_TICKET", PopupType::POPUP_YESNO};
const EntryPrice EntryPrice::AdventKey = {"ADVENT_KEY"};

const std::string& EntryPrice::Icon() const { return Currency::named(currency)->sprite; }
int EntryPrice::Owned(const UserDataManager& player) const { return owned(player, Currency::named(currency)->type); }

static std::deque<BattleKind>& allKinds() { // a deque, since references to its rows must stay valid
    static std::deque<BattleKind> all;
    return all;
}

static const BattleKind* find(WORLD_TYPE world) {
    const auto kind = std::ranges::find(allKinds(), world, &BattleKind::world);
    return kind == allKinds().end() ? nullptr : &*kind;
}

BattleKinds::BattleKinds(std::initializer_list<BattleKind> kinds) {
    for (auto& kind : kinds) {
        if (find(kind.world)) throw ArgumentError("Two rows for the kind of battle " + enumText(kind.world));
        allKinds().push_back(kind);
    }
}

const BattleKind& kindOf(WORLD_TYPE world) {
    static const BattleKind unknown;
    const BattleKind* kind = find(world);
    return kind ? *kind : unknown;
}

PARTY_TYPE partyTypeOf(WORLD_TYPE world, int act) {
    const PARTY_TYPE party = kindOf(world).party;
    return party == PARTY_TYPE::WORLDBOSS ? UtilFunctions::GetWorldBossPartyType(act) : party;
}

int placesIn(PARTY_TYPE party) {
    if (UtilFunctions::IstWorldBossParty(party)) return kindOf(WORLD_TYPE::WORLDBOSS).places;
    const auto kind = std::ranges::find(allKinds(), party, &BattleKind::party);
    return kind == allKinds().end() ? BattleKind().places : kind->places;
}

// ---- The kinds ----

using Player = UserDataManager;
using enum WORLD_TYPE;

static EntryRefusal guerillaLimit(const Player& player) {
    if (player.userinfo->guerillaCost >= 1) return {};
    return {"Text_GuerillaReset_01", PopupType::POPUP_YESNO};
}
static EntryRefusal raidLimit(const Player& player) {
    return {player.myRaidCost < Constants::MAX_GUILDRAID_COST ? nullptr : "Text_NotEnoughRaidCount"};
}
static EntryRefusal worldBossLimit(const Player& player) {
    return {player.myWorldBossCostCnt < Constants::WORLDBOSS_ENTER_MAXKEY ? nullptr : "Text_NotEnoughWorldBossCount"};
}

static const EntriesLeft keys = {"TextCommonEtc_KEY", [](const UserInfo& user) { return user.dungeonCost; }};
static const EntriesLeft arenaKeys = {"TextCommonEtc_ARENA_KEY", [](const UserInfo& user) { return user.arenaCost; }};

static BattleKind practice(WORLD_TYPE world) { // a guild raid for practice, without rewards
    return {.world = world,
            .party = PARTY_TYPE::GUILDPRACTICE,
            .menu = ECurrentMenu::GuildRaid,
            .stagesOf = GUILDRAID,
            .continuesRaid = world == GUILDPRACTICE_CONTINUE,
            .price = nullptr,
            .server = &BattleServer::RaidPractice,
            .entryText = "Text_GuildRaid_EnterStage",
            .lenders = Lenders::Guild,
            .hasStagePopup = false,
            .timeLimit = PlayTimes::GuildRaid,
            .isLostAtLimit = true,
            .countsRealTime = true,
            .hasPay = false,
            .nothingFound = "Text_Result_Practice"};
}

static const BattleKinds kinds({
    {.world = DUNGEON,
     .party = PARTY_TYPE::DUNGEON,
     .menu = ECurrentMenu::Adventure,
     .progress = [](Player& player) { return &player.worldInfos; },
     .isRepeatable = true,
     .left = keys},
    {.world = PROP,
     .party = PARTY_TYPE::PROP,
     .menu = ECurrentMenu::PropDungeon,
     .hasDegrees = true,
     .progress = [](Player& player) { return &player.propDungeonInfos; },
     .closed = "Text_Prop_Closed",
     .isRepeatable = true,
     .left = keys},
    {.world = GUERILLA,
     .party = PARTY_TYPE::GUERILLA,
     .menu = ECurrentMenu::Guerilla,
     .hasDegrees = true,
     .limit = guerillaLimit,
     .progress = [](Player& player) { return &player.guerillaDungeonInfos; },
     .closed = "Text_Guerilla_Closed",
     .isRepeatable = true,
     .left = {"TextCommonEtc_GUERILLA_TICKET", [](const UserInfo& user) { return user.guerillaCost; }}},
    {.world = GOLDENCAT,
     .party = PARTY_TYPE::GOLDENCAT,
     .menu = ECurrentMenu::GoldenCat,
     .isPeaceful = true,
     .hasDegrees = true,
     .price = &EntryPrice::GoldenTicket,
     .progress = [](Player& player) { return &player.goldencatDungeonInfos; },
     .closed = "Text_Goldencat_Closed",
     .isRepeatable = true,
     .left = {"TextCommonEtc_GOLDEN_TICKET", [](const UserInfo& user) { return user.goldenticket; }},
     .timeLimit = PlayTimes::GoldenCat,
     .warnsAt = 80,
     .isLostAtLimit = true},
    {.world = SOUL,
     .party = PARTY_TYPE::SOUL,
     .menu = ECurrentMenu::Soul,
     .hasDegrees = true,
     .price = &EntryPrice::SoulTicket,
     .progress = [](Player& player) { return &player.soulDungeonInfos; },
     .closed = "Text_Soul_Closed",
     .showsPurse = false},
    {.world = EXAM,
     .party = PARTY_TYPE::EXAM,
     .menu = ECurrentMenu::TowerOfExam,
     .isTower = true,
     .progress = [](Player& player) { return &player.towerOfExamInfos; },
     .closed = "Text_TowerOfExam_Closed",
     .notReached = "Text_Tower_Not_Opened",
     .isRepeatable = true},
    {.world = ADVENT,
     .party = PARTY_TYPE::ADVENT,
     .menu = ECurrentMenu::HeroAdvent,
     .hasNumbers = false,
     .hasDegrees = true,
     .price = &EntryPrice::AdventKey,
     .progress = [](Player& player) { return &player.heroAdventInfos; },
     .closed = "Text_HeroAdvent_Closed",
     .isRepeatable = true,
     .left = {"TextCommonEtc_ADVENT_KEY", [](const UserInfo& user) { return user.adventCost; }}},
    {.world = CULVERT,
     .party = PARTY_TYPE::CULVERT,
     .menu = ECurrentMenu::Culvert,
     .isTower = true,
     .progress = [](Player& player) { return &player.culvertInfos; },
     .closed = "Text_Culvet_Closed",
     .notReached = "Text_Culvert_NotReached"},

    {.world = ARENA_DEFENCE_DECK,
     .party = PARTY_TYPE::ARENA_DEFENCE,
     .isAgainstPlayers = true,
     .left = arenaKeys,
     .tabs = 1,
     .places = 5,
     .lenders = Lenders::None,
     .hasStagePopup = false,
     .showsPurse = false},
    {.world = ARENA_OFFENSE,
     .party = PARTY_TYPE::ARENA_OFFENSE,
     .menu = ECurrentMenu::Arena,
     .isAgainstPlayers = true,
     .price = &EntryPrice::ArenaKey,
     .isAlwaysOpen = true,
     .left = arenaKeys,
     .server = &BattleServer::Arena,
     .places = 5,
     .lenders = Lenders::None,
     .hasStagePopup = false,
     .scene = "Arena/ArenaStage",
     .timeLimit = PlayTimes::Arena,
     .noReplay = "Text_ArenaNotReplay",
     .givingUp = "Ask_Giveup_Arena",
     .result = ResultPanel::Arena},
    {.world = FRIEND_BATTLE,
     .party = PARTY_TYPE::FRIEND_BATTLE,
     .isAgainstPlayers = true,
     .isAlwaysOpen = true,
     .places = 5,
     .lenders = Lenders::None,
     .hasStagePopup = false,
     .showsPurse = false,
     .scene = "Arena/ArenaStage",
     .noReplay = "Text_FriendNotReplay",
     .hasPay = false,
     .countsForQuests = false}, // otherwise these free fights would complete quests
    {.world = ARENATWO,
     .party = PARTY_TYPE::ARENATWO,
     .isAgainstPlayers = true,
     .price = &EntryPrice::ArenaKey,
     .isAlwaysOpen = true,
     .server = &BattleServer::ArenaTwo,
     .lenders = Lenders::None,
     .hasStagePopup = false,
     .scene = "Arena/ArenaTwoStage",
     .result = ResultPanel::Arena},

    {.world = GUILDRAID,
     .party = PARTY_TYPE::GUILDRAID,
     .menu = ECurrentMenu::GuildRaid,
     .continuesRaid = true,
     .price = nullptr,
     .limit = raidLimit,
     .isAlwaysOpen = true,
     .server = &BattleServer::Raid,
     .entryText = "Text_GuildRaid_EnterStage",
     .lenders = Lenders::Guild,
     .hasStagePopup = false,
     .timeLimit = PlayTimes::GuildRaid,
     .noMenu = "Text_BattleMenu_GuildRaid",
     .isLostAtLimit = true,
     .countsRealTime = true,
     .hasPay = false,
     .nothingFound = "Text_Result_RaidGoesOn"},
    practice(GUILDPRACTICE),
    practice(GUILDPRACTICE_CONTINUE),
    {.world = GUILDARENA,
     .party = PARTY_TYPE::GUILD_ARENA_OFFENCE,
     .menu = ECurrentMenu::GuildWarBattle,
     .isAgainstPlayers = true,
     .price = nullptr,
     .isAlwaysOpen = true,
     .server = &BattleServer::GuildWar,
     .places = 5,
     .entryText = "Text_GuildWar_Enter",
     .lenders = Lenders::None,
     .hasStagePopup = false,
     .scene = "GuildWar/GuildWarBattleStage",
     .timeLimit = PlayTimes::GuildArena,
     .isAutomatic = true,
     .noMenu = "Text_BattleMenu_GuildArena",
     .countsRealTime = true,
     .result = ResultPanel::Arena},
    {.world = GUILDARENA_DEFENCE_DECK,
     .party = PARTY_TYPE::GUILD_ARENA_DEFENCE,
     .isAgainstPlayers = true,
     .tabs = Constants::MAX_GUILDWAR_DECK,
     .places = 5,
     .lenders = Lenders::None,
     .hasStagePopup = false,
     .showsPurse = false},
    {.world = WORLDBOSS,
     .party = PARTY_TYPE::WORLDBOSS,
     .menu = ECurrentMenu::WorldBoss,
     .hasNumbers = false,
     .price = nullptr,
     .limit = worldBossLimit,
     .isAlwaysOpen = true,
     .isRepeatable = true,
     .server = &BattleServer::WorldBoss,
     .tabs = Constants::WORLDBOSS_MAXPARTY,
     .places = worldBossPlaces,
     .lenders = Lenders::None,
     .timeLimit = PlayTimes::WorldBoss,
     .isAutomatic = true,
     .noReplay = "Text_WorldBossNotReplay",
     .givingUp = "Ask_Giveup_WorldBoss",
     .result = ResultPanel::WorldBoss,
     .prize = &worldBossPromise},
});

} // namespace game
