#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Row.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

struct MileageData;
struct RewardInfo;

// A gift that the player can get for mileage points. If the gift has several rewards, the icon shows the first one.
class MileageRewardSlotScript : public Component {
public:
    MEMBER_ENUM(DATATYPE, ID, GRADE, TYPE, VALUE0, VALUE1, PERVALUE)

    // Set by the template.
    Ref<Label> Title;
    Ref<Sprite> IconSprite;

    void Initialize(const Row<MileageData>& Data);
    void SpriteInit();
    void LabelUpdate();
    int TypeCounting(DATATYPE column, const std::string& value) const; // number of rewards with this value in `column`

    Row<MileageData> Info;

private:
    std::string TextOf(const RewardInfo& gift) const;
};

} // namespace game
