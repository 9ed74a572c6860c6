#include "client/battle_ui/hud/KVMeterLabelComponent.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"

namespace game {

void KVMeterLabelComponent::Show(int value) {
    last_meter = value;
    setText(meter, prefix + std::to_string(value) + postfix);
}

void KVMeterLabelComponent::SetDestMeter(int value) {
    if (value == destMeter) return;
    currentMeter = destMeter;
    destMeter = value;
    meterStartT = gameTime();
}

void KVMeterLabelComponent::onStarted() { Show(currentMeter); }

void KVMeterLabelComponent::onFrame() {
    const double share = meterSpeed > 0 ? std::clamp((gameTime() - meterStartT) / meterSpeed, 0.0, 1.0) : 1;
    // Doubles, since the difference of two numbers can exceed an int.
    const double value = currentMeter + (static_cast<double>(destMeter) - currentMeter) * share;
    if (const int shown = static_cast<int>(std::nearbyint(value)); shown != last_meter) Show(shown);
}

REGISTER(KVMeterLabelComponent, Component) { FIELDS(meter, prefix, postfix, meterSpeed); }

} // namespace game
