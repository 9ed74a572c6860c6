#pragma once

namespace game {

// While one exists, the game renews by itself what the town shows, and nobody may be playing. The requests for it then only
// log a refusal that they would show in a box.
class Unattended {
public:
    Unattended() { count++; }
    Unattended(const Unattended&) = delete;
    ~Unattended() { count--; }
    static bool isOn() { return count > 0; }

private:
    static inline int count = 0;
};

} // namespace game
