#pragma once

namespace engine {

// More than three flashes in a second can cause seizures (WCAG 2.3.1). So whatever lights up for a moment and may fill a
// large part of the picture reports it here, and is dimmed when flashes follow each other closely. Lamps do so themselves.
class Flashes {
public:
    static void begin(); // several at once count as one
    static float share(); // 1 divided by the number of flashes within the last second
};

} // namespace engine
