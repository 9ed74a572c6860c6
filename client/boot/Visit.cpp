/*
 * Plays the way from the title to the town by running the frames itself, and fails if a stage does
 * not appear or anything is logged as an error, exception or assert.
 */
#include "client/boot/Visit.h"

#include <chrono>
#include <cstdio>
#include <ranges>

#include "client/lobby/WorldMapScript.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/Touches.h"

namespace game {
namespace {

// Null until the "Touch" object exists, is active and has an area below it.
Area* title() {
    Object* button = findObject("Touch");
    return button && button->isActive() ? button->below<Area>() : nullptr;
}

bool isInTown() {
    const WorldMapScript* town = UtilFunctions::GetWorldMapScript();
    return town && town->IsReady();
}

// Runs frames until the condition holds, the game wants to quit or a minute has passed. Each call
// has its own minute, so a visit can take about two.
template <class F>
bool until(F reached) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!reached() && !World::wantsToQuit() && std::chrono::steady_clock::now() < end) World::measuredFrame();
    // Asked again, so that a condition met in the very last frame still counts.
    return reached();
}

} // namespace

bool VisitTown() {
    // Created before the first frame, so that errors during the start are counted too.
    LogCapture log;
    const bool hasTitle = until([] { return title(); });
    // No frame has run since title() was found, so it is still there.
    if (hasTitle) Input::tap(Touches::screenRect(*title()).centre());
    const bool hasTown = hasTitle && until(isInTown);
    if (!hasTown)
        std::fprintf(stderr, "The game does not get %s.\n", hasTitle ? "from the title into the town" : "to its title");
    const int faults = log.count(LogKind::Error) + log.count(LogKind::Exception) + log.count(LogKind::Assert);
    return hasTown && faults == 0; // the log has shown these errors already
}

} // namespace game
