#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
class Stars;
} // namespace engine

namespace game {

class TransformCurveAnimation;
class Widg_AlphaCurveAnimation;
struct CAttendancePackageData;

// The gift for one day of an attendance package, which brings a gift each day.
class AttendancePackageRewardSlot : public Component {
public:
    // Set by the template.
    Ref<Label> Day;
    Ref<Sprite> RewardIcon;
    Ref<Stars> Star;
    Ref<Label> RewardName;
    Ref<Object> Stamp; // shown if the player has received the gift
    Ref<Widg_AlphaCurveAnimation> Effect1, Effect2; // animate the stamp
    Ref<TransformCurveAnimation> Effect3;
    Ref<Object> Arrow; // points to the next day's gift

    void Initialize(const CAttendancePackageData& gift, bool isReceived, bool showsArrow, bool playsEffect);
};

} // namespace game
