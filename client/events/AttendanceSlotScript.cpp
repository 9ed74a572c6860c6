#include "client/events/AttendanceSlotScript.h"

#include "client/data/RewardKind.h"
#include "client/items/RewardPicture.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

void AttendanceSlotScript::Initialize(REWARD_TYPE type, const std::string& value0, const std::string& value1, int nDay,
                                      bool clear, bool bAnimate) {
    setText(DayCount, std::to_string(nDay));
    bCleard = clear;
    if (!Stemp_Tween && Stemp) Stemp_Tween = Stemp->component<TweenScale>();
    setShown(Stemp, clear && !bAnimate);
    setShown(today, bAnimate);
    if (gift) gift->setAlpha(clear && !bAnimate ? 0.45f : 1);
    ShowGift(type, value0, value1);
    cancelCalls("InvokeAnimate");
    if (bAnimate) callLater("InvokeAnimate", 1);
}

void AttendanceSlotScript::InvokeAnimate() {
    setShown(Stemp, true);
    with(Stemp_Tween, [](TweenScale& tween) {
        tween.Reset();
        tween.PlayForward();
    });
}

// ---- The gift ----

namespace {

struct Tint {
    Color top, bottom;
};
constexpr Color rgb(int red, int green, int blue) {
    return {static_cast<float>(red) / 255, static_cast<float>(green) / 255, static_cast<float>(blue) / 255, 1};
}
constexpr Tint heroTint{rgb(255, 255, 255), rgb(236, 176, 122)}, cashTint{rgb(241, 249, 255), rgb(135, 225, 255)},
    goldTint{rgb(255, 232, 161), rgb(255, 160, 67)}, roseTint{rgb(255, 249, 229), rgb(251, 135, 210)},
    greenTint{rgb(244, 255, 222), rgb(143, 197, 38)};

using enum REWARD_TYPE;

// Gifts that this slot shows with a text or colours of their own. The first row that matches counts; an empty value
// matches every value.
constexpr struct Look {
    REWARD_TYPE type;
    std::string_view value0, value1;
    const char* text = nullptr; // null: the usual text of the reward
    const Tint* tint = nullptr;
    bool isLong = false; // the text needs a smaller font in the narrow slot of a day
} looks[] = {
    {HERO, "80100", "", "Text_Attendance_Narseer", &heroTint},
    {HERO, "801500", "", "Text_Attendance_SkillChic", &heroTint},
    {HERO, "817400", "", "Text_Attendance_SuperChic", &heroTint},
    {HERO, "", "", nullptr, &heroTint},
    {ITEM, "SWORD", "", "Text_Attendance_Item00"},
    {ITEM, "NECKLACE", "", "Text_Attendance_Item01"},
    {CASH, "", "", nullptr, &cashTint},
    {RARE_SCROLL, "", "", "Text_Attendance_RareCard", &goldTint, true},
    {EVENT_SCROLL, "", "", "Text_Attendance_Summon_4Star", &goldTint},
    {SELECT_SCROLL, "5", "3", "Text_Attendance_SelectCard_5Star_FullSkill", &roseTint, true},
    {SELECT_SCROLL, "5", "2", "Text_Attendance_SelectCard_5Star_FullAwaken", &roseTint, true},
    {SELECT_SCROLL, "5", "", "Text_Attendance_SelectCard_5Star", &roseTint},
    {SELECT_SCROLL, "4", "3", "Text_Attendance_SelectCard_FullSkill", &goldTint, true},
    {SELECT_SCROLL, "4", "2", "Text_Attendance_SelectCard_FullAwaken", &goldTint, true},
    {SELECT_SCROLL, "4", "", "Text_Attendance_SelectCard", &goldTint},
    {EXP2X, "", "", "Text_Attendance_ExpBooster", &greenTint},
};

Look lookOf(const RewardInfo& gift) {
    const auto fits = [](std::string_view wanted, const std::string& value) {
        return wanted.empty() || wanted == value;
    };
    for (auto& look : looks)
        if (look.type == gift.reward && fits(look.value0, gift.value0) && fits(look.value1, gift.value1)) return look;
    return {.type = gift.reward};
}

} // namespace

void AttendanceSlotScript::ShowGift(REWARD_TYPE type, const std::string& value0, const std::string& value1) {
    const RewardInfo gift{type, value0, value1};
    const Look look = lookOf(gift);
    const bool isNecklace = type == ITEM && value0 == "NECKLACE";
    showPicture(IconSprite, type == ITEM ? RewardInfo{ITEM, isNecklace ? "4" : "3"} : gift, 58);

    const RewardKind& kind = RewardKind::of(type);
    const std::string amount = kind.AmountText(gift);
    std::string text = amount.empty() ? kind.Name(gift) : amount;
    if (look.text)
        text = type == EXP2X ? localized(look.text, toIntOr(value0, 0) / 1440) : localized(look.text, value1);
    if (look.text && kind.isCounted() && !amount.empty() && amount != "1") text += " x" + amount;
    with(IconLabel, [&](Label& label) {
        label.text = text;
        if (constexpr int oneDay = 90; look.isLong && label.width <= oneDay)
            std::tie(label.size, label.height) = std::pair(16, 32);
        if (!label.lowerColor || !look.tint) return; // a label without a gradient keeps its colour
        label.color = look.tint->top;
        label.lowerColor = look.tint->bottom;
    });
}

REGISTER(AttendanceSlotScript, Component) {
    FIELDS(IconSprite, IconLabel, DayCount, Stemp, Stemp_Tween, gift, today);
    OPERATIONS(InvokeAnimate);
}

} // namespace game
