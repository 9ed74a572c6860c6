#include "client/events/AttendanceSlotScript.h"

#include "client/data/UtilRewards.h"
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

// ---- The gift. Kinds that are not listed keep what the template shows. ----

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

void tint(const Ref<Label>& label, const Tint& tint) {
    if (!label || !label->lowerColor) return; // the template writes in one colour, for a light ground
    label->color = tint.top;
    label->lowerColor = tint.bottom;
}

void size(const Ref<Sprite>& icon, int width, int height) {
    if (!icon) return;
    icon->width = width;
    icon->height = height;
}

} // namespace

void AttendanceSlotScript::ShowGift(REWARD_TYPE type, const std::string& value0, const std::string& value1) {
    const int first = toIntOr(value0, 0);
    const auto icon = [this, type](const std::string& a, const std::string& b) {
        if (IconSprite)
            IconSprite->name =
                UtilFunctions::GetRewardSpriteName(type, a, b, IconSprite->atlas ? IconSprite->atlas->name() : "")
                    .value_or("");
    };
    const auto move = [this](float x, float y) {
        if (IconSprite) IconSprite->transform().setLocalPosition({x, y, 0});
    };
    const auto say = [this](const char* key, const auto&... values) { setText(IconLabel, localized(key, values...)); };
    using enum REWARD_TYPE;
    switch (type) {
        case HERO:
            icon(value0, "0");
            if (first == 80100) size(IconSprite, 64, 64);
            if (first == 801500 || first == 817400) size(IconSprite, 48, 64);
            if (first == 80100) say("Text_Attendance_Narseer");
            if (first == 801500) say("Text_Attendance_SkillChic");
            if (first == 817400) say("Text_Attendance_SuperChic", value1);
            return tint(IconLabel, heroTint);
        case ITEM:
            if (value0 != "SWORD" && value0 != "NECKLACE") return;
            icon(value0 == "SWORD" ? "3" : "4", "0");
            size(IconSprite, 64, 56);
            move(0, 4);
            if (IconLabel) IconLabel->size = 18;
            return say(value0 == "SWORD" ? "Text_Attendance_Item00" : "Text_Attendance_Item01");
        case GOLD:
        case SOUL_COIN:
        case FRIENDSHIP:
        case KEY:
        case GOLDEN_TICKET:
            icon(value0, "0");
            size(IconSprite, 64, 64);
            return setText(IconLabel, value0);
        case CASH:
            icon(value0, "0");
            size(IconSprite, 75, 47);
            move(-3, 0);
            setText(IconLabel, value0);
            return tint(IconLabel, cashTint);
        case RARE_SCROLL:
        case EVENT_SCROLL:
            icon(value0, "0");
            size(IconSprite, 38, 58);
            say(type == RARE_SCROLL ? "Text_Attendance_RareCard" : "Text_Attendance_Summon_4Star");
            return tint(IconLabel, goldTint);
        case SELECT_SCROLL: icon(value0, value1); return ShowSelectScroll(first, toIntOr(value1, 0));
        case EXP2X:
            icon(value0, "0");
            size(IconSprite, 54, 62);
            say("Text_Attendance_ExpBooster", first / 1440); // minutes to days
            return tint(IconLabel, greenTint);
        default: return;
    }
}

void AttendanceSlotScript::ShowSelectScroll(int grade, int variant) {
    size(IconSprite, grade == 4 && variant == 3 ? 68 : 38, grade == 4 && variant == 3 ? 74 : 58);
    if (grade != 4 && grade != 5) return;
    const std::string kind = variant == 3 ? "_FullSkill" : variant == 2 ? "_FullAwaken" : "";
    setText(IconLabel,
            localized((grade == 5 ? "Text_Attendance_SelectCard_5Star" : "Text_Attendance_SelectCard") + kind));
    tint(IconLabel, grade == 5 ? roseTint : goldTint);
    if (kind.empty() || !IconLabel) return;
    IconLabel->width = 90;
    IconLabel->height = 36;
    IconLabel->size = 18;
}

REGISTER(AttendanceSlotScript, Component) {
    FIELDS(IconSprite, IconLabel, DayCount, Stemp, Stemp_Tween, gift, today);
    OPERATIONS(InvokeAnimate);
}

} // namespace game
