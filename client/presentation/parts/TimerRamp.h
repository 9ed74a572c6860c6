#pragma once

namespace game {

// A value that runs between 0 and 1, in one direction or there and back.
struct TimerRamp {
    enum class Way { Up, Down, UpAndDown, DownAndUp }; // in the order of MaterialTimerAdvance::TYPE
    Way way = Way::Up;
    float value = 0;
    int step = 0; // 1: on the way back

    void Restart() {
        value = way == Way::Down ? 1 : 0;
        step = 0;
    }

    // Returns whether the value has reached its end. UpAndDown and DownAndUp end after the way back.
    bool Advance(float seconds, float speed, float speedBack) {
        const bool returns = way == Way::UpAndDown || way == Way::DownAndUp;
        const bool rises = (way == Way::Up || way == Way::UpAndDown) == (step == 0);
        value += (rises ? seconds : -seconds) * (step == 0 ? speed : speedBack);
        if (rises ? value <= 1 : value >= 0) return false;
        if (!returns || step == 1) return true;
        step = 1;
        value = rises ? 1 : 0;
        return false;
    }

    void Repeat() { // starts the next pass: a value of 1.03 becomes 0.03
        if (way == Way::UpAndDown) Restart();
        else value += way == Way::Down ? 1 : -1;
    }
};

} // namespace game
