#include "client/model/PlayerSession.h"

#include "engine/core/World.h"

namespace game {

static int number = 0;

int PlayerSession::Number() { return number; }

void PlayerSession::End() {
    number++;
    for (const SessionState* state : SessionState::all()) state->end();
}

static const bool forgets = (World::addReset(&PlayerSession::End), true);

} // namespace game
