#pragma once

#include "client/heroes/HeroInventoryDoc.h"

namespace game {

// A hero list that remembers which heroes may not be chosen, and marks them again after each load.
class InventoryHeroSplitContanier_Fix : public HeroInventoryDoc {
public:
    void SetDisableHeroes(std::set<int64_t> uids);
    // `vnums` are hero numbers. Disables these heroes, and all others of the same characters.
    void SetDisableHeroesByCharacter(const std::set<int>& vnums);
    void SetBannedHeroesByCharacter(const std::set<int>& vnums);
    void ClearDisableHeroes();
    void SetBannedHeroesByProp(PROPERTY_TYPE SelectType); // bans heroes of all other elements until the list is hidden

    std::vector<HeroSlot*> GetHeroSlots() const; // the visible cards
    void RefreshEmptyLockSlot(); // call it after the player has bought slots

    void onFrame() override;
    void onDisabled() override;

protected:
    void MarkLoaded() override;

private:
    std::set<int64_t> disableHeroUIDs;
    std::set<int> disableHeroVNums, bannedHeroVNums; // 111 stands for the heroes 11100 to 11199
    std::optional<PROPERTY_TYPE> EnterType; // if set, heroes of all other elements are banned
};

} // namespace game
