#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class RowList;
}

namespace game {

class HeroCell;
class HeroInventoryDoc;
class HeroSlot;

// Draws the heroes of a HeroInventoryDoc as cards. Only visible heroes have a card. The cards are reused while the
// player scrolls.
class HeroInventoryView : public Component {
public:
    // Set by templates.
    Ref<HeroInventoryDoc> doc;
    Ref<RowList> rows; // each row has a HeroCell
    bool InventoryMode = false; // also shows the free slots of the player's hero inventory
    bool SelectSellMode = false; // true: fills the free part of the list with empty cells
    bool sellsPlaces = false; // with InventoryMode: also shows slots that the player can buy

    int GetHeroCount() const; // number of heroes; with InventoryMode, at least the number of the player's slots
    HeroSlot* GetHeroSlot(int idx) const; // null while the card isn't visible
    void RefreshInfo(int idx);
    void RefreshEmptyLockSlot(); // call it after the player has bought slots
    bool SetCells(int width, int height, int columns); // returns whether anything has changed
    void ScrollToStart();

    void onCreated() override;
    void onFrame() override;

private:
    int CountSlotsForSale() const;
    int FirstSlotForSale() const; // index of the first cell with a slot to buy; -1: none
    int CellCount() const;
    void Fill(int idx, HeroCell& cell);

    int slotsForSale = 0;
};

} // namespace game
