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

// Draws the heroes of a document as cards, of which there are only as many as are in sight.
class HeroInventoryView : public Component {
public:
    // Set by templates.
    Ref<HeroInventoryDoc> doc;
    Ref<RowList> rows; // its row has a HeroCell
    bool InventoryMode = false; // shows all places for heroes that the player has
    bool SelectSellMode = false; // heroes to sell: the free room is filled with empty places
    bool sellsPlaces = false; // shows those of the next purchase in a line of their own, below the player's last place

    int GetHeroCount() const; // places for heroes
    HeroSlot* GetHeroSlot(int idx) const; // null while it is out of sight
    void RefreshInfo(int idx);
    void RefreshEmptyLockSlot(); // after places were bought
    bool SetCells(int width, int height, int columns); // returns whether anything has changed
    void ScrollToStart();

    void onCreated() override;
    void onFrame() override;

private:
    int PlacesForSale() const;
    int FirstLock() const; // -1: no place is for sale
    int CellCount() const;
    void Fill(int idx, HeroCell& cell);

    int locks = 0; // for sale now
};

} // namespace game
