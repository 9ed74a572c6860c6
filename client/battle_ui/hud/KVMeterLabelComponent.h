#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// A label whose number runs to a new value instead of jumping there.
class KVMeterLabelComponent : public Component {
public:
    Ref<Label> meter;
    std::string prefix, postfix;
    float meterSpeed = 0.3f; // seconds that the number needs to reach the new value

    void SetDestMeter(int meter);

    void onStarted() override;
    void onFrame() override;

private:
    void Show(int value);
    int currentMeter = 0; // the number runs from here to destMeter
    int destMeter = 0;
    int last_meter = 0;
    double meterStartT = 0; // game time at which the number began to run
};

} // namespace game
