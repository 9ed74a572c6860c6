/*
 * Keeps the list of enabled lamps and computes how far a flash has faded since its lamp was
 * enabled.
 */
#include "engine/draw/Lamp.h"

#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Flashes.h"

namespace engine {

static std::vector<Lamp*> lamps;
const std::vector<Lamp*>& Lamp::shown() { return lamps; }

void Lamp::onEnabled() {
    lamps.push_back(this);
    shownAt = gameTime();
    if (flash > 0) Flashes::begin();
}
void Lamp::onDisabled() { std::erase(lamps, this); }

float Lamp::strength() const {
    if (flash <= 0) return 1;
    // With `flash` = 2, the strength is 0.75 after half a second and stays 0 after two.
    return 1 - clamp01(static_cast<float>(gameTime() - shownAt) / flash);
}

REGISTER(Lamp, Component) { FIELDS(color, intensity, reach, flash); }

} // namespace engine
