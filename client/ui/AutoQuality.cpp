#include "client/ui/AutoQuality.h"

#include <algorithm>

#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

namespace game {

static constexpr double grace = 2, measured = 3; // seconds
static constexpr float enough = 0.8f; // of the wanted frames, of which 30 a second are always enough

int AutoQuality::Level() {
    const bool isChosen = PlayerPrefsScript::HasKey("QualityLevel"); // reading a value would store it
    return PlayerPrefsScript::GetInt(isChosen ? "QualityLevel" : "FoundQuality", Graphics::highestQuality);
}

void AutoQuality::Begin() {
    Graphics::setQuality(Level());
    if (Graphics::mode() != Graphics::Mode::Window || findAny<AutoQuality>()) return;
    Object& object = World::make("AutoQuality");
    object.keep();
    object.add<AutoQuality>();
}

void AutoQuality::Wait() {
    begin = realTimeExact() + grace;
    frames = slow = 0;
}

void AutoQuality::SetAway(bool away) {
    isAway = away;
    Wait();
}

void AutoQuality::onFrame() {
    const double passed = realTimeExact() - begin;
    if (passed <= 0 || isAway) return;
    frames++;
    slow += realFrameTime() * enough * static_cast<float>(std::min(World::targetFrameRate(), 30)) > 1;
    if (passed < measured) return;
    const bool isTooSlow = slow * 2 > frames; // one long frame, in which something loads, doesn't count
    const double perSecond = frames / passed;
    begin = realTimeExact();
    frames = slow = 0;
    const int level = Graphics::quality();
    if (!isTooSlow || level == 0 || PlayerPrefsScript::HasKey("QualityLevel")) return;
    log::info("AutoQuality: {0:F1} frames a second, from level {1} to {2}", perSecond, level, level - 1);
    PlayerPrefsScript::SetInt("FoundQuality", level - 1);
    Graphics::setQuality(level - 1);
    Wait();
}

REGISTER(AutoQuality, Component) {}

} // namespace game
