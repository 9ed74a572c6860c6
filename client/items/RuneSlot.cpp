#include "client/items/RuneSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Constants.h"
#include "client/data/MemberText.h"
#include "client/ui/InfoPopup.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void RuneSlot::Initialize(const Shared<BaseInformation>& record) {
    auto rune = std::dynamic_pointer_cast<RuneInformation>(record);
    if (record && !rune) throw ArgumentError("A rune card shows runes only");
    myInfo = rune;
    UID = rune ? rune->id : 0;

    for (const Ref<Component>& part :
         {Ref<Component>(displayName), Ref<Component>(RuneDescLabel), Ref<Component>(portrait), Ref<Component>(level)})
        setShown(part, rune != nullptr);
    setShown(star, false);
    setShown(EmptyLabel, !rune);
    setShown(newSprite, rune && rune->bNewItem);
    setShown(lockSprite, rune && rune->is_lock);
    setShown(EnhanceBtn, rune && rune->LEVEL() < rune->MAX_LEVEL());
    setShown(PromoteBtn, rune && rune->LEVEL() >= rune->MAX_LEVEL());
    setShown(BgForNormalRune, !rune || !rune->IS_SPECIAL_RUNE());
    setShown(BgForSpecialRune, rune && rune->IS_SPECIAL_RUNE());
    ShowGrade(rune ? static_cast<int>(rune->grade) : 0);
    if (!rune) return HideStats();

    setText(displayName, rune->RUNE_NAME());
    setText(RuneDescLabel, rune->RUNE_TYPE_DESC());
    setTexture(portrait, LoadFaceIcons().GetIcon(rune->ICON_PATH()));
    SetLevel(rune->LEVEL());
    UpdateOptionStat();
}

void RuneSlot::Initialize(RUNE_GRADE grade, RUNE_TYPE itemType, int level) {
    auto rune = make<RuneInformation>();
    rune->grade = grade;
    rune->itemType = itemType;
    rune->level = level;
    Initialize(rune);
}

void RuneSlot::OnLocalization() {
    if (myInfo) Initialize(myInfo);
}

void RuneSlot::SetLevel(int shown, bool bPreviewMode) {
    setText(level, shown == Constants::MAX_RUNE_ITEM_ENHANCE_LEVEL ? "MAX" : std::to_string(shown));
    setColor(level, bPreviewMode ? themeColor("levelNext") : themeColor("level"));
}

static std::string nameOf(RUNE_STAT stat) {
    return stat == RUNE_STAT::NONE ? "" : memberText<"Text_Rune_RUNESTAT_">(stat);
}

void RuneSlot::UpdateOptionStat() {
    if (!myInfo) return;
    ShowStat(mainStat, mainStatValue, nameOf(myInfo->main_stat), myInfo->MAIN_VALUE_STR());
    auto lines = optionLines();
    for (size_t i = 0; auto& option : myInfo->options()) {
        ShowStat(lines[i].stat, lines[i].value, nameOf(option.stat), option.VALUE_STR());
        i++;
    }
}

void RuneSlot::ShowPopUp() {
    if (!myInfo) return;
    if (Object* popup = InfoPopup::Open(RunePopUpPrefab)) popup->send("Initialize", myInfo);
}

REGISTER(RuneSlot, EquipmentSlot) {
    FIELDS(EmptyLabel, RuneDescLabel, lockSprite, EnhanceBtn, PromoteBtn, BgForNormalRune, BgForSpecialRune,
           RunePopUpPrefab);
    OPERATIONS(OnLocalization, ShowPopUp);
}

} // namespace game
