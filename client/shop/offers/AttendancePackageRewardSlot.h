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

// The gift of one day.
class AttendancePackageRewardSlot : public Component {
public:
    // Set by the template.
    Ref<Label> Day;
    Ref<Sprite> RewardIcon;
    Ref<Stars> Star;
    Ref<Label> RewardName;
    Ref<Object> Stamp; // received
    Ref<Widg_AlphaCurveAnimation> Effect1, Effect2; // of the stamp
    Ref<TransformCurveAnimation> Effect3;
    Ref<Object> Arrow; // to the next day

    void Initialize(const CAttendancePackageData& gift, bool isReceived, bool showsArrow, bool playsEffect);
};

} // namespace game
