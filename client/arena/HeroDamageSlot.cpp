/*
 * Fills in one hero's damage figure and a gauge for his part of a total.
 */
#include "client/arena/HeroDamageSlot.h"

#include "client/data/UtilTexts.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroDamageSlot::Initialize(int damage, int64_t total) {
    this->damage = damage;
    setShown(damageLabel, true);
    setText(damageLabel, UtilFunctions::GetMoneyUnit(damage));
    // A total of 0 or less gives an empty gauge, which avoids a division by zero.
    setFill(expGauge, total > 0 ? static_cast<float>(static_cast<double>(damage) / static_cast<double>(total)) : 0);
}

REGISTER(HeroDamageSlot, Component) { FIELDS(expGauge, damageLabel); }

} // namespace game
