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

// While the question is open, closing the window again quits only if the previous attempt was at least a second ago: a
// double click or a held key leaves no time to read the question. A frame counts for at most 0.1 s of this second, even
// if opening the question took longer.
void Application::close() {
    constexpr double shortest = 1;
    bool isAsked = false;
    if (state().closeQuestion)
        inner::guarded("The question before closing", [&] { isAsked = state().closeQuestion(); });
    const double pause = std::exchange(state().sinceClose, 0.0);
    if (!isAsked && pause >= shortest) World::quit();
}

} // namespace engine
