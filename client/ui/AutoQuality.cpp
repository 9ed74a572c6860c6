#include "client/ui/AutoQuality.h"

#include <algorithm>
#include <utility>

#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/LoadingProgressScript.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

namespace game {

static constexpr double pauseBefore = 2; // seconds that pass before measuring begins
static constexpr double measuredTime = 3; // seconds that each measurement takes
// Frames are slow if they come at less than this share of the target frame rate. Targets above 30 frames a second are
// treated as 30.
static constexpr float enoughShare = 0.8f;

int AutoQuality::Level() {
    // HasKey comes first: GetInt remembers its default value, which HasKey would then take for the player's choice.
    const bool isChosen = PlayerPrefsScript::HasKey("QualityLevel");
    return PlayerPrefsScript::GetInt(isChosen ? "QualityLevel" : "FoundQuality", Graphics::quality());
}

// Whether the player is in a scene that is fully loaded. While something loads, frames are slow at any quality.
static bool isPlayed() {
    const int scene = currentSceneNumber();
    const bool isTitle = scene == 0 || scene == 1;
    return !isTitle && !isSceneLoading() && LoadingProgressScript::LoadingCount == 0 && !findObject("Loading_PageDoor");
}

void AutoQuality::Begin() {
    Graphics::setQuality(Level());
    if (Graphics::mode() != Graphics::Mode::Window || findAny<AutoQuality>()) return;
    Object& object = World::make("AutoQuality");
    object.keep();
    object.add<AutoQuality>();
}

void AutoQuality::Wait() {
    begin = realTime() + pauseBefore;
    frames = slow = 0;
}

void AutoQuality::SetAway(bool away) {
    isAway = away;
    Wait();
}

void AutoQuality::onFrame() {
    const double passed = realTime() - begin;
    if (isAway) return;
    if (!isPlayed()) return Wait();
    if (passed <= 0) return;
    frames++;
    slow += realFrameTime() * enoughShare * static_cast<float>(std::min(World::targetFrameRate(), 30)) > 1;
    if (passed < measuredTime) return;
    const bool isTooSlow = slow * 2 > frames; // a few slow frames occur at any quality, when something loads
    smooth = slow * 20 > frames ? 0 : smooth + 1;
    const double perSecond = frames / passed;
    begin = realTime();
    frames = slow = 0;
    const int level = Graphics::quality();
    if (PlayerPrefsScript::HasKey("QualityLevel")) return;
    if (isTooSlow && level > 0) {
        // A higher level has just proved too slow: wait longer before the next attempt, or the quality keeps changing.
        if (std::exchange(isTrying, false)) patience *= 4;
        Change(level - 1, perSecond);
    } else if (smooth >= patience) {
        isTrying = level < Graphics::highestQuality;
        if (isTrying) Change(level + 1, perSecond);
    }
}

void AutoQuality::Change(int level, double perSecond) {
    log::info("AutoQuality: {0:F1} frames a second, from level {1} to {2}", perSecond, Graphics::quality(), level);
    PlayerPrefsScript::SetInt("FoundQuality", level);
    Graphics::setQuality(level);
    smooth = 0;
    Wait();
}

REGISTER(AutoQuality, Component) {}

} // namespace game
