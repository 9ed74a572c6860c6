#include "engine/core/Application.h"

#include <utility>

#include "engine/core/WorldState.h"

namespace engine {

using inner::state;

bool Application::isPaused() { return state().paused; }
bool Application::isInFront() { return !state().paused && state().focused; }
bool Application::isLeft() { return state().used && !isInFront(); }
void Application::noteUse() { state().used = true; }

void Application::setCloseQuestion(bool (*ask)()) { state().closeQuestion = ask; }

// A double click or a held key closes the window again before anybody can have read the question. Seconds are those of
// frames, so a long one that opens the question does not count as time to read it.
void Application::close() {
    constexpr double shortest = 1;
    bool isAsked = false;
    if (state().closeQuestion)
        inner::guarded("The question before closing", [&] { isAsked = state().closeQuestion(); });
    const double pause = std::exchange(state().sinceClose, 0.0);
    if (!isAsked && pause >= shortest) World::quit();
}

} // namespace engine
