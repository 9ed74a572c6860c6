/*
 * Shows how much health the monsters of one raid zone have left and starts practice battles there.
 * Initialize() resets the state and starts Load(), which fills the slots and the gauge and sets
 * currentZone and percent; OnRaidPractice() reads both to decide whether the player can continue.
 * The two entry buttons lead to Enter(), which requests the raid again instead of using the values
 * on the screen, and then opens the choice of the party.
 */
#include "client/guild/raid/GuildRaidPracticeScript.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/data/GameDataTable.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/guild/raid/GuildRaidPracticeSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildRaidPracticeScript::Initialize(const Shared<GuildRaidInfo>& raidInfo, int zone) {
    // Removes the values of an earlier raid. Zones count from 1, so a currentZone of 0 matches
    // none of them, and nothing can be continued before Load() has set it.
    percent = currentZone = 0;
    selectedZone = zone;
    setShown(practicePopup, false);
    start(Load(raidInfo));
}

namespace {

struct Wounded {
    Shared<SMonsterInfo> monster;
    int damage = 0; // dealt by the guild so far
};

} // namespace

static std::vector<Wounded> leadersOf(const WorldDungeonRewardData& stage, int zone, const GuildRaidInfo& raid) {
    // The order has to match GetZoneLeaders(): the boss first, then the elites. The index below is
    // the number of leaders added so far, so a zone may have at most five.
    const int wounds[] = {raid.current_boss_hp, raid.current_elite_1, raid.current_elite_2, raid.current_elite_3,
                          raid.current_elite_4};
    std::vector<Wounded> leaders;
    for (auto& monster : GetZoneLeaders(stage, zone, raid.current_number))
        leaders.push_back({monster, wounds[leaders.size()]});
    return leaders;
}

Task<> GuildRaidPracticeScript::Load(Shared<GuildRaidInfo> raid) {
    fillGrid(elementViewScript, baseSlot, std::vector<Wounded>(), [](auto&, auto&) {}); // removes the former slots
    if (!raid) co_return;
    // The server counts zones from 0 and this screen from 1, so a current_zone of 2 is zone 3
    // here.
    currentZone = raid->current_zone + 1;
    const auto stage = GameDataTable::Instance().GetWorldDungeonInfo(raid->raid_dungeon_id);
    if (stage.act == 0) {
        co_await MessageBox::Tell("Text_GuildRaidIsNotOpen");
        co_return;
    }
    setText(titleLabel, localized("Text_GuildRaidPractice_Title", selectedZone));

    const auto leaders = leadersOf(stage, selectedZone, *raid);
    // 64 bits wide, because the health of several monsters together may not fit into an int.
    int64_t whole = 0;
    for (auto& leader : leaders) whole += leader.monster->statInfo->HPMaximum;
    fillGrid(elementViewScript, baseSlot, leaders, [&](GuildRaidPracticeSlot& slot, const Wounded& leader) {
        const int health = leader.monster->statInfo->HPMaximum;
        // If the guild fights in zone 3, zones 1 and 2 show dead monsters, zone 3 subtracts the
        // damage dealt, and zone 4 shows full health.
        if (selectedZone < currentZone) slot.Initialize(leader.monster, 0, 0);
        else slot.Initialize(leader.monster, health, selectedZone == currentZone ? leader.damage : 0);
    });
    // ZONE_HP() counts here as damage already dealt: with 2,000,000 in all and 500,000 dealt, left
    // is 0.75 and percent becomes 75. An empty zone gives 0 instead of a division by zero. The
    // value matters only in the current zone, since the others are set to 0 or 100.
    const float left = whole > 0 ? static_cast<float>(whole - raid->ZONE_HP()) / static_cast<float>(whole) : 0;
    percent = selectedZone < currentZone   ? 0
              : selectedZone > currentZone ? 100
                                           : roundToInt(100 * std::clamp(left, 0.f, 1.f));
    setFill(totalGauge, static_cast<float>(percent) / 100);
    setText(totalGaugeLabel, format("{0}%", percent));
}

// ---- Entering the battle ----

// The player can continue only in the zone where the guild fights now. A raid that nobody has begun can't be continued.
void GuildRaidPracticeScript::OnRaidPractice() {
    const bool canContinue = selectedZone == currentZone && (selectedZone != 1 || percent != 100);
    setShown(continueButton, canContinue);
    setShown(disableContinue, !canContinue);
    setText(continuePercent, format("{0}%", percent));
    setShown(practicePopup, true);
}

// The zone is copied into the coroutine, so showing another zone during the request doesn't change
// the battle that was chosen.
void GuildRaidPracticeScript::OnNewEnter() { start(Enter(WORLD_TYPE::GUILDPRACTICE, selectedZone)); }
void GuildRaidPracticeScript::OnContinueEnter() { start(Enter(WORLD_TYPE::GUILDPRACTICE_CONTINUE, selectedZone)); }

Task<> GuildRaidPracticeScript::Enter(WORLD_TYPE kind, int zone) {
    if (isEntering) co_return;
    const During entering(isEntering);
    const FailureNotice failure;
    Shared<GuildRaidInfo> raid;
    {
        const BusySign busy;
        raid = co_await user().guild().GetGuildRaidInfo(user().userinfo->guildId);
    }
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    // Id 0 stands in for a missing raid and must have no stage in the table. The test of act then
    // also catches a failed request, and raid can be used below without another null test.
    const auto stage = GameDataTable::Instance().GetWorldDungeonInfo(raid ? raid->raid_dungeon_id : 0);
    if (stage.act == 0) co_return co_await failure.Tell("Text_GuildRaidIsNotOpen");
    if (!lobby) co_return;
    OnCancel();
    lobby->OpenBattleParty({.world = kind, .act = stage.act, .stage = stage.stage, .difficulty = stage.difficulty});
    // The zone and the rage count reach the battle through these static fields, not through the
    // arguments of OpenBattleParty().
    Battle::Zone = zone;
    Battle::RaidRageCount = raid->current_number;
}

void GuildRaidPracticeScript::OnCancel() { setShown(practicePopup, false); }
void GuildRaidPracticeScript::OnClose() { object().hide(); }

REGISTER(GuildRaidPracticeScript, Component) {
    FIELDS(baseSlot, elementViewScript, titleLabel, totalGauge, totalGaugeLabel, practicePopup, disableContinue,
           continueButton, continuePercent);
    OPERATIONS(OnRaidPractice, OnNewEnter, OnContinueEnter, OnCancel, OnPopupClose, OnClose);
}

} // namespace game
