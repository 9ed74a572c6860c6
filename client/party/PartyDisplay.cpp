#include <algorithm>

#include "client/battle_ui/result/Improvements.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/LeaderSkill.h"
#include "client/model/BattleKind.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyGuests.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

constexpr int trainingDummy = Constants::GUILD_WAR_EMPTY_BOT_VNUM; // shown in a defence party without heroes

// ---- Layouts ----

bool PartyScript::IsDeckAmount(int n) const { return n == 4 || n == kindOf(currentInfo.world).places; }

const std::vector<Ref<HeroSlot>>& PartyScript::GetPartySlots() const {
    return IsDeckAmount(5)                 ? partyMembersForGuildArena
           : IsDeckAmount(worldBossPlaces) ? partyMembersForWorldBoss
                                           : partyMembers;
}
const std::vector<Ref<Object>>& PartyScript::GetLeaderMarkers() const {
    return IsDeckAmount(5)                 ? leaderMarkerForGuildArena
           : IsDeckAmount(worldBossPlaces) ? leaderMarkerForWorldBoss
                                           : leaderMarker;
}

TempPartyInfo* PartyScript::ShownParty() { return temp_parties.find(LastActivePartyIndex()); }

// ---- Tabs ----

void PartyScript::OnSelectParty(Toggle* tab) {
    if (!tab->isOn() || !m_bInitialized) return;
    const char last = tab->object().name().back();
    start(ChangeActivePartySlot(last >= '0' && last <= '9' ? last - '0' : 0));
}

Task<> PartyScript::ChangeActivePartySlot(int index) {
    const int shown = LastActivePartyIndex();
    if (CurrentPartyType() == PARTY_TYPE::GUILD_ARENA_DEFENCE && index != shown &&
        !temp_parties[shown].IsSame(*user().GetParty(CurrentPartyType(), shown))) {
        if (!co_await MessageBox::Confirm("Text_GuildWar_NotSavedPartyWarningForSlotChanging")) {
            with(partyIndex[shown], [](Toggle& tab) { tab.set(true); });
            co_return;
        }
        InitTempParties();
    }
    arriving = nullptr;
    setLastActivePartyIndex(index);
    if (IsWorldBoss()) CurrentPartyHeroDisableFree(index);
    UpdateDisableHeroes();
    UpdateSlots(index);
    switch (currentMode) {
        case HERO_MODE::MERCENARY: co_return OnMercenarys(mercenaryToggle.get());
        case HERO_MODE::FRIENDS: co_return OnFriends(friendsToggle.get());
        case HERO_MODE::HEROES: co_return OnMyToggle(myHeroesToggle.get());
    }
}

// ---- Slots ----

void PartyScript::UpdateSlots(int index) {
    if (TempPartyInfo* party = temp_parties.find(index))
        for (int slot = 0; slot < MAX_SLOT; slot++)
            if (!TempPartyInfo::isOpen(slot, currentInfo.slots) && !(IsRaid() && party->IsGuildMember(slot)))
                party->RemoveAt(slot);
    RefreshPartySlots();
}

void PartyScript::RefreshPartySlots() {
    TempPartyInfo* party = ShownParty();
    if (!party) return;
    const auto& cards = GetPartySlots();
    for (int i = 0; i < std::min(static_cast<int>(cards.size()), MAX_SLOT); i++) {
        if (!cards[i]) continue;
        if (!MayStay(*party, i)) party->RemoveAt(i);
        ShowSlot(*cards[i], *party, i);
    }
    if (party->COUNT() == 0 && CurrentPartyType() == PARTY_TYPE::GUILD_ARENA_DEFENCE && !cards.empty())
        with(cards[0], [](HeroSlot& card) { card.Initialize(trainingDummy, 1, 1); });
    party->RefreshLeader(currentInfo.slots);
    LeaderUpdate();
    UpdateNextSlot();
    ShowStrength(*party);
    ShowGuest(*party);
}

// Shows a tenth of the party's strength, to keep the number short, and a warning if the enemies are strong.
void PartyScript::ShowStrength(const TempPartyInfo& party) {
    const PartyHeroes heroes(party.heroesInfo.begin(), party.heroesInfo.end());
    const double own = strengthOf(heroes, PartyRules::Of(currentInfo));
    const bool goesOn = bNoCost && bIgnoreFriendScenario; // the player continues a lost battle with new heroes
    const bool canLose = strengthOf(currentInfo) > 0 && !goesOn && !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    // The warning assumes that the player takes along the heroes whom the stage lends.
    const bool hasGuests = std::ranges::any_of(scenarioHeroes, [](auto& guest) { return guest->CAN_USE(); });
    const PartyHeroes fighters = hasGuests ? withGuests(heroes, currentInfo) : heroes;
    const Challenge challenge = canLose ? challengeOf(currentInfo, fighters) : Challenge::Light;
    const char* text = challenge == Challenge::Risky   ? "Text_Party_StrongerEnemies"
                       : challenge == Challenge::Tough ? "Text_Party_ToughEnemies"
                                                       : "Text_Party_Strength";
    setText(strength, own == 0 ? "" : localized(text, format("{0:N0}", own / 10)));
}

void PartyScript::ShowSlot(HeroSlot& card, const TempPartyInfo& party, int slot) {
    const Shared<CharacterInformation>& hero = party.heroesInfo[slot];
    if (party.IsFriend(slot)) {
        card.Initialize(party.friendInfo[slot]);
    } else if (party.IsGuildMember(slot)) {
        card.SetAlwaysAvailUseForGuild(kindOf(world).isRaidPractice());
        card.Initialize(Shared<FriendInformation>(party.guildMemberInfo[slot]));
    } else {
        card.Initialize(Shared<BaseInformation>(hero));
        card.SetDisable(party.IsMyHero(slot) && world != WORLD_TYPE::WORLDBOSS && CheckUsedHero(*hero));
    }
}

// ---- The leader and his skill ----

void PartyScript::LeaderUpdate() {
    const auto& crowns = GetLeaderMarkers();
    for (auto& crown : crowns) setShown(crown, false);
    const TempPartyInfo* party = ShownParty();
    if (!party) return;
    const auto& cards = GetPartySlots();
    auto cardAt = [&](int i) { return i >= 0 && i < static_cast<int>(cards.size()) ? cards[i].get() : nullptr; };
    if (party->leader >= 0 && party->leader < static_cast<int>(crowns.size())) setShown(crowns[party->leader], true);
    if (!bMercenaryLeader) StartUpdateLeaderSkillDisplay(cardAt(party->leader));
    else StartUpdateLeaderSkillDisplay(party->IsGuildMember(guildMemberSlot) ? cardAt(guildMemberSlot) : nullptr);
}

void PartyScript::StartUpdateLeaderSkillDisplay(const HeroSlot* card) {
    setShown(leaderContainer, true);
    const auto leader = card ? card->currentInfo : nullptr;
    showLeaderSkill(leader.get(), leaderSkillIcon, leaderSkillName, leaderSkillDesc);
    setEnabled(leaderSkillIcon, leader != nullptr);
    if (!leader) setText(leaderSkillDesc, localized("Text_Party_SelectParty_Plz"));
}

void PartyScript::UpdateMercenaryLeaderButton() {
    setShown(mercenaryLeaderButton, IsRaid());
    setShown(mercenaryPartyInfoLabel, IsRaid());
}

void PartyScript::OnMyLeaderToggle(Toggle* toggle) {
    if (!toggle->isOn()) return;
    bMercenaryLeader = false;
    LeaderUpdate();
}
void PartyScript::OnMercenaryToggle(Toggle* toggle) {
    if (!toggle->isOn()) return;
    bMercenaryLeader = true;
    LeaderUpdate();
}
void PartyScript::OnMercenaryLeaderView() {
    bMercenaryLeader = !bMercenaryLeader;
    UpdateMercenaryLeaderButton();
    LeaderUpdate();
}

} // namespace game
