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

// Edits the player's saved parties on the heroes' screen, outside of battles. That screen calls OnHero for each hero
// that is touched in its list, and SavePartyInfos when the player is done.
class HeroPartyScript : public Component {
public:
    // Set by templates.
    Ref<Object> amount_4_slots_container, amount_5_slots_container;
    std::vector<Ref<HeroSlot>> amount_4_slots, amount_5_slots; // show the party's heroes, by slot
    Ref<Object> partyToggleContainer;
    std::vector<Ref<Toggle>> partyToggle; // tabs, named like 1_Party
    std::vector<Ref<Label>> partyScoreLabels; // total attack of the heroes of Fire, Water, Forest, Light, Dark
    Ref<Toggle> leaderChangeBtn; // on: the next hero of the party who is touched becomes its leader
    Ref<SkillSlot> leaderSkillSlot;
    Ref<HeroInventoryDoc> heroInventory; // the list of heroes, which marks those in the party
    Ref<Label> filterLabel;
    Ref<PopupFilterScript> filterPopupScript;

    void Initialize(PARTY_TYPE type, int number);
    void OnHero(Shared<CharacterInformation> hero);
    Task<> SavePartyInfos(); // saves all parties that were shown since Initialize
    void UpdateSelectedPartyInventory();

    Shared<Party> GetCurrentParty() const;
    const std::vector<Ref<HeroSlot>>& GetCurrentSlots() const { return GetSlot(GetHeroes(currentPartyType)); }
    const std::vector<Ref<HeroSlot>>& GetSlot(int count) const;
    // Returns the types of parties that can be edited on this screen.
    static std::vector<PARTY_TYPE> Offered();
    static int GetHeroes(PARTY_TYPE type); // the highest number of heroes in a party of this type

    void OnChangePartyNo(Toggle* tab);
    void OnLeaderChange(Toggle* toggle);
    void OnFilter() { start(WaitForFilterSelection()); }

    void onDisabled() override { bFristShow = true; }

    PARTY_TYPE currentPartyType = PARTY_TYPE::DUNGEON;
    int currentPartyNo = 0;
    bool bLeaderChangeMode = false;
    // The shown parties by type and number, for example "DUNGEON_0". They are shared with the player's data.
    OrderedMap<std::string, Shared<Party>> savedParties;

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

    bool bFristShow = true; // true until the first tab is selected, which plays no click sound
    bool bSavingParty = false;
};

} // namespace game
