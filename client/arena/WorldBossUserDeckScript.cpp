#include "client/arena/WorldBossUserDeckScript.h"

#include "client/data/Constants.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/LeaderSkill.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void WorldBossUserDeckScript::Initialize(int64_t player, bool isPrevious, const Shared<WorldBossInfo>& boss) {
    for (auto& slot : Slots) with(slot, [](HeroSlot& card) { card.SetEmpty(); });
    UpdateLeaderSkillDisplay(nullptr);
    PrevRank = isPrevious;
    BossInfo = boss;
    loading.stop(); // a late answer would show the previous player's parties
    loading = start(InitProcess(player));
}

Task<> WorldBossUserDeckScript::InitProcess(int64_t player) {
    const BusySign busy;
    IsDataInit = false;
    partyList.clear();
    const auto [parties, heroes] = co_await user().arena().GetWorldBossPartyInfo(BossInfo->boss_id, player, PrevRank);
    characterDic = heroes;
    if (parties)
        for (auto& party : *parties)
            if (party) partyList.push_back(party);
    while (partyList.size() < Constants::WORLDBOSS_MAXPARTY) partyList.push_back(make<Party>());
    IsDataInit = true;
    RefreshSlots(1);
}

Shared<CharacterInformation> WorldBossUserDeckScript::GetSelectCharInfo(int slot, const Party& party) const {
    const bool isShown = 0 <= slot && slot < worldBossPlaces;
    return isShown && characterDic ? characterDic->valueOr(party.Get(slot), nullptr) : nullptr;
}

void WorldBossUserDeckScript::RefreshSlots(int number) {
    if (Slots.size() != worldBossPlaces) return log::error("Party Slot short");
    if (!IsDataInit || number < 1 || number > static_cast<int>(partyList.size())) return;
    const Party& party = *partyList[static_cast<size_t>(number - 1)];
    for (int i = 0; i < worldBossPlaces; i++)
        with(Slots[static_cast<size_t>(i)], [&](HeroSlot& slot) {
            const auto hero = GetSelectCharInfo(i, party);
            slot.Initialize_OtherUserHero(hero);
            setEnabled(slot.object().component<Button>(), hero != nullptr);
            slot.SetLeader(hero && i == party.leader);
        });
    UpdateLeaderSkillDisplay(GetSelectCharInfo(party.leader, party).get());
}

void WorldBossUserDeckScript::UpdateLeaderSkillDisplay(const CharacterInformation* leader) {
    showLeaderSkill(leader, leaderSkillIcon, leaderSkillName, leaderSkillDesc);
    setShown(leaderContainer, leader != nullptr);
}

void WorldBossUserDeckScript::OnToggle(Toggle* toggle) {
    if (toggle->isOn()) RefreshSlots(static_cast<int>(tryInt64(toggle->object().name()).value_or(1)));
}

void WorldBossUserDeckScript::OnClose() {
    IsDataInit = false;
    if (!Toggles.empty()) with(Toggles.front(), [](Toggle& first) { first.set(true); });
    object().hide();
}

REGISTER(WorldBossUserDeckScript, Component) {
    FIELDS(Toggles, Slots, leaderContainer, leaderSkillIcon, leaderSkillName, leaderSkillDesc);
    OPERATIONS(OnToggle, OnClose);
}

} // namespace game
