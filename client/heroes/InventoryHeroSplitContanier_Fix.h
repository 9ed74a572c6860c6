#pragma once

#include "client/heroes/HeroInventoryDoc.h"

namespace game {

// A hero list that remembers who may not be chosen: each load marks these heroes again.
class InventoryHeroSplitContanier_Fix : public HeroInventoryDoc {
public:
    void SetDisableHeroes(std::set<int64_t> uids);
    // These take hero numbers and mean all forms of these heroes.
    void SetDisableHeroesByCharacter(const std::set<int>& vnums); // in addition to those of SetDisableHeroes
    void SetBannedHeroesByCharacter(const std::set<int>& vnums);
    void ClearDisableHeroes();
    void SetBannedHeroesByProp(PROPERTY_TYPE SelectType); // bans all other elements until the list is hidden

    std::vector<HeroSlot*> GetHeroSlots() const; // the visible cards
    void RefreshEmptyLockSlot(); // call it after the player has bought slots

    void onFrame() override;
    void onDisabled() override;

protected:
    void MarkLoaded() override;

private:
    std::set<int64_t> disableHeroUIDs;
    std::set<int> disableHeroVNums, bannedHeroVNums; // hero numbers without the last two digits
    std::optional<PROPERTY_TYPE> EnterType;          // all other elements are banned
};

} // namespace game
