#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Area;
class Label;
class Sprite;
class TweenScale;
} // namespace engine

namespace game {

// A day of an attendance book: its gift, with a stamp if the player has come on that day.
class AttendanceSlotScript : public Component {
public:
    // Set by the template.
    Ref<Sprite> IconSprite; // from the atlas RewardIcon_Atlas
    Ref<Label> IconLabel, DayCount;
    Ref<Object> Stemp;
    Ref<TweenScale> Stemp_Tween; // null: taken from Stemp
    Ref<Area> gift; // optional: faded on past days
    Ref<Object> today; // optional: marks today's gift while it is being stamped
    bool bCleard = false;

    void Initialize(REWARD_TYPE type, const std::string& value0, const std::string& value1, int nDay, bool clear,
                    bool bAnimate);
    void InvokeAnimate();

private:
    void ShowGift(REWARD_TYPE type, const std::string& value0, const std::string& value1);
};

} // namespace game
