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

// If the player closes the window twice within a second, the program does not quit: a double click or a held key leaves
// no time to read the question.
void Application::close() {
    constexpr double shortest = 1;
    bool isAsked = false;
    if (state().closeQuestion)
        inner::guarded("The question before closing", [&] { isAsked = state().closeQuestion(); });
    const double pause = std::exchange(state().sinceClose, 0.0);
    if (!isAsked && pause >= shortest) World::quit();
}

} // namespace engine
