#pragma once

#include <vector>

#include "client/items/EquipmentSlot.h"
#include "client/records/NewItemInformation.h"

namespace game {

class SlotTextRepositionScript;

class ItemSlot : public EquipmentSlot {
public:
    // Set by templates; all are optional.
    Ref<Object> equipped, equippedOther; // marks: worn by the chosen hero, worn by another hero
    Ref<Object> disabledContainer;
    Ref<TextureWidget> equippedHeroFace;
    Ref<Label> equippedHeroText;
    Ref<Label> itemSetDescription, setLabel;
    Ref<Object> SetAtkObj; // icon of the set; its child "On" glows while the hero wears the complete set
    Ref<Stars> starSprite;
    Ref<TextureWidget> starTextures;
    Ref<Label> GrinderCount, GrinderMaxLevel; // after three grindings, the texts are "+3" and "MAX"
    std::vector<Ref<Object>> GrindingUpGradeObjects;
    Ref<SlotTextRepositionScript> TextReposition; // moves the stats aside to make room for what grinding has added
    Ref<Object> UpgradeBtn, GrinderBtn;
    Ref<Object> badge, itemLock, UpgradeByRune;
    Ref<Object> itemPopupPrefab;

    void Initialize(const Shared<BaseInformation>& item) override; // null empties the slot
    void Initialize(ITEM_GRADE grade, ITEM_TYPE itemType, ITEM_SET set_type, int star_rate, int level);
    const Shared<NewItemInformation>& CurrentInfo() const { return myInfo; }
    void OnLocalization();
    void OnClose();
    void OnItemPopup();

    void SetItemLock(bool on);
    void ShowBadge(bool on);
    void SetEquip(bool bEquipped, bool otherEquipped);
    void SetDisable(bool on);
    void SetLevel(int level, bool bPreviewMode) override;
    void SetStarMarker(int star);
    // If grindingCount is 0, crosses out the values that a reset of the grinding would remove.
    void SetGrindingViewOption(int grindingCount);
    void UpgradedByRune();

private:
    void ShowItem();
    void ShowNothing();
    void ShowLevel();
    void ShowStats();
    void ShowSet();
    void ShowWearer();
    bool IsInCompleteSet() const;

    Shared<NewItemInformation> myInfo;
    bool hiddenWhileEmpty = false;
};

} // namespace game
