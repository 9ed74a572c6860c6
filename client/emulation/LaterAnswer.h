#pragma once

#include "client/Game.h"
#include "engine/base/DateTime.h"

namespace game {

// The answer of another player or a guild to a request, for example to become friends. It comes one to five minutes
// after the request. The time and the answer are computed from who was asked and when: they stay the same however often
// the request is looked at, and a new request can be answered differently.
//
//     const LaterAnswer answer(guild->id, guild->join_request_date);
//     if (answer.HasCome()) answer.isYes ? Enter(guild) : TellRefusal(guild);
class LaterAnswer {
public:
    LaterAnswer(int64_t asked, DateTime since);
    bool HasCome() const;

    bool isYes; // whether the player or guild accepts; the chance is two thirds

private:
    DateTime since, when;
};

} // namespace game
