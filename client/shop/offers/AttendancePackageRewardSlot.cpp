#include "client/shop/offers/AttendancePackageRewardSlot.h"

#include "client/data/Quests.h"
#include "client/presentation/TransformCurveAnimation.h"
#include "client/ui/Widg_AlphaCurveAnimation.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"

namespace game {

void AttendancePackageRewardSlot::Initialize(const CAttendancePackageData& gift, bool isReceived, bool showsArrow,
                                             bool playsEffect) {
    setText(Day, localized("Text_LuckMall_EndTime3", gift.Day));
    setSprite(RewardIcon, gift.IconName);
    setText(RewardName, localized(gift.TextKey));
    with(Star, [&](Stars& stars) { stars.count = gift.Grade; });
    setShown(Stamp, isReceived);
    setShown(Arrow, showsArrow);
    if (!isReceived) return;
    if (playsEffect) {
        setEnabled(Effect3, true);
        return;
    }
    for (auto& fade : {Effect1, Effect2})
        if (fade) fade->OnNextPlay();
    with(Effect3, [](TransformCurveAnimation& fall) {
        fall.SetValue(fall.to);
        fall.setEnabled(false);
    });
}

REGISTER(AttendancePackageRewardSlot, Component) {
    FIELDS(Day, RewardIcon, Star, RewardName, Stamp, Effect1, Effect2, Effect3, Arrow);
}

} // namespace game
