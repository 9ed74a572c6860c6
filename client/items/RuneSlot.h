#pragma once

#include "client/items/EquipmentSlot.h"
#include "client/records/RuneInformation.h"

namespace game {

class RuneSlot : public EquipmentSlot {
public:
    // Set by templates; all are optional.
    Ref<Label> EmptyLabel, RuneDescLabel;
    Ref<Object> lockSprite;
    Ref<Object> EnhanceBtn, PromoteBtn; // PromoteBtn replaces EnhanceBtn at the highest level
    Ref<Object> BgForNormalRune, BgForSpecialRune;
    Ref<Object> RunePopUpPrefab;

    void Initialize(const Shared<BaseInformation>& rune) override; // null empties the slot
    void Initialize(RUNE_GRADE grade, RUNE_TYPE itemType, int level); // shows a rune that the player doesn't have yet
    const Shared<RuneInformation>& CurrentInfo() const { return myInfo; }
    void OnLocalization();
    void SetLevel(int level, bool bPreviewMode = false) override;
    void UpdateOptionStat();
    void ShowPopUp();

private:
    Shared<RuneInformation> myInfo;
};

} // namespace game
