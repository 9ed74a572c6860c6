#pragma once

namespace engine {

// Counts flashes, so that they can be dimmed when they follow each other closely: more than three in a second can cause
// seizures (WCAG 2.3.1). Code that lights up a large part of the picture for a moment calls begin(), and dims its light
// by the factor share(). Lamps do both by themselves.
class Flashes {
public:
    static void begin(); // reports a flash; flashes that begin within 0.07 seconds count as one
    static float share(); // 1 / number of flashes within the last second; 1 if there were none
};

} // namespace engine
