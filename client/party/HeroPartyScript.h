#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroInventoryDoc;
class HeroSlot;
class Party;
class PopupFilterScript;
class SkillSlot;

// Edits the saved parties outside of battles. The screen around it has a list of heroes and hands over each one that is
// touched; it calls SavePartyInfos when the player is done.
class HeroPartyScript : public Component {
public:
    // Set by templates.
    Ref<Object> amount_4_slots_container, amount_5_slots_container;
    std::vector<Ref<HeroSlot>> amount_4_slots, amount_5_slots; // by place in the party
    Ref<Object> partyToggleContainer;
    std::vector<Ref<Toggle>> partyToggle; // named like 1_Party
    std::vector<Ref<Label>> partyScoreLabels; // attack of Fire, Water, Forest, Light, Dark
    Ref<Toggle> leaderChangeBtn; // on: the next touched hero of the party leads it
    Ref<SkillSlot> leaderSkillSlot;
    Ref<HeroInventoryDoc> heroInventory; // marks who is in the party
    Ref<Label> filterLabel;
    Ref<PopupFilterScript> filterPopupScript;

    void Initialize(PARTY_TYPE type, int number);
    void OnHero(Shared<CharacterInformation> hero);
    Task<> SavePartyInfos(); // all that were shown since Initialize
    void UpdateSelectedPartyInventory();

    Shared<Party> GetCurrentParty() const;
    const std::vector<Ref<HeroSlot>>& GetCurrentSlots() const { return GetSlot(GetHeroes(currentPartyType)); }
    const std::vector<Ref<HeroSlot>>& GetSlot(int count) const;
    // The parties that can be arranged here. Those of kinds that features add come last.
    static std::vector<PARTY_TYPE> Offered();
    static int GetHeroes(PARTY_TYPE type); // how many heroes a party of this kind has

    void OnChangePartyNo(Toggle* tab);
    void OnLeaderChange(Toggle* toggle);
    void OnFilter() { start(WaitForFilterSelection()); }

    void onDisabled() override { bFristShow = true; }

    PARTY_TYPE currentPartyType = PARTY_TYPE::DUNGEON;
    int currentPartyNo = 0;
    bool bLeaderChangeMode = false;
    OrderedMap<std::string, Shared<Party>> savedParties; // "DUNGEON_0"; the player's own records

private:
    Task<> InitializeProcess(PARTY_TYPE type, int number);
    Task<> WaitForFilterSelection();
    void initParty(PARTY_TYPE type, int number);
    void InitSlot(int count);
    void Refresh();
    void UpdateLeaderSkillInfo();
    void UpdatePartyScore();
    void ShowJoined(int64_t id);
    bool Leave(Party& party, int slot);
    void Join(Party& party, const Shared<CharacterInformation>& hero);

    bool bFristShow = true; // the next tab is chosen by the screen itself
    bool bSavingParty = false;
};

} // namespace game
