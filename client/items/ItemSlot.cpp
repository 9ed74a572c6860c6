#include "client/items/ItemSlot.h"

#include <algorithm>
#include <cmath>

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/MemberText.h"
#include "client/items/ItemSetText.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/SlotTextRepositionScript.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"
#include "engine/widgets/TweenAlpha.h"

namespace game {

// ---- Showing an item ----

void ItemSlot::Initialize(const Shared<BaseInformation>& record) {
    auto item = std::dynamic_pointer_cast<NewItemInformation>(record);
    if (record && !item) throw ArgumentError("An item card shows items only");
    if (item != myInfo) SetDisable(false);
    myInfo = item;
    UID = item ? item->id : 0;
    ShowSelectMarker(false);
    setShown(UpgradeByRune, false);
    if (item) ShowItem();
    else ShowNothing();
}

void ItemSlot::Initialize(ITEM_GRADE grade, ITEM_TYPE itemType, ITEM_SET set_type, int star_rate, int level) {
    auto item = make<NewItemInformation>();
    item->grade = grade;
    item->itemType = itemType;
    item->set_type = set_type;
    item->star_rate = star_rate;
    item->level = level;
    Initialize(item);
}

void ItemSlot::ShowNothing() {
    HideStats();
    ShowGrade(0);
    setText(displayName, "");
    for (const Ref<Component>& part :
         {Ref<Component>(level), Ref<Component>(portrait), Ref<Component>(star), Ref<Component>(starSprite),
          Ref<Component>(starTextures), Ref<Component>(setLabel), Ref<Component>(itemSetDescription),
          Ref<Component>(equippedHeroFace), Ref<Component>(equippedHeroText), Ref<Component>(GrinderCount)})
        setShown(part, false);
    for (auto& part : {newSprite, itemLock, SetAtkObj, UpgradeBtn, GrinderBtn}) setShown(part, false);
    SetEquip(false, false);
    if (GrinderMaxLevel && object().isShown()) {
        hiddenWhileEmpty = true;
        object().hide();
    }
}

void ItemSlot::ShowItem() {
    if (std::exchange(hiddenWhileEmpty, false)) object().show();
    ShowGrade(static_cast<int>(myInfo->grade));
    setShown(portrait, true);
    setTexture(portrait, LoadFaceIcons().GetIcon(myInfo->ICON_PATH()));
    setShown(star, true);
    SetStarMarker(myInfo->star_rate);
    SetItemLock(myInfo->is_lock);
    setShown(newSprite, myInfo->bNewItem);
    setText(displayName, myInfo->ITEM_NAME());
    setShown(UpgradeBtn, !GrinderBtn || !myInfo->IsPossibleGrinding());
    setShown(GrinderBtn, UpgradeBtn && myInfo->IsPossibleGrinding());
    ShowLevel();
    ShowStats();
    SetEquip(myInfo->equip_char_id != 0, false);
    ShowWearer();
    ShowSet();
}

void ItemSlot::OnLocalization() {
    if (myInfo) Initialize(myInfo);
}
void ItemSlot::OnClose() { object().hide(); }
void ItemSlot::OnItemPopup() {
    if (!myInfo) return;
    if (Object* popup = InfoPopup::Open(itemPopupPrefab)) popup->send("Initialize", myInfo);
}

// ---- Level and stars ----

void ItemSlot::ShowLevel() {
    SetLevel(myInfo->level, false);
    const bool isGround = level && GrinderMaxLevel && myInfo->GrinderCount > 0;
    setShown(level, !isGround);
    setShown(GrinderMaxLevel, isGround);
    setText(GrinderMaxLevel, "MAX");
    setShown(GrinderCount, isGround);
    setText(GrinderCount, "+" + std::to_string(myInfo->GrinderCount));
}

void ItemSlot::SetLevel(int shown, bool bPreviewMode) {
    setText(level, shown == Constants::MAX_EQUIPMENT_ITEM_ENHANCE_LEVEL ? "MAX" : std::to_string(shown));
    setColor(level, bPreviewMode ? themeColor("levelNext") : themeColor("level"));
}

void ItemSlot::SetStarMarker(int star) {
    if (star > Constants::MAX_STARS) return;
    with(starSprite, [&](Stars& row) { row.count = star; });
    with(starTextures, [&](TextureWidget& row) { row.width = 16 * std::max(0, star); });
    setShown(starSprite, star > 0);
    setShown(starTextures, star > 0);
}

// ---- Stats ----

static std::string nameOf(ITEM_STAT stat) {
    return stat == ITEM_STAT::NONE ? "" : memberText<"Text_Item_ITEMSTAT_">(stat);
}

void ItemSlot::ShowStats() {
    ShowStat(mainStat, mainStatValue, nameOf(myInfo->main_stat), myInfo->MAIN_VALUE_STR());
    auto lines = optionLines();
    const bool showsGrinding = std::all_of(lines.begin(), lines.end(), [](auto& line) { return !!line.value_01; });
    bool isGround = false;
    for (size_t i = 0; auto& option : myInfo->options()) {
        auto& line = lines[i++];
        const std::string addition = showsGrinding && option.stat != ITEM_STAT::NONE ? option.VALUE_01_STR() : "";
        ShowStat(line.stat, line.value, nameOf(option.stat), option.VALUE_STR());
        setText(line.value_01, addition);
        setShown(line.value_01, !addition.empty());
        isGround |= !addition.empty();
    }
    if (!showsGrinding) return;
    with(TextReposition, [&](SlotTextRepositionScript& texts) {
        texts.IsObjectsReposition = isGround;
        texts.Repostion();
    });
    SetGrindingViewOption(-1);
}

void ItemSlot::SetGrindingViewOption(int grindingCount) {
    for (size_t i = 0; auto& marker : GrindingUpGradeObjects) {
        const Object* line = marker ? marker->parent() : nullptr;
        const bool isOption = i >= 2 && line && line->isActive();
        setShown(marker, grindingCount == 0 && (i == 0 || isOption));
        i++;
    }
}

// ---- The wearer and the set ----

static Shared<CharacterInformation> wearerOf(const NewItemInformation& item) {
    auto* player = UserDataManager::Instance.get();
    auto* hero =
        item.equip_char_id != 0 && player && player->charInfo ? player->charInfo->find(item.equip_char_id) : nullptr;
    return hero ? *hero : nullptr;
}

void ItemSlot::ShowWearer() {
    auto hero = wearerOf(*myInfo);
    setShown(equippedHeroFace, hero != nullptr);
    setShown(equippedHeroText, hero != nullptr);
    if (hero && equippedHeroFace) equippedHeroFace->texture = LoadFaceIcons().GetFace(hero->proto()->FACE());
    if (hero && equippedHeroText) equippedHeroText->text = localized(hero->proto()->NAME());
}

static std::string setSprite(ITEM_SET set) {
    switch (set) {
        case ITEM_SET::SetATK: return "hero_set_img(1)";
        case ITEM_SET::SetDEF: return "hero_set_img(5)";
        case ITEM_SET::SetHP: return "hero_set_img(2)";
        case ITEM_SET::SetCriRate: return "hero_set_img(6)";
        case ITEM_SET::SetCriDmg: return "hero_set_img(8)";
        case ITEM_SET::SetRecovery: return "hero_set_img(3)";
        case ITEM_SET::SetIgnoreDef: return "hero_set_img(7)";
        case ITEM_SET::SetSTUN: return "hero_set_img(4)";
        case ITEM_SET::SetAtkSpeed: return "hero_set_img(10)";
        case ITEM_SET::SetProperty: return "hero_set_img(9)";
        default: return "";
    }
}

static bool isSet(ITEM_SET set) { // a record can also have a set that this version doesn't know
    return set != ITEM_SET::NONE && enumTable<ITEM_SET>().has(static_cast<int32_t>(set));
}

// Returns whether the item belongs to a complete set that its hero wears. For example, if two pieces make a set and he
// wears three, the piece in the last slot belongs to none.
bool ItemSlot::IsInCompleteSet() const {
    auto hero = wearerOf(*myInfo);
    if (!hero || !isSet(myInfo->set_type)) return false;
    auto& items = user().newItemInfo;
    int worn = 0, index = -1;
    for (const int64_t* id : hero->itemSlots()) {
        auto* item = items->find(*id);
        if (!item || (*item)->set_type != myInfo->set_type) continue;
        if (*id == myInfo->id) index = worn;
        worn++;
    }
    const int pieces = GameDataTable::Instance().GetItemSetInfo(myInfo->set_type)->SetForm;
    return pieces > 0 && index >= 0 && index / pieces < worn / pieces;
}

void ItemSlot::ShowSet() {
    const bool hasSet = isSet(myInfo->set_type);
    setShown(setLabel, true);
    setText(setLabel, memberText<"Text_Item_ITEMSET_">(myInfo->set_type));
    setShown(itemSetDescription, hasSet);
    if (hasSet && itemSetDescription) itemSetDescription->text = ItemSetText(myInfo->set_type);

    setShown(SetAtkObj, hasSet);
    Sprite* icon = SetAtkObj ? SetAtkObj->component<Sprite>() : nullptr;
    if (!icon) return;
    icon->name = setSprite(myInfo->set_type);
    Object* on = SetAtkObj->find("On", Hidden::Include);
    const bool glows = IsInCompleteSet();
    if (!on && !glows) return;
    if (!on) {
        on = &clone(*SetAtkObj, *SetAtkObj);
        on->setName("On");
        with(Ref<Anchors>(on->component<Anchors>()), [](Anchors& ties) { ties.Clear(); });
        on->transform().setLocalPosition({});
    }
    on->show(glows);
    Sprite* glow = on->component<Sprite>();
    if (!glows || !glow) return;
    glow->depth = icon->depth + 1;
    glow->name = icon->name + "_01";
    const Vector2 size = icon->extent(), natural = icon->naturalSize(), shine = glow->naturalSize();
    if (natural.x > 0 && natural.y > 0) {
        glow->width = static_cast<int>(std::nearbyint(shine.x * size.x / natural.x));
        glow->height = static_cast<int>(std::nearbyint(shine.y * size.y / natural.y));
    }
    auto& pulse = on->need<TweenAlpha>();
    pulse.from = 0;
    pulse.to = 1;
    pulse.duration = 1;
    pulse.easing = Easing::InOut;
    pulse.style = TweenStyle::PingPong;
    pulse.Reset();
}

// ---- Marks ----

void ItemSlot::SetItemLock(bool on) { setShown(itemLock, on); }
void ItemSlot::ShowBadge(bool on) { setShown(badge, on); }
void ItemSlot::UpgradedByRune() { setShown(UpgradeByRune, true); }

void ItemSlot::SetEquip(bool bEquipped, bool otherEquipped) {
    setShown(equipped, bEquipped && !otherEquipped);
    setShown(equippedOther, bEquipped && otherEquipped);
}

void ItemSlot::SetDisable(bool on) {
    setShown(disabledContainer, on);
    SetEquip(false, false);
}

REGISTER(ItemSlot, EquipmentSlot) {
    FIELDS(equipped, equippedOther, disabledContainer, equippedHeroFace, equippedHeroText, itemSetDescription, setLabel,
           SetAtkObj, starSprite, starTextures, GrinderCount, GrinderMaxLevel, GrindingUpGradeObjects, TextReposition,
           UpgradeBtn, GrinderBtn, badge, itemLock, UpgradeByRune, itemPopupPrefab);
    OPERATIONS(OnLocalization, OnClose, OnItemPopup);
}

} // namespace game
