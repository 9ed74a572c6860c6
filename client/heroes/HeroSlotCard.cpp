#include "client/heroes/HeroSlotCard.h"

#include <algorithm>
#include <array>

#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroSlotCard::Show() {
    HeroSlot::Show();
    setShown(awakeInfo, false);
    setShown(propInfo, currentInfo != nullptr);
    setShown(jobInfo, false);
    if (!currentInfo) return;

    auto kind = currentInfo->proto();
    setText(propInfo, memberText<"Text_Common_Prop_">(kind->Prop));
    using enum PROPERTY_TYPE;
    constexpr std::array order{Dark, Fire, Water, Forest, Light};
    const auto place = static_cast<size_t>(std::find(order.begin(), order.end(), kind->Prop) - order.begin());
    if (!propColor.empty()) setColor(propInfo, place < propColor.size() ? propColor[place] : Color());
    setShown(jobInfo, kind->Job != JOB_TYPE::Max);
    setText(jobInfo, kind->Job == JOB_TYPE::Max ? "" : memberText<"TextCommonCharacter_Job_">(kind->Job));
}

REGISTER(HeroSlotCard, HeroSlot) { FIELDS(awakeInfo, propInfo, jobInfo, propColor); }

} // namespace game
