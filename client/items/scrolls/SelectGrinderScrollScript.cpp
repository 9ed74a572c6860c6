/*
 * Lets the player choose the item set of the grinder that a mailed scroll gives. Initialize needs
 * the scroll only for the grade in the title; the base class runs the rest and calls the
 * overrides.
 */
#include "client/items/scrolls/SelectGrinderScrollScript.h"

#include "client/data/MemberText.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/shop/summon/SummonMail.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

void SelectGrinderScrollScript::Initialize(const Shared<MailInformation>& mail) {
    // A missing mail and a mail without this scroll end alike, with the exception below and before
    // Open stores anything.
    const RewardInfo* scroll = mail ? findScroll(*mail, REWARD_TYPE::SELECT_GRINDER) : nullptr;
    if (!scroll) throw ArgumentError("Invalid access");
    const auto grade = toEnum<ITEM_GRADE>(upper(scroll->value0));
    Open(mail, localized("Text_SelectGrinderScroll_Title", memberText<"Text_Item_ITEMGRADE_">(grade)));
}

std::string SelectGrinderScrollScript::WhatIsMissing() const {
    return SelectedSet() ? "" : "Text_SelectGrinderScroll_SelectSetMessage";
}
std::string SelectGrinderScrollScript::Question() const {
    // Dereferenced without a check, since UseScroll asks the question only after WhatIsMissing has
    // returned an empty text.
    return localized("Text_SelectGrinderScroll_ConfirmMessage", memberText<"Text_Inv_ItemSet_">(*SelectedSet()));
}
std::vector<std::string> SelectGrinderScrollScript::ValuesFor(const RewardInfo& line) const {
    if (line.reward != REWARD_TYPE::SELECT_GRINDER) return {};
    return {enumText(*SelectedSet())};
}
bool SelectGrinderScrollScript::HasArrived(const RewardInformation& reward) const {
    return reward.GRINDER && !reward.GRINDER->empty();
}

REGISTER(SelectGrinderScrollScript, SelectScrollScript) { OPERATIONS(Initialize); }

} // namespace game
