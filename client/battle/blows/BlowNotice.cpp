#include "client/battle/blows/BlowNotice.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowOnAll.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/blows/HelpOnTheWay.h"

namespace game {

// As long for the player at any speed of the game.
static float forPlayer(float seconds) { return seconds * (Battle::b2xMode() ? Battle::GameSpeed : 1); }
float BlowNotice::Longest() { return forPlayer(3); }
float BlowNotice::Shortest() { return forPlayer(2.5f); }

// "Fight!" stands there when the first foes begin, and the name of a chief when he comes.
static bool isBannerShown(const PlayerController& foe) {
    constexpr float usual = 1.3f, ofChief = 4.2f; // seconds
    bool isShown = false;
    eachUnit(foe.MemberTag(), [&](const PlayerController& other) {
        const auto* ai = other.IsDead() ? nullptr : other.object().component<AI_Base>();
        isShown |= ai && (&other == &foe || other.Boss) && ai->ActsFor() < (other.Boss ? ofChief : usual);
    });
    return isShown;
}
static bool isLesson(const PlayerController& foe) { // the guide holds everybody
    bool isAnybodyFree = false;
    eachUnit(foe.EnemyTag(), [&](const PlayerController& hero) { isAnybodyFree |= !hero.bTutorialControl; });
    return !isAnybodyFree;
}

// Of two heroes whom the same trick takes away, nobody would know which foe means whom.
static bool isFriendAboutTo(const PlayerController& foe, const Skill& blow) {
    bool isAbout = false;
    eachUnit(foe.MemberTag(), [&](const PlayerController& other) {
        const Skill* next = &other == &foe || other.IsKeptFromSkills() ? nullptr : announcedBlow(other);
        isAbout |= next && worstEffect(*next) == worstEffect(blow);
    });
    return isAbout;
}

bool BlowNotice::MayAnnounce(const PlayerController& foe, const Skill& blow) {
    constexpr float patience = 8; // seconds: whoever has just spent his first skill gets it back by then
    const float waits = blow.WaitsForUse();
    if (isBannerShown(foe) || isLesson(foe) || waits == Skill::untilUseful) return false;
    if (endsByHand(blow) && isFriendAboutTo(foe, blow)) return false;
    if (dueAt < 0) dueAt = battleTime();
    if (battleTime() < dueAt + waits) return false;
    if (blow.Certain || blow.LeavesTime()) return true; // who is there can leave
    if (endsByHand(blow) || blow.IsBrewed()) return true; // somebody can be sent to him
    const auto answer = timeToAnswer(foe);
    const float room = std::max(blow.SeenFor(), Longest()) - Shortest();
    return !answer || *answer <= room || battleTime() + *answer - room > dueAt + patience;
}

// A sign that comes now would say that what has thrown him did not stop him.
static bool isThrown(const PlayerController& foe) { return foe.IsFallDown && foe.StateName() == "Hit"; }

void BlowNotice::Wait(const PlayerController& foe, const Skill& blow) {
    if (blow.RemainTime() >= Longest()) return Begin();
    // A blow that has been announced comes. What is for his friends he leaves as soon as it would be in vain.
    const bool isForNobody = blow.Target() == Skill::TargetType::Team && blow.WaitsForUse() == Skill::untilUseful;
    if (foe.IsKeptFromSkills() || isForNobody) givenAt = -1; // the sign would promise nothing
    else if (givenAt < 0) {
        if (isThrown(foe) || awaitsAnswer(foe)) return; // nobody would know what it has stopped
        const bool isAnswerable = (canBeSpoilt(blow) || blow.Certain) && Battle::World() == WORLD_TYPE::DUNGEON &&
                                  foe.object().tag() == names::Monster;
        const bool isSeenBefore = isWarnedOf(blow); // others are seen when they have begun
        if (isAnswerable && ((!isSeenBefore && blow.RemainTime() > 0) || !MayAnnounce(foe, blow))) return;
        givenAt = battleTime();
        least = isAnswerable && isSeenBefore ? Shortest() : 0;
    }
}

bool BlowNotice::IsGiven(const Skill& blow) const { return givenAt >= 0 && blow.castAt <= givenAt; }
float BlowNotice::Left(const Skill& blow) const { return std::max(blow.RemainTime(), givenAt + least - battleTime()); }

void BlowNotice::LeaveTime(float seconds) {
    if (givenAt >= 0) least = std::max(least, battleTime() - givenAt + seconds);
}

} // namespace game
