#include "client/emulation/GuildWork.h"

#include <algorithm>

#include "engine/base/Random.h"

namespace game {

namespace {
// A made-up player's day: he comes online at `begin` and wins a fight every two minutes.
struct Day {
    static constexpr int minutesEach = 2;
    DateTime begin;
    int victories = 0;

    DateTime End() const { return begin.addMinutes(minutesEach * victories); }
    int WonUntil(DateTime time) const {
        return std::clamp(static_cast<int>((time - begin).totalMinutes()) / minutesEach, 0, victories);
    }
};
} // namespace

// Returns how many fights this player wins on a day at most: 5 in guild 0, 10 in guild 1, and so on.
static int maxVictories(int64_t player) {
    const bool isMember = memberAccount(0, 0) <= player && player < callerAccount(0);
    return 5 * (isMember ? static_cast<int>(player - memberAccount(0, 0)) / 100 + 1 : 3);
}

static std::optional<Day> dayOf(int64_t member, DateTime day) {
    Random luck(static_cast<uint64_t>(member) ^ static_cast<uint64_t>(day.date().ticks()));
    if (!luck.chance(0.8f)) return std::nullopt;
    return Day{day.date().addMinutes(luck.range(7 * 60, 21 * 60)), luck.range(1, maxVictories(member) + 1)};
}

std::optional<DateTime> visitOf(int64_t member, DateTime date) {
    const auto day = dayOf(member, date);
    return day ? std::optional(day->begin) : std::nullopt;
}

DateTime lastSeen(int64_t member, DateTime until) {
    constexpr int longest = 14; // days; whoever stays away for longer counts as last seen 14 days ago
    for (int ago = 0; ago < longest; ago++)
        if (const auto day = dayOf(member, until.addDays(-ago)); day && day->begin <= until)
            return std::min(until, day->End());
    return until.addDays(-longest);
}

int workOf(int64_t member, DateTime from, DateTime until) {
    constexpr int pointsEach = 3; // points that a victory brings the guild, the same as in the tables
    int victories = 0;
    if (from >= until) return 0; // the clock was set back
    for (DateTime date = from.date(); date <= until; date = date.addDays(1))
        if (const auto day = dayOf(member, date)) victories += day->WonUntil(until) - day->WonUntil(from);
    return pointsEach * victories;
}

} // namespace game
