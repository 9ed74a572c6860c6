#pragma once

#include <functional>
#include <tuple>
#include <utility>

#include "client/Game.h"
#include "engine/base/Registered.h"

namespace game {

// The time in which one player is logged in. A session ends with a logout, with the next login, and when the server no
// longer knows its key. Requests that are still running then are stopped.
struct PlayerSession {
    static int Number(); // changes whenever a session ends
    static void End();
};

// Resets what a feature keeps about the player in statics, such as the tab that opens next. This happens at the end of
// each session, and before each test:
//     static const SessionState forgets(currentMenu, IsDefeatResultGo); // both get back the values that they have now
//     static const SessionState ends([] { WorldMapScript::EndVisit(); });
class SessionState : public Registered<SessionState> {
public:
    template <class... Values>
    explicit SessionState(Values&... values)
        : end([&values..., first = std::tuple<Values...>(values...)] { std::tie(values...) = first; }) {}
    explicit SessionState(std::function<void()>&& end) : end(std::move(end)) {}

    const std::function<void()> end;
};

} // namespace game
