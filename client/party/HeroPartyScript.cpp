#include "client/party/HeroPartyScript.h"

#include <algorithm>
#include <array>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/ShownSkill.h"
#include "client/heroes/SkillSlot.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/DungeonRules.h"
#include "client/model/HeroUse.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/PartyRequests.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/Party.h"
#include "client/ui/MessageBox.h"
#include "client/ui/PopupFilterScript.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using enum PARTY_TYPE;
using enum UISoundManager::UISOUNDKEY;

std::vector<PARTY_TYPE> HeroPartyScript::Offered() {
    std::vector<PARTY_TYPE> types;
    for (PARTY_TYPE type : enumValues<PARTY_TYPE>()) {
        const bool hasOwnScreen = type == ARENATWO || type == GUILD_ARENA_DEFENCE || type == GUILD_ARENA_OFFENCE ||
                                  UtilFunctions::IstWorldBossParty(type);
        if (type != NONE && type != LAST_ACTIVE_PARTY && !hasOwnScreen) types.push_back(type);
    }
    return types;
}

static std::string nameOf(PARTY_TYPE type) { return "Text_Inv_PartyFilter_" + enumText(type); }

// ---- The shown party ----

int HeroPartyScript::GetHeroes(PARTY_TYPE type) {
    int heroes = placesIn(type);
    for (auto& stage : GameDataTable::Instance().GetAllDungeonInfo())
        if (partyTypeOf(stage.world, stage.act) == type) heroes = std::max(heroes, stage.slots);
    return heroes;
}
const std::vector<Ref<HeroSlot>>& HeroPartyScript::GetSlot(int count) const {
    return count == 5 ? amount_5_slots : amount_4_slots;
}
void HeroPartyScript::InitSlot(int count) {
    setShown(amount_4_slots_container, count == 4);
    setShown(amount_5_slots_container, count == 5);
}
Shared<Party> HeroPartyScript::GetCurrentParty() const { return user().GetParty(currentPartyType, currentPartyNo); }

void HeroPartyScript::Initialize(PARTY_TYPE type, int number) {
    savedParties.clear();
    start(InitializeProcess(type, number));
}

Task<> HeroPartyScript::InitializeProcess(PARTY_TYPE type, int number) {
    BusySign busy;
    co_await user().parties().GetPartyInfo();
    initParty(type, number);
}

void HeroPartyScript::initParty(PARTY_TYPE type, int number) {
    const bool isOnlyOne = type == ARENA_DEFENCE;
    currentPartyType = type;
    currentPartyNo = isOnlyOne ? 0 : number;
    bLeaderChangeMode = false;
    with(leaderChangeBtn, [](Toggle& toggle) { toggle.set(false); });
    setShown(partyToggleContainer, !isOnlyOne);
    if (!isOnlyOne && number < static_cast<int>(partyToggle.size()))
        with(partyToggle[static_cast<size_t>(number)], [](Toggle& tab) { tab.set(true); });

    const Shared<Party> party = GetCurrentParty();
    const auto& player = user();
    player.PartyEmptyHeroClear(*party);
    InitSlot(GetHeroes(type));
    const auto& cards = GetCurrentSlots();
    for (int i = 0; i < static_cast<int>(cards.size()); i++) {
        if (!cards[i]) continue;
        const auto hero = ownHero(party->Get(i));
        cards[i]->object().show(hero != nullptr);
        cards[i]->Initialize(Shared<BaseInformation>(hero));
    }
    const std::string key = format("{0}_{1}", enumText(type), currentPartyNo);
    if (!savedParties.contains(key)) savedParties.set(key, party);
    setText(filterLabel, localized(nameOf(type)));
    Refresh();
}

void HeroPartyScript::Refresh() {
    UpdateLeaderSkillInfo();
    UpdatePartyScore();
    UpdateSelectedPartyInventory();
}

void HeroPartyScript::UpdateLeaderSkillInfo() {
    const Shared<Party> party = GetCurrentParty();
    const auto& heroes = *user().charInfo;
    const auto leader = party->leader >= 0 ? heroes.valueOr(party->Get(party->leader), nullptr) : nullptr;
    const ShownSkill skill = leader ? leaderSkill(*leader) : ShownSkill();
    setShown(leaderSkillSlot, skill.DESC != nullptr);
    if (leaderSkillSlot && skill.DESC) leaderSkillSlot->Initialize(skill);
    const auto& cards = GetCurrentSlots();
    for (int i = 0; i < static_cast<int>(cards.size()); i++)
        with(cards[i], [&](HeroSlot& card) { card.SetLeader(i == party->leader); });
}

void HeroPartyScript::UpdatePartyScore() {
    static constexpr std::array elements = {PROPERTY_TYPE::Fire, PROPERTY_TYPE::Water, PROPERTY_TYPE::Forest,
                                            PROPERTY_TYPE::Light, PROPERTY_TYPE::Dark};
    std::array<int, elements.size()> attack{};
    const Shared<Party> party = GetCurrentParty();
    for (int slot = 0; slot < Constants::MAX_HEROSLOT_PER_PARTY; slot++) {
        const auto hero = ownHero(party->Get(slot));
        const auto* element = hero ? std::ranges::find(elements, hero->proto()->Prop) : elements.end();
        if (element != elements.end()) attack[static_cast<size_t>(element - elements.begin())] += hero->STAT()->ATK;
    }
    for (size_t i = 0; i < std::min(elements.size(), partyScoreLabels.size()); i++)
        setText(partyScoreLabels[i], UtilFunctions::GetMoneyUnit(attack[i]));
}

void HeroPartyScript::UpdateSelectedPartyInventory() {
    if (!heroInventory) return;
    heroInventory->ClearSelectedInfo();
    for (int slot = 0; slot < Constants::MAX_HEROSLOT_PER_PARTY; slot++)
        if (const int64_t id = GetCurrentParty()->Get(slot)) heroInventory->SetSelectHeroStatus(id, true);
}

// ---- Editing ----

void HeroPartyScript::OnHero(Shared<CharacterInformation> hero) {
    const Shared<Party> party = GetCurrentParty();
    const int slotCount = std::min(static_cast<int>(GetCurrentSlots().size()), Constants::MAX_HEROSLOT_PER_PARTY);
    int slot = 0;
    while (slot < slotCount && party->Get(slot) != hero->id) slot++;
    if (bLeaderChangeMode) {
        if (slot < slotCount) {
            party->leader = slot;
            with(leaderChangeBtn, [](Toggle& toggle) { toggle.set(false); });
        }
    } else if (slot < slotCount) {
        if (!Leave(*party, slot)) return;
    } else {
        Join(*party, hero);
    }
    Refresh();
}

// Updates the hero's marks in the list. A hero who has left this party can still be in others.
void HeroPartyScript::ShowJoined(int64_t id) {
    if (!heroInventory) return;
    heroInventory->SetJoinHeroSlot(id, IsParty(id));
    heroInventory->SetArenaJoinHeroSlot(id, IsArenaDeck(id) || IsGuildWarDefenceDeck(id));
}

bool HeroPartyScript::Leave(Party& party, int slot) {
    int members = 0;
    for (int i = 0; i < static_cast<int>(GetCurrentSlots().size()); i++) members += party.Get(i) != 0;
    if (currentPartyType == ARENA_DEFENCE && members == 1) {
        MessageBox::Tell("Text_Arena_DefenceDeck_NotEmpty");
        return false;
    }
    UISoundManager::PlaySound(UI_SlotOff);
    setShown(GetCurrentSlots()[static_cast<size_t>(slot)], false);
    const int64_t hero = party.Get(slot);
    party.Set(slot, 0);
    ShowJoined(hero);
    if (party.leader == slot) party.leader = -1;
    party.RefreshLeader();
    return true;
}

void HeroPartyScript::Join(Party& party, const Shared<CharacterInformation>& hero) {
    UISoundManager::PlaySound(UI_SlotOn);
    const auto& cards = GetCurrentSlots();
    const auto& heroes = *user().charInfo;
    int freeSlot = -1;
    for (int i = static_cast<int>(cards.size()) - 1; i >= 0; i--) {
        if (party.Get(i) == 0) freeSlot = i;
        const auto member = heroes.valueOr(party.Get(i), nullptr);
        if (!member || !PartyScript::CheckSameFamily(member->vnum, hero->vnum)) continue;
        MessageBox::Tell("Text_CannotAddToParty_Duplicated_Vnum");
        return;
    }
    if (freeSlot < 0) return;
    with(cards[static_cast<size_t>(freeSlot)], [&](HeroSlot& card) {
        card.object().show();
        card.Initialize(Shared<BaseInformation>(hero));
    });
    party.Set(freeSlot, hero->id);
    ShowJoined(hero->id);
    party.RefreshLeader();
}

// ---- Buttons ----

void HeroPartyScript::OnChangePartyNo(Toggle* tab) {
    if (!tab->isOn()) return;
    if (!std::exchange(bFristShow, false)) UISoundManager::PlaySound(UI_BtTouch);
    const int number = toInt(split(tab->object().name(), '_').front()) - 1;
    if (number != currentPartyNo) initParty(currentPartyType, number);
}

void HeroPartyScript::OnLeaderChange(Toggle* toggle) { bLeaderChangeMode = toggle->isOn(); }

Task<> HeroPartyScript::WaitForFilterSelection() {
    const std::vector<PARTY_TYPE> types = Offered();
    std::vector<std::string> names;
    for (PARTY_TYPE type : types) names.push_back(nameOf(type));
    const auto shown = std::ranges::find(types, currentPartyType) - types.begin();
    co_await SavePartyInfos();
    if (filterPopupScript)
        filterPopupScript->Initialize(names, static_cast<int>(shown), tied([this, types](int choice) {
                                          Initialize(types[static_cast<size_t>(choice)], 0);
                                      }));
}

Task<> HeroPartyScript::SavePartyInfos() {
    if (bSavingParty) co_return;
    const During saving(bSavingParty);
    BusySign busy;
    co_await user().SaveParties(savedParties);
}

REGISTER(HeroPartyScript, Component) {
    FIELDS(amount_4_slots_container, amount_5_slots_container, amount_4_slots, amount_5_slots, partyToggleContainer,
           partyToggle, partyScoreLabels, leaderChangeBtn, leaderSkillSlot, heroInventory, filterLabel,
           filterPopupScript);
    OPERATIONS(OnChangePartyNo, OnLeaderChange, OnFilter);
}

} // namespace game
