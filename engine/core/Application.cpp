#include "engine/core/Application.h"

#include "engine/core/WorldState.h"

namespace engine {

using inner::state;

bool Application::isPaused() { return state().paused; }
bool Application::isLeft() { return state().used && (state().paused || !state().focused); }
void Application::noteUse() { state().used = true; }

void Application::setCloseQuestion(bool (*ask)()) { state().closeQuestion = ask; }

void Application::close() {
    bool isAsked = false;
    if (state().closeQuestion)
        inner::guarded("The question before closing", [&] { isAsked = state().closeQuestion(); });
    if (!isAsked) World::quit();
}

} // namespace engine
