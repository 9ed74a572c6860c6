#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// A number that counts up to its new value.
class KVMeterLabelComponent : public Component {
public:
    Ref<Label> meter;
    std::string prefix, postfix;
    float meterSpeed = 0.3f; // seconds

    void SetDestMeter(int meter);

    void onStarted() override;
    void onFrame() override;

private:
    void Show(int value);
    int currentMeter = 0; // where it starts to count
    int destMeter = 0;
    int last_meter = 0;
    double meterStartT = 0; // game time
};

} // namespace game
