#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Toggle;
} // namespace engine

namespace game {

class HeroEquipmentScript;
class ItemSlot;
class NewItemInformation;

// Replaces the options of an item by random ones, for crystals. For a higher price, the player can lock options that he
// wants to keep.
class HeroItemOptionChangeScript : public Component {
public:
    // Set by the template. The lists have an entry for each option.
    Ref<ItemSlot> Item;
    std::vector<Ref<Toggle>> Locks;
    Ref<PriceButton> Cost;
    Ref<Object> ResultPopUp; // shows the item with its new options
    Ref<ItemSlot> ResultItem;
    // Columns beside ResultItem: ResultMarks for locks and enhancements, ResultGrinders for grinders.
    Ref<Object> ResultMarks, ResultGrinders;
    std::vector<Ref<Object>> ResultLockIcons;
    std::vector<Ref<Label>> ResultEnhanceCounts, ResultGrinderCounts;
    Ref<HeroEquipmentScript> EquipmentScript;

    void Initialize(int64_t targetItemId);
    void OnLockOption(Toggle* slot);
    void OnChangeOption();
    void OnClose();
    void OnCloseResult();

private:
    int Price() const;
    int LockCount() const;
    void ShowPrice();
    Task<> ChangeOptionProcess();
    void ShowResult(const Shared<NewItemInformation>& item);

    int64_t targetItemId = 0;
    // Crystals: exchangePay for each change, and lockPay in addition for each locked option.
    int exchangePay = 0, lockPay = 0;
    bool isChanging = false;
};

} // namespace game
