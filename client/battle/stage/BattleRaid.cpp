// The guild raid, in which the boss and his guards stay wounded until the guild's next attack.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/stage/BattlePlayData.h"
#include "client/data/GameDataTable.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/model/GuildChat.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"

namespace game {

// True while the boss or one of his guards has health left. An empty entry counts as fallen.
bool Battle::Reconfirm_GuildRaid() const {
    auto stands = [](auto& stats) { return stats && stats->HP > 0; };
    return stands(RaidBoss) || std::ranges::any_of(RaidElite, stands);
}

void Battle::ReturnToLobby() {
    bLevelEnded = true; // so that onDestroyed removes the units
    const EnterBattleInfo* info = BATTLE_INFO();
    if (!info) return;
    LobbyMenu::SetWorldMapForDungeon(info->world);
    UtilFunctions::GetLoadingProgress();
    PageDoorScript::LeaveForLobby(info->world, info->Act, info->Stage, info->difficult);
}

// Tells the server and the guild that the zone is cleared.
Task<bool> Battle::ReportRaidZone() {
    // The references are tested again after the wait for the server, since the battle info or the
    // player may be gone by then.
    const Ref<EnterBattleInfo> info = BATTLE_INFO();
    const Ref<UserDataManager> player = UserDataManager::Instance;
    // Without raid data there is nothing to report, and true lets Draw_GuildRaid go on.
    if (!info || !info->raidInfo || !player) co_return true;
    // The record must be built before ShowNextRaidZone replaces the stats and start values that
    // addRaid subtracts.
    const Shared<UserPlayData> record = BuildPlayData();
    record->clear_zone++;
    const Ref<Object> busy = UtilFunctions::GetLoadingProgress();
    const bool isAccepted = co_await player->guild().ClearGuildRaidZone({}, record);
    if (busy) busy->send("SetDestroy");
    if (!isAccepted) {
        ReturnToLobby();
        co_return false;
    }
    if (!info || !info->raidInfo) co_return true;
    GuildRaidInfo& raid = *info->raidInfo;
    const int zone = raid.current_zone + 1;
    // Widening the first operand makes the whole sum 64 bits wide, so five large int values can't
    // overflow it.
    const int64_t damage =
        int64_t(record->BOSS) + record->ELITE_1 + record->ELITE_2 + record->ELITE_3 + record->ELITE_4;
    if (player && player->userinfo) {
        const UserInfo& self = *player->userinfo;
        GuildChat::send(self.guildId, localized("Text_GuildChat_LeaveGuildRaid", self.username, zone, damage));
        GuildChat::send(self.guildId, localized("Text_GuildChat_ClearRaidZone", self.username, zone));
    }
    // These fields hold damage already dealt, which takeOverRaid subtracts from full health. Left
    // unchanged, they would wound the monsters of the next zone.
    raid.current_boss_hp = raid.current_elite_1 = raid.current_elite_2 = raid.current_elite_3 = raid.current_elite_4 =
        0;
    raid.current_zone = zone;
    co_return true;
}

// Shows WIN after the last zone. Otherwise the report comes first, since it advances current_zone,
// from which ShowNextRaidZone finds the next monsters. If the server refuses the report,
// ReportRaidZone has already left for the lobby and no result is shown.
Task<> Battle::Draw_GuildRaid() {
    if (!HasNextStage()) ShowResult(WIN);
    else if (BATTLE_INFO() && co_await ReportRaidZone()) {
        ShowNextRaidZone();
        ShowResult(LOSE);
    }
    co_await seconds(1);
}

// The first HpPercent ability decides and later ones are ignored: 10000 health with a factor of
// 1.5 gives 15000.
static int healthOf(const SMonsterInfo& monster) {
    const int health = monster.statInfo->HPMaximum;
    if (monster.addAbilities)
        for (auto& [ability, factor] : *monster.addAbilities)
            if (ability == SMonsterInfo::AdditionalAbility::HpPercent)
                return roundToInt(static_cast<float>(health) * factor);
    return health;
}

// Replaces RaidBoss and RaidElite by the unhurt monsters of the next zone, so that the damage in this zone isn't
// reported a second time.
void Battle::ShowNextRaidZone() {
    const EnterBattleInfo* info = BATTLE_INFO();
    if (!info || !info->raidInfo) return;
    const GameDataTable& tables = GameDataTable::Instance();
    waveInfos = tables.GetWaveData(info->TableWorld(), info->Act, info->Stage, info->raidInfo->current_zone + 1,
                                   info->difficult);
    if (waveInfos.empty()) return;
    SWaveInfo& first = *waveInfos.front();
    first.mobs = tables.GetMonsterInfos(first.waveNo);
    tables.LoadPrefabs(first.mobs);
    auto show = [](Shared<CharacterStatInfo>& shown, int& start, int health) {
        // BuildWave lets these stats share the living unit's object. Writing to a copy keeps the
        // unit's own health unchanged.
        if (shown) shown = make<CharacterStatInfo>(*shown);
        if (shown) shown->HP = health;
        // Equal start and current health make addRaid report 0 damage.
        start = health;
    };
    size_t elites = 0;
    for (auto& monster : first.mobs) {
        if (!monster || !monster->statInfo) continue;
        if (monster->monsterType == MonsterType::Elite && elites < std::size(RaidElite)) {
            show(RaidElite[elites], start_raid_hp[elites], healthOf(*monster));
            elites++;
        } else if (monster->monsterType == MonsterType::Boss) {
            show(RaidBoss, start_raid_boss_hp, GetModifyBossInfo(monster, RaidRageCount)->statInfo->HPMaximum);
        }
    }
    // Clears the guards that the next zone doesn't have. With two elites, entries 2 and 3 become
    // null, so Reconfirm_GuildRaid and addRaid pass over them.
    for (; elites < std::size(RaidElite); elites++) RaidElite[elites] = nullptr;
}

} // namespace game
