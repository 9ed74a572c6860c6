#include "client/ui/AutoQuality.h"

#include <algorithm>

#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

namespace game {

static constexpr double grace = 2, measured = 3; // seconds
static constexpr double enough = 0.8;            // of the wanted frames, but never more than 30 a second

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
    frames = 0;
}

void AutoQuality::onFrame() {
    const double passed = realTimeExact() - begin;
    if (passed <= 0) return;
    frames++;
    if (passed < measured) return;
    const double perSecond = frames / passed;
    begin = realTimeExact();
    frames = 0;
    const int level = Graphics::quality();
    if (level == 0 || PlayerPrefsScript::HasKey("QualityLevel")) return;
    if (perSecond >= enough * std::min(World::targetFrameRate(), 30)) return;
    log::info("AutoQuality: {0:F1} frames a second, from level {1} to {2}", perSecond, level, level - 1);
    PlayerPrefsScript::SetInt("FoundQuality", level - 1);
    Graphics::setQuality(level - 1);
    Wait();
}

REGISTER(AutoQuality, Component) {}

} // namespace game
