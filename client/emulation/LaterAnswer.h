#pragma once

#include "client/Game.h"
#include "engine/base/DateTime.h"

namespace game {

// When another player or a guild answers a request of the player, and how. It comes within minutes. Both follow from who was
// asked and when, so that every look finds the same, and another try can end differently:
//
//     const LaterAnswer answer(guild->id, guild->join_request_date);
//     if (answer.HasCome()) answer.isYes ? Enter(guild) : TellRefusal(guild);
class LaterAnswer {
public:
    LaterAnswer(int64_t asked, DateTime since);
    bool HasCome() const;

    bool isYes; // two of three are

private:
    DateTime since, when;
};

} // namespace game
