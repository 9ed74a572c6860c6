/*
 * Fills a scrolling row list with one cell per hero, plus cells for free slots and slots for sale.
 * onFrame settles the number of slots for sale, and from it the number of cells; the list then
 * calls back into Fill for single cells. Fill and CellCount both rely on FirstSlotForSale, so the
 * layout and the content agree on where the sale begins. The doc's heroes always take the first
 * indices, and any index behind them stands for a place without a hero.
 */
#include "client/heroes/HeroInventoryView.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/heroes/HeroCell.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "engine/core/Object.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RowList.h"

namespace game {

void HeroInventoryView::onCreated() {
    if (!rows) return;
    rows->fill = tied([this](int idx, Object& row) {
        if (HeroCell* cell = row.component<HeroCell>()) Fill(idx, *cell);
    });
}

void HeroInventoryView::onFrame() {
    if (!doc || !rows) return;
    // Has to come first: CellCount and Fill both read slotsForSale through FirstSlotForSale.
    slotsForSale = CountSlotsForSale();
    if (const int cells = CellCount(); cells != rows->count()) rows->setCount(cells);
    else rows->refresh();
}

// ---- The slots ----

int HeroInventoryView::GetHeroCount() const {
    const int heroes = doc ? doc->COUNT() : 0;
    auto* account = UserDataManager::Instance ? user().userinfo.get() : nullptr;
    // Rewards can bring the player more heroes than he has slots for.
    return InventoryMode && account ? std::max(account->HERO_SLOTS(), heroes) : heroes;
}

// The table row of the next purchase holds the total number of slots after it, so the difference
// is what the purchase adds: 35 open slots against 30 now give 5. Without such a row, 10 are
// offered. GetHeroCount includes surplus heroes, so these too can bring the player to the limit
// and end the sale.
int HeroInventoryView::CountSlotsForSale() const {
    const auto* account = UserDataManager::Instance ? user().userinfo.get() : nullptr;
    if (!InventoryMode || !sellsPlaces || !account || GetHeroCount() >= Constants::HERO_SLOTS_MAX) return 0;
    const auto next = GameDataTable::Instance().GetSlotDatas(SLOT_TYPE::HERO, account->heroSlotBuyCount + 1);
    return next ? std::max(next->OpenSlots - account->HERO_SLOTS(), 0) : 10;
}

// Rounds the slot count up to a full line, so that slots for sale start on a line of their own: 23
// slots in 5 columns give (23 + 4) / 5 * 5 = 25.
int HeroInventoryView::FirstSlotForSale() const {
    if (slotsForSale == 0) return -1;
    const int slots = GetHeroCount(), columns = std::max(rows->columns(), 1);
    return (slots + columns - 1) / columns * columns;
}

int HeroInventoryView::CellCount() const {
    if (const int firstForSale = FirstSlotForSale(); firstForSale >= 0) return firstForSale + slotsForSale;
    // Slots for sale take precedence over filling up with empty cells. The test of rowHeight also
    // protects the division below.
    if (!SelectSellMode || rows->rowHeight <= 0) return GetHeroCount();
    const Panel* panel = rows->object().above<Panel>();
    // Counts whole lines only: a panel 500 high with rows of 120 gives 4.
    const int lines = panel ? static_cast<int>(panel->rect().height / static_cast<float>(rows->rowHeight)) : 0;
    return std::max(GetHeroCount(), lines * rows->columns());
}

bool HeroInventoryView::SetCells(int width, int height, int columns) {
    if (!rows || (rows->cellWidth == width && rows->rowHeight == height && rows->perLine == columns)) return false;
    rows->cellWidth = width;
    rows->rowHeight = height;
    rows->perLine = columns;
    return true;
}

void HeroInventoryView::ScrollToStart() {
    if (rows) rows->scrollToStart();
}

void HeroInventoryView::RefreshEmptyLockSlot() {
    if (!rows) return;
    for (auto& row : rows->rows)
        if (HeroCell* cell = row.object ? row.object->component<HeroCell>() : nullptr) cell->Show(nullptr);
}

// ---- The cards ----

HeroSlot* HeroInventoryView::GetHeroSlot(int idx) const {
    // An idx past the heroes has no card, even if its cell is visible as an empty or locked slot.
    Object* row = rows && doc && idx < doc->COUNT() ? rows->rowAt(idx) : nullptr;
    HeroCell* cell = row ? row->component<HeroCell>() : nullptr;
    if (!cell) return nullptr;
    // Has to choose between the two cards just as Fill does, or callers would get the hidden one.
    const bool isLent = doc->heroInfos[static_cast<size_t>(idx)]->FRIENDINFO && cell->heroSlotForFriend;
    return isLent ? cell->heroSlotForFriend.get() : cell->heroSlot.get();
}

void HeroInventoryView::RefreshInfo(int idx) {
    Object* row = rows ? rows->rowAt(idx) : nullptr;
    if (HeroCell* cell = row ? row->component<HeroCell>() : nullptr) Fill(idx, *cell);
}

void HeroInventoryView::Fill(int idx, HeroCell& cell) {
    cell.object().setName(std::to_string(idx)); // the tutorial finds the card by this name
    if (!doc) return cell.Show(nullptr);
    // Example with 18 heroes, 23 slots, 5 columns and 5 slots for sale: cells 18 to 22 show the
    // empty base, 23 and 24 only pad the line and show nothing, and 25 to 29 show the lock.
    if (idx >= doc->COUNT()) {
        const int firstForSale = FirstSlotForSale();
        if (firstForSale >= 0 && idx >= firstForSale) return cell.Show(cell.slotLock.get());
        return cell.Show(SelectSellMode || idx < GetHeroCount() ? cell.emptyBase.get() : nullptr);
    }

    const HeroInventoryDoc::HeroSlotInfo& entry = *doc->heroInfos[static_cast<size_t>(idx)];
    HeroSlot& card = entry.FRIENDINFO && cell.heroSlotForFriend ? *cell.heroSlotForFriend : *cell.heroSlot;
    cell.Show(&card.object());
    // Comes before Initialize, which already decides whether a guild member's card is disabled.
    card.SetAlwaysAvailUseForGuild(entry.alwaysUseForGuild);
    if (entry.FRIENDINFO) card.Initialize(entry.FRIENDINFO);
    else card.Initialize(Shared<BaseInformation>(entry.heroInfo));
    // The marks follow Initialize because it resets them when the card gets another hero. For an
    // unchanged hero it leaves them alone, so each is set here whether on or off.
    card.SetLock(entry.bLocked);
    card.SetDisable(entry.bDisabled, entry.disableReason);
    card.SetBanned(entry.bBanned);
    card.SetArenaIcon(entry.bDefenceJoin);
    card.SetJoin(entry.bJoined);
    card.SetRepresentativeIcon(entry.bRepresentative);
    using enum HeroInventoryDoc::HeroSlotInfo::SelectType;
    card.ShowSelectMarker(0, entry.selectType == SELECT_MAIN);
    if (entry.selectType == SELECT_SUB) card.ShowSelectMarker(1, true);
}

REGISTER(HeroInventoryView, Component) { FIELDS(doc, rows, InventoryMode, SelectSellMode, sellsPlaces); }

} // namespace game
