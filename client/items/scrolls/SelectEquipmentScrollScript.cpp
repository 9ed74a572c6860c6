/*
 * Lets the player turn a mailed scroll into an item with a set and a stat of his choice.
 * Initialize finds the scroll in the mail, keeps its item type and grade, and builds the list of
 * stats; the base class then calls the overrides while it uses the scroll. The choices are not
 * stored but read from the toggles each time. Question and ValuesFor dereference both choices, so
 * they may run only after WhatIsMissing has returned an empty text.
 */
#include "client/items/scrolls/SelectEquipmentScrollScript.h"

#include <algorithm>
#include <array>

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/data/MemberText.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

// Returns the item type of a scroll: SWORD for SELECT_ITEM_SWORD. Both enumerations have the same order.
static ITEM_TYPE typeOf(REWARD_TYPE scroll) {
    // The first scroll has a difference of 0, and the + 1 turns it into SWORD. A reward outside
    // the range from SWORD to RING gives NONE, by which Initialize and ValuesFor recognise lines
    // that need no choice.
    const int type = static_cast<int>(scroll) - static_cast<int>(REWARD_TYPE::SELECT_ITEM_SWORD) + 1;
    return scroll >= REWARD_TYPE::SELECT_ITEM_SWORD && scroll <= REWARD_TYPE::SELECT_ITEM_RING
               ? static_cast<ITEM_TYPE>(type)
               : ITEM_TYPE::NONE;
}
// Returns the name of a stat. Stats in per cent get an addition to their name: the list shows no values, so attack and
// attack in per cent would look the same.
static std::string nameOf(ITEM_STAT stat) {
    const std::string name = memberText<"Text_Item_ITEMSTAT_">(stat);
    const bool isShare = stat == ITEM_STAT::AtkPercent || stat == ITEM_STAT::DefPercent || stat == ITEM_STAT::HpPercent;
    return isShare ? localized("Text_Item_StatInPercent", name) : name;
}

void SelectEquipmentScrollScript::Initialize(const Shared<MailInformation>& mail) {
    const RewardInfo* scroll = nullptr;
    // The first scroll in the mail decides type and grade. The pointer refers into the mail, which
    // owns the line.
    if (mail && mail->rewards)
        for (auto& line : *mail->rewards)
            if (!scroll && typeOf(line->reward) != ITEM_TYPE::NONE) scroll = line.get();
    // Thrown before a member is changed or Open is called.
    if (!scroll) throw ArgumentError("Invalid access");
    scrollItemType = typeOf(scroll->reward);
    scrollItemGrade = toEnum<ITEM_GRADE>(upper(scroll->value1));
    Open(mail, localized("Text_SelectEquipmentScroll_Title", memberText<"Text_Item_ITEMGRADE_">(scrollItemGrade),
                         memberText<"Text_Inv_ItemType_">(scrollItemType), toInt(scroll->value0)));

    setText(OptionSelectionTitle, localized(IsOption() ? "Text_SelectEquipmentScroll_OptionStatSelectionTitle"
                                                       : "Text_SelectEquipmentScroll_MainStatSelectionTitle"));
    const auto stats = GameDataTable::Instance().GetAvailableItemStatInfo(scrollItemType, IsOption());
    fillGrid(StatSelection, StatOptionBoxBase, stats, [](Toggle& entry, ITEM_STAT stat) {
        // The entry's name carries the choice: SelectedStat turns the name of the chosen toggle
        // back into an ITEM_STAT. Another name here would make the stat count as not selected.
        entry.object().setName(enumText(stat));
        if (Object* caption = entry.object().find("Caption"))
            setText(Ref<Label>(caption->component<Label>()), nameOf(stat));
    });
}

// For these three types the player chooses one of the option stats, for the others the main stat.
bool SelectEquipmentScrollScript::IsOption() const {
    return scrollItemType == ITEM_TYPE::SWORD || scrollItemType == ITEM_TYPE::PLATE ||
           scrollItemType == ITEM_TYPE::ROBE;
}
std::optional<ITEM_STAT> SelectEquipmentScrollScript::SelectedStat() const {
    return tryEnum<ITEM_STAT>(chosenName(StatSelection ? &StatSelection->object() : nullptr));
}

std::string SelectEquipmentScrollScript::WhatIsMissing() const {
    // The set is checked first, so if both choices are missing the player is asked for the set.
    if (!SelectedSet()) return "Text_SelectEquipmentScroll_SelectSetMessage";
    return SelectedStat() ? "" : "Text_SelectEquipmentScroll_SelectStatMessage";
}

std::string SelectEquipmentScrollScript::Question() const {
    const auto rule = GameDataTable::Instance().GetItemBuildData(scrollItemGrade, 1);
    const std::array options = {rule->Option1, rule->Option2, rule->Option3, rule->Option4};
    // Counts the options that are left to chance. A chosen option stat takes up one of them, for
    // which IsOption() subtracts 1: with three random options a sword gives 2 and a ring 3. At 0
    // or below, the question without a number of random stats is used.
    const auto random = static_cast<int>(std::ranges::count(options, ITEM_ENHANCEMENT_TYPE::OptionRandom)) - IsOption();
    return localized(random <= 0  ? "Text_SelectEquipmentScroll_ConfirmMessage"
                     : IsOption() ? "Text_SelectEquipmentScroll_ConfirmMessage_Option"
                                  : "Text_SelectEquipmentScroll_ConfirmMessage_Main",
                     memberText<"Text_Inv_ItemSet_">(*SelectedSet()), nameOf(*SelectedStat()), random);
}

std::vector<std::string> SelectEquipmentScrollScript::ValuesFor(const RewardInfo& line) const {
    if (typeOf(line.reward) == ITEM_TYPE::NONE) return {};
    // Two values for one reward, the set before the stat.
    return {enumText(*SelectedSet()), enumText(*SelectedStat())};
}
bool SelectEquipmentScrollScript::HasArrived(const RewardInformation& reward) const {
    return reward.ITEM && !reward.ITEM->empty();
}

REGISTER(SelectEquipmentScrollScript, SelectScrollScript) {
    FIELDS(OptionSelectionTitle, StatSelection, StatOptionBoxBase);
    OPERATIONS(Initialize);
}

} // namespace game
