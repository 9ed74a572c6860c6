#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Story.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/DungeonRules.h"
#include "client/model/HeroNames.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyGuests.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/Party.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

// ---- Who may join ----

bool PartyScript::CheckSameFamily(int vnum, int other) { return familyOf(vnum) == familyOf(other); }

bool PartyScript::CheckDuplicateHero(const HeroSlot& card) const {
    const TempPartyInfo* party = temp_parties.find(LastActivePartyIndex());
    return party && card.currentInfo && std::ranges::any_of(party->heroesInfo, [&](auto& hero) {
               return hero && CheckSameFamily(hero->vnum, card.currentInfo->vnum);
           });
}
bool PartyScript::CheckBannedHero(const CharacterInformation& hero) const {
    return Rules().WhyNot(memberOf(hero)) == JoinRefusal::Banned;
}
bool PartyScript::CheckUsedHero(const CharacterInformation& hero) const {
    return Rules().WhyNot(memberOf(hero)) == JoinRefusal::Used;
}
bool PartyScript::CheckCulvertBannedHero(const CharacterInformation& hero) const {
    return Rules().WhyNot(memberOf(hero)) == JoinRefusal::WrongElement;
}

static PartyMember memberAt(const TempPartyInfo& party, int slot) {
    return memberOf(*party.heroesInfo[slot], party.IsFriend(slot)        ? PartyMember::Friend
                                             : party.IsGuildMember(slot) ? PartyMember::GuildMember
                                                                         : PartyMember::Player);
}
static std::vector<PartyMember> membersOf(const TempPartyInfo& party) {
    std::vector<PartyMember> members;
    for (int i = 0; i < TempPartyInfo::slots; i++)
        if (party.heroesInfo[i]) members.push_back(memberAt(party, i));
    return members;
}

static PartyMember memberOf(const HeroSlot& card, bool isPractice) {
    PartyMember hero = memberOf(*card.currentInfo, card.IS_FRIEND()  ? PartyMember::Friend
                                                   : card.IS_GUILD() ? PartyMember::GuildMember
                                                                     : PartyMember::Player);
    hero.id = card.UID;
    if (const auto* guest = dynamic_cast<const CharacterInformationScenario*>(card.currentInfo.get()))
        hero.isReady = guest->CAN_USE();
    else if (!isPractice && card.IS_FRIEND()) hero.isReady = card.FRIEND_INFO->CAN_USE();
    else if (!isPractice && card.IS_GUILD()) hero.isReady = card.GUILDMEMBER_INFO->CAN_USE();
    return hero;
}

// Returns the key of a text that explains the refusal. Null: the hero may join, or his slot shows the reason.
static const char* textOf(JoinRefusal why, PARTY_TYPE party) {
    switch (why) {
        using enum JoinRefusal;
        case Full: return "Text_CannotAddToParty_Full";
        case SecondFriend: return "Text_UseFriendOnlyOneChoice";
        case SecondGuildMember: return "Text_UseGuildOnlyOneChoice";
        case SameFamily: return "Text_CannotAddToParty_Duplicated_Vnum";
        case Banned: return "Text_CannotAddToParty_BannedVnum";
        case Used:
            if (party == PARTY_TYPE::GUILD_ARENA_DEFENCE) return "Text_CannotAddToParty_UsedAnotherDefenceParty";
            if (party == PARTY_TYPE::GUILD_ARENA_OFFENCE) return "Text_CannotAddToParty_UsedAnotherOffenceParty";
            if (UtilFunctions::IstWorldBossParty(party)) return "Text_CannotAddToParty_UsedAnotherWorldBossParty";
            return nullptr;
        default: return nullptr;
    }
}

PartyRules PartyScript::Rules() const {
    PartyRules rules = PartyRules::Of(currentInfo);
    rules.banned = banned_vnums;
    rules.used = used_vnums;
    if (ignore_uids) rules.elsewhere = *ignore_uids;
    return rules;
}

// Whether the hero in this slot may stay in the party: a saved party can contain heroes who may not fight in this
// battle. Heroes who fight in another party stay, but are shown as disabled.
bool PartyScript::MayStay(const TempPartyInfo& party, int slot) const {
    PartyRules rules = Rules();
    rules.used.clear();
    return !party.heroesInfo[slot] || rules.WhyNot(memberAt(party, slot)) == JoinRefusal::None;
}

// Whether the hero may join the party. If not, a box tells the player why, unless the hero's slot shows the reason.
bool PartyScript::MayJoin(const TempPartyInfo& party, const HeroSlot& card) const {
    const bool isPractice = kindOf(world).stagesOf.has_value();
    const JoinRefusal why = Rules().WhyNot(membersOf(party), memberOf(card, isPractice));
    const bool isGuildPlaceFree = IsRaid() && !party.IsGuildMember(guildMemberSlot);
    if (why == JoinRefusal::Full && isGuildPlaceFree) MessageBox::Tell("Text_CannotAddToParty_GuildPlace");
    else if (const char* text = textOf(why, CurrentPartyType())) MessageBox::Tell(text);
    return why == JoinRefusal::None;
}

int PartyScript::Join(TempPartyInfo& party, const HeroSlot& card) const {
    const int open = currentInfo.slots;
    if (card.IS_FRIEND()) return party.AddFriend(card.FRIEND_INFO, open);
    if (card.IS_GUILD()) return party.AddMercenery(card.GUILDMEMBER_INFO, IsRaid() ? guildMemberSlot : -1, open);
    return party.Add(card.GetCharacterInformation(), open);
}

// ---- The strongest heroes ----

// Returns the heroes lent by the stage who can fight now and are not in the party yet.
std::vector<Shared<CharacterInformationScenario>> PartyScript::WaitingGuests(const TempPartyInfo& party) const {
    auto guests = scenarioHeroes;
    std::erase_if(guests, [&](auto& guest) { return !guest->CAN_USE() || party.FindIndexScenario(guest->id) >= 0; });
    return bIgnoreFriendScenario ? std::vector<Shared<CharacterInformationScenario>>() : guests;
}

// Replaces the party by the strongest heroes: the player's own and those who are lent to him. Heroes who remain keep
// their slots.
void PartyScript::TakeStrongest(TempPartyInfo& party) const {
    std::vector<LentHero> lent;
    for (int slot = 0; slot < MAX_SLOT; slot++)
        if (party.heroesInfo[slot] && !party.IsMyHero(slot))
            lent.push_back({party.heroesInfo[slot], memberAt(party, slot).owner});
    for (auto& guest : WaitingGuests(party)) lent.push_back({guest});
    const PartyHeroes strongest = strongestHeroes(*user().charInfo, Rules(), lent);
    for (int slot = 0; slot < MAX_SLOT; slot++)
        if (std::ranges::count(strongest, party.heroesInfo[slot]) == 0) {
            party.RemoveAt(slot);
            if (slot == party.leader) party.leader = -1; // the next hero in this slot may have no leader skill
        }
    for (auto& hero : strongest)
        if (std::ranges::count(party.heroesInfo, hero) == 0) party.Add(hero, currentInfo.slots);
    party.RefreshLeader(currentInfo.slots);
}

void PartyScript::OnStrongest(Button* button) {
    TempPartyInfo* party = ShownParty();
    if (!party || !m_bInitialized) return;
    UpdateDisableHeroes();
    const auto before = party->GetPartyIds();
    TakeStrongest(*party);
    if (party->GetPartyIds() == before)
        UtilFunctions::CreateTooltipBox(button->transform().position(), localized("Text_Party_IsStrongest"));
    UISoundManager::PlaySound(UI_SlotOn);
    start(ChangeActivePartySlot(LastActivePartyIndex()));
}

// Fills the party with the strongest heroes if the player has saved no party for this kind of battle. Defence parties
// stay as they are, and in the tutorial the player chooses the heroes himself.
void PartyScript::ProposeParties() {
    const PARTY_TYPE type = CurrentPartyType();
    const bool isDefence = type == PARTY_TYPE::ARENA_DEFENCE || type == PARTY_TYPE::GUILD_ARENA_DEFENCE;
    const auto isFilled = [&](int tab) {
        const TempPartyInfo& party = temp_parties[tab];
        for (int slot = 0; slot < MAX_SLOT; slot++)
            if (party.heroesInfo[slot] && MayStay(party, slot)) return true;
        return false;
    };
    if (bNoCost && bIgnoreFriendScenario && ignore_uids)
        // The player continues a lost battle, with the strongest heroes who have not fought in it.
        return TakeStrongest(temp_parties[LastActivePartyIndex()]);
    if (isDefence || !user().charInfo || Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC)) return;
    for (int tab = 0; tab < Constants::USER_MAX_PARTYSLOT; tab++)
        if (isFilled(tab)) return;
    if (!IsWorldBoss()) return TakeStrongest(temp_parties[LastActivePartyIndex()]);
    for (int tab = 0; tab < Constants::WORLDBOSS_MAXPARTY; tab++) { // a hero can fight in only one of the three parties
        SetUsedHeroesByCharacter(GetWorldBossUsedHero(tab));
        TakeStrongest(temp_parties[tab]);
    }
}

// Removes heroes who may not fight in this battle, and fills the free slots with the player's heroes.
void PartyScript::FillFreeSlots(TempPartyInfo& party) const {
    using enum PARTY_TYPE;
    const PARTY_TYPE type = CurrentPartyType();
    const bool isShared = type == GUILD_ARENA_OFFENCE || IsWorldBoss() || IsRaid();
    const bool isDefence = type == ARENA_DEFENCE || type == GUILD_ARENA_DEFENCE;
    if (isShared || isDefence || bNoCost || Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC)) return;
    std::vector<LentHero> members;
    for (int slot = 0; slot < MAX_SLOT; slot++) {
        if (!MayStay(party, slot)) { // for example a hero of the wrong element
            party.RemoveAt(slot);
            if (slot == party.leader) party.leader = -1;
        }
        if (party.heroesInfo[slot]) members.push_back({party.heroesInfo[slot], memberAt(party, slot).owner});
    }
    if (members.empty()) return;
    for (auto& hero : whoFills(members, *user().charInfo, Rules())) party.Add(hero, currentInfo.slots);
}

// ---- Guests: heroes whom the stage lends for free ----

// Whether the guest could fight instead of the player's hero in this slot.
bool PartyScript::MayReplace(const TempPartyInfo& party, int slot, const CharacterInformation& guest) const {
    if (!party.IsMyHero(slot)) return false;
    TempPartyInfo others = party;
    others.RemoveAt(slot);
    return Rules().WhyNot(membersOf(others), memberOf(guest)) == JoinRefusal::None;
}
std::vector<int> PartyScript::ReplaceableSlots(const CharacterInformation& guest, const TempPartyInfo& party) const {
    std::vector<int> slots;
    for (int slot = 0; slot < MAX_SLOT; slot++)
        if (MayReplace(party, slot, guest)) slots.push_back(slot);
    return slots;
}

// Returns the first guest outside the party who would make the party stronger, or null.
Shared<CharacterInformationScenario> PartyScript::HelpfulGuest(const TempPartyInfo& party) const {
    for (auto& guest : WaitingGuests(party)) {
        if (Rules().WhyNot(membersOf(party), memberOf(*guest)) == JoinRefusal::None) return guest;
        const PartyHeroes heroes(party.heroesInfo.begin(), party.heroesInfo.end());
        if (heroToReplace(heroes, ReplaceableSlots(*guest, party), guest, Rules()) >= 0) return guest;
    }
    return nullptr;
}

// Adds the guest. If the party is full, the player chooses who leaves it, since only he knows whom this battle needs. A
// hero of the guest's own family is replaced without a question, because two of a family cannot fight together.
void PartyScript::AddGuest(TempPartyInfo& party, const Shared<CharacterInformationScenario>& guest) {
    constexpr int below = 2; // makes CreateTooltipBox open the hint below the slots
    for (int slot = 0; slot < MAX_SLOT; slot++)
        if (party.IsMyHero(slot) && CheckSameFamily(party.heroesInfo[slot]->vnum, guest->vnum)) {
            heroInv->SetSelectHeroStatus(party.GetUID(slot), false);
            party.RemoveAt(slot);
        }
    arriving = guest;
    AddArriving(party);
    if (!arriving) return;
    if (const Ref<HeroSlot>& middle = GetPartySlots()[2])
        UtilFunctions::CreateTooltipBox(middle->transform().position(),
                                        localized("Text_Party_WhoRests", shortNameOf(*guest)), false, false, below);
}

void PartyScript::AddArriving(TempPartyInfo& party) {
    if (!arriving || Rules().WhyNot(membersOf(party), memberOf(*arriving)) != JoinRefusal::None) return;
    party.Add(arriving, currentInfo.slots);
    heroInv->SetSelectHeroStatus(arriving->id, true, false, true);
    arriving = nullptr;
    UISoundManager::PlaySound(UI_SlotOn);
}

// Returns the hero whom guestButton offers: a guest who would make the party stronger, or else the player's strongest
// hero who can join. Null if nobody can join.
Shared<CharacterInformation> PartyScript::SuggestedHero(const TempPartyInfo& party) const {
    if (const auto guest = HelpfulGuest(party)) return guest;
    const auto members = membersOf(party);
    const PartyRules rules = Rules();
    Shared<CharacterInformation> strongest;
    double most = 0;
    for (auto& hero : ownHeroes()) {
        if (!hero->proto()->SkillEnable || rules.WhyNot(members, memberOf(*hero)) != JoinRefusal::None) continue;
        if (const double strength = strengthOf(*hero); !strongest || strength > most) {
            strongest = hero;
            most = strength;
        }
    }
    return strongest;
}

void addGuests(TempPartyInfo& party, const std::vector<Shared<CharacterInformationScenario>>& guests,
               const PartyRules& rules, int openSlots) {
    for (auto& guest : guests)
        if (rules.WhyNot(membersOf(party), memberOf(*guest)) == JoinRefusal::None) party.Add(guest, openSlots);
}

void PartyScript::ShowGuest(const TempPartyInfo& party) {
    const auto hero = Tutorial::IsPlayingTutorial() ? nullptr : SuggestedHero(party);
    setShown(guestButton, hero || arriving);
    if (arriving) setText(guestName, localized("Text_Party_WhoRests_Short"));
    else if (hero) setText(guestName, localized("Text_Party_Guest", shortNameOf(*hero)));
}

void PartyScript::OnGuest() {
    TempPartyInfo* party = ShownParty();
    if (!party) return;
    if (std::exchange(arriving, nullptr)) return RefreshPartySlots();
    const auto hero = SuggestedHero(*party);
    if (!hero) return;
    if (const auto guest = std::dynamic_pointer_cast<CharacterInformationScenario>(hero)) {
        AddGuest(*party, guest);
    } else {
        party->Add(hero, currentInfo.slots);
        if (IsWorldBoss()) SetUsedHeroesByCharacter(hero->vnum);
        heroInv->SetSelectHeroStatus(hero->id, true);
        UISoundManager::PlaySound(UI_SlotOn);
    }
    party->RefreshLeader(currentInfo.slots);
    RefreshPartySlots();
}

static int slotOf(const TempPartyInfo& party, int64_t hero) {
    for (int slot = 0; slot < TempPartyInfo::slots; slot++)
        if (hero != 0 && party.IsMyHero(slot) && party.heroesInfo[slot]->id == hero) return slot;
    return -1;
}

// Returns the party as it can be saved: the player's own heroes replace the guests whom the stage lends.
TempPartyInfo PartyScript::WithoutGuests(TempPartyInfo party) const {
    auto& player = user();
    const Shared<Party> saved = player.GetParty(CurrentPartyType(), LastActivePartyIndex());
    const int64_t savedLeader = saved->leader >= 0 ? saved->Get(saved->leader) : 0;
    const bool wasReplaced = slotOf(party, savedLeader) < 0;
    std::vector<int> guestSlots;
    for (int slot = 0; slot < MAX_SLOT; slot++)
        if (party.IsScenario(slot)) guestSlots.push_back(slot);
    for (int slot : guestSlots) {
        party.RemoveAt(slot);
        if (slot == party.leader) party.leader = -1;
    }
    const PartyHeroes strongest = guestSlots.empty() ? PartyHeroes() : strongestHeroes(*player.charInfo, Rules());
    for (int slot : guestSlots) {
        PartyHeroes successors = strongest;
        successors.insert(successors.begin(), player.charInfo->valueOr(saved->Get(slot), nullptr));
        const auto next = std::ranges::find_if(successors, [&](auto& hero) {
            return hero && Rules().WhyNot(membersOf(party), memberOf(*hero)) == JoinRefusal::None;
        });
        if (next != successors.end()) party.heroesInfo[slot] = *next;
    }
    if (const int slot = slotOf(party, savedLeader); wasReplaced && slot >= 0) party.leader = slot;
    party.RefreshLeader(currentInfo.slots);
    return party;
}

// ---- Touches ----

void PartyScript::OnHeroInventorySlotClick(HeroSlot* card) {
    TempPartyInfo* party = ShownParty();
    if (!party) return log::warning("Not found key {0}", LastActivePartyIndex());
    if (card->isEmpty()) return;
    const int slot = card->IS_SCENARIO() ? party->FindIndexScenario(card->UID)
                     : card->IS_FRIEND() ? party->FindIndexFriend(card->FRIEND_GUID())
                     : card->IS_GUILD()  ? party->FindIndexMercenary(card->GUILDMEMBER_GUID())
                                         : party->FindIndex(card->UID);
    if (slot >= 0) {
        if (IsWorldBoss()) SetUsedHeroesByCharacterRemove(card->currentInfo->vnum);
        party->RemoveAt(slot);
        UISoundManager::PlaySound(UI_SlotOff);
        AddArriving(*party);
    } else {
        const auto guest = std::dynamic_pointer_cast<CharacterInformationScenario>(card->currentInfo);
        const bool isFull = party->COUNT() >= currentInfo.slots;
        if (guest && guest->CAN_USE() && isFull && !ReplaceableSlots(*guest, *party).empty()) {
            AddGuest(*party, guest);
            return RefreshPartySlots();
        }
        arriving = nullptr;
        if (!MayJoin(*party, *card)) return RefreshPartySlots();
        if (Join(*party, *card) < 0) return;
        if (IsWorldBoss()) SetUsedHeroesByCharacter(card->currentInfo->vnum);
        Tutorial::SendTutorialMessage("EVENT_PARTY_ADD");
        UISoundManager::PlaySound(UI_SlotOn);
        if (party->leader >= 0 && !party->HasLeaderSkill(party->leader)) party->leader = -1;
    }
    heroInv->SetSelectHeroStatus(card->UID, slot < 0, false, card->IS_SCENARIO());
    party->RefreshLeader(currentInfo.slots);
    RefreshPartySlots();
}

void PartyScript::OnPartySlotClick(HeroSlot* card) {
    TempPartyInfo* party = ShownParty();
    const auto& cards = GetPartySlots();
    const int slot = static_cast<int>(std::ranges::find(cards, card, &Ref<HeroSlot>::get) - cards.begin());
    if (!party || slot >= MAX_SLOT) return;
    const bool isThere = party->heroesInfo[slot] != nullptr;
    if (leaderButton && leaderButton->isOn()) {
        leaderButton->set(false);
        if (IsRaid() && slot == guildMemberSlot) return;
        if (isThere) {
            party->leader = slot;
            Tutorial::SendTutorialMessage("EVENT_PARTY_LEADER_CHANGE");
        }
    } else if (isThere) {
        const HERO_MODE list = ListContaining(*party, slot);
        if (currentMode == list) {
            if (IsWorldBoss()) SetUsedHeroesByCharacterRemove(party->heroesInfo[slot]->vnum);
            heroInv->SetSelectHeroStatus(party->GetUID(slot), false, false, party->IsScenario(slot));
            UISoundManager::PlaySound(UI_SlotOff);
            if (list == HERO_MODE::HEROES) Tutorial::SendTutorialMessage("EVENT_PARTY_REMOVE");
        }
        party->RemoveAt(slot);
        AddArriving(*party);
    } else if (IsRaid() && slot == guildMemberSlot) {
        with(mercenaryToggle, [](Toggle& tab) { tab.set(true); }); // opens the list of guild members for this slot
    } else {
        UtilFunctions::CreateTooltipBox(card->transform().position(),
                                        localized(CanAnyoneJoin(*party) ? "Text_Party_ChooseBelow"
                                                                        : "Text_Party_NobodyLeft"));
    }
    party->RefreshLeader(currentInfo.slots);
    RefreshPartySlots();
}

void PartyScript::OnLeaderBtn(Toggle* toggle) {
    if (toggle->isOn()) Tutorial::SendTutorialMessage("EVENT_PARTY_LEADER_BTN_ON");
}

bool PartyScript::CanAnyoneJoin(const TempPartyInfo& party) const { return SuggestedHero(party) != nullptr; }

static const bool tellsSettled = PartyScreen::IsSettled.always([](const WorldDungeonRewardData& stage) {
    const BattleKind& kind = kindOf(stage.world);
    const PARTY_TYPE type = partyTypeOf(stage.world, stage.act);
    if (kind.isAgainstPlayers || kind.isRaid() || UtilFunctions::IstWorldBossParty(type)) return false;
    // The screen can't be skipped if the stage lends heroes: the player may want to take one along.
    if (GameDataTable::Instance().GetScenarioHeroData(stage.world, stage.act, stage.stage, stage.difficulty))
        return false;
    const PartyRules rules = PartyRules::Of(stage);
    const auto saved = user().GetParty(type, PartyScript::SavedPartyIndex(type, stage.act));
    std::vector<PartyMember> members;
    for (int slot = 0; slot < PartyScript::MAX_SLOT; slot++) {
        if (saved->Get(slot) == 0) continue;
        const auto hero = ownHero(saved->Get(slot));
        if (!hero || !TempPartyInfo::isOpen(slot, stage.slots)) return false;
        if (rules.WhyNot(members, memberOf(*hero)) != JoinRefusal::None) return false;
        members.push_back(memberOf(*hero));
    }
    const auto& friends = user().friendInfos;
    const bool mayHaveFriends = friends ? !friends->empty() : !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    const bool canBorrow = kind.lenders == Lenders::Friends && mayHaveFriends;
    if (members.empty() || (canBorrow && static_cast<int>(members.size()) < stage.slots)) return false;
    return !Tutorial::awaits("EVENT_PARTY") && std::ranges::none_of(ownHeroes(), [&](auto& hero) {
        return hero->proto()->SkillEnable && rules.WhyNot(members, memberOf(*hero)) == JoinRefusal::None;
    });
});

// Marks the slot that the next hero takes. If the party is too full for the guest `arriving`, marks the heroes whom he
// could replace.
void PartyScript::UpdateNextSlot() {
    const auto& cards = GetPartySlots();
    const TempPartyInfo* party = ShownParty();
    for (int slot = 0; slot < static_cast<int>(cards.size()); slot++)
        if (cards[slot]) cards[slot]->ShowSelectMarker(party && arriving && MayReplace(*party, slot, *arriving));
    if (!party || arriving || !CanAnyoneJoin(*party)) return;
    for (auto& card : cards)
        if (card && card->object().isShown() && card->isEmpty()) return card->ShowSelectMarker(true);
}

// ---- Heroes that fight in another party ----

void PartyScript::SetUsedHeroesByCharacter(const std::vector<int>& vnums) { used_vnums = charactersOf(vnums); }
void PartyScript::SetUsedHeroesByCharacter(int vnum) { used_vnums.insert(characterOf(vnum)); }
void PartyScript::SetUsedHeroesByCharacterRemove(int vnum) { used_vnums.erase(characterOf(vnum)); }
void PartyScript::SetBannedHeroesByCharacter(const std::vector<int>& vnums) { banned_vnums = charactersOf(vnums); }

std::vector<int> PartyScript::GetUsedVnums() const {
    std::vector<int> vnums;
    for (int character : used_vnums) vnums.push_back(character * 100);
    return vnums;
}

static void addVnums(std::vector<int>& vnums, const TempPartyInfo& party) {
    for (auto& hero : party.heroesInfo)
        if (hero) vnums.push_back(hero->vnum);
}

std::vector<int> PartyScript::GetWorldBossUsedHero(int index) const {
    std::vector<int> vnums;
    for (int i = 0; i < Constants::WORLDBOSS_MAXPARTY; i++)
        if (const TempPartyInfo* party = temp_parties.find(i); party && i != index % Constants::WORLDBOSS_MAXPARTY)
            addVnums(vnums, *party);
    return vnums;
}

void PartyScript::UpdateDisableHeroes() {
    const int index = LastActivePartyIndex();
    if (CurrentPartyType() == PARTY_TYPE::GUILD_ARENA_DEFENCE) {
        std::vector<int> vnums;
        addVnums(vnums, temp_parties[index == 0 ? 1 : 0]);
        SetUsedHeroesByCharacter(vnums);
    } else if (IsWorldBoss()) {
        if (index > Constants::WORLDBOSS_MAXPARTY) return log::warning("WorldBossParty Indx 3 over");
        SetUsedHeroesByCharacter(GetWorldBossUsedHero(index));
    } else {
        return;
    }
    bUpdatedDisableHeroes = true;
}

void PartyScript::CurrentPartyHeroDisableFree(int index) {
    for (auto& hero : temp_parties[index].heroesInfo)
        if (hero) SetUsedHeroesByCharacterRemove(hero->vnum);
}

} // namespace game
