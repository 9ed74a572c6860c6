#pragma once

#include <vector>

#include "client/heroes/HeroSlot.h"

namespace game {

// The large card of a hero that was just summoned. It also names the element and the job.
class HeroSlotCard : public HeroSlot {
public:
    Ref<Label> awakeInfo, propInfo, jobInfo;
    std::vector<Color> propColor; // colours of propInfo for Dark, Fire, Water, Forest and Light

protected:
    void Show() override;
};

} // namespace game
