#include "client/battle/blows/BlowNotice.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/blows/HelpOnTheWay.h"

namespace game {

// Converts real seconds into battle time, which passes faster in b2xMode().
static float forPlayer(float seconds) { return seconds * (Battle::b2xMode() ? Battle::GameSpeed : 1); }
float BlowNotice::Longest() { return forPlayer(3); }
float BlowNotice::Shortest() { return forPlayer(2.5f); }

// Whether a banner covers the screen: "Fight!" for the first monsters, or the name of a boss who has just come.
static bool isBannerShown(const PlayerController& foe) {
    constexpr float usual = 1.3f, ofBoss = 4.2f; // seconds for which the banner stays
    bool isShown = false;
    eachUnit(foe.MemberTag(), [&](const PlayerController& other) {
        const auto* ai = other.IsDead() ? nullptr : other.object().component<AI_Base>();
        isShown |= ai && (&other == &foe || other.Boss) && ai->ActsFor() < (other.Boss ? ofBoss : usual);
    });
    return isShown;
}
static bool isTutorialStep(const PlayerController& foe) { // the tutorial keeps all heroes from acting
    bool isAnybodyFree = false;
    eachUnit(foe.EnemyTag(), [&](const PlayerController& hero) { isAnybodyFree |= !hero.bTutorialControl; });
    return !isAnybodyFree;
}

// Whether another monster has announced a skill with the same status. If both skills came, the player
// couldn't tell which monster holds which hero.
static bool isAnotherAboutTo(const PlayerController& foe, const Skill& blow) {
    bool isAbout = false;
    eachUnit(foe.MemberTag(), [&](const PlayerController& other) {
        const Skill* next = &other == &foe || other.IsKeptFromSkills() ? nullptr : announcedBlow(other);
        isAbout |= next && worstEffect(*next) == worstEffect(blow);
    });
    return isAbout;
}

bool BlowNotice::MayAnnounce(const PlayerController& foe, const Skill& blow) {
    constexpr float patience = 8; // maximum seconds for which the sign waits until a hero can stop the skill
    const float waits = blow.WaitsForUse();
    if (isBannerShown(foe) || isTutorialStep(foe) || waits == Skill::untilUseful) return false;
    if (endsByHand(blow) && isAnotherAboutTo(foe, blow)) return false;
    if (dueAt < 0) dueAt = battleTime();
    if (battleTime() < dueAt + waits) return false;
    // The sign needn't wait for a hero's skill if nothing can stop the blow, or if the player can react without a
    // skill: by leaving the marked place, by a touch, or by sending a hero.
    if (blow.Certain || blow.LeavesTime()) return true;
    if (endsByHand(blow) || blow.IsBrewed()) return true;
    const auto answer = timeToAnswer(foe);
    const float room = std::max(blow.SeenFor(), Longest()) - Shortest();
    return !answer || *answer <= room || battleTime() + *answer - room > dueAt + patience;
}

// Whether a hit has just knocked the monster down. If a new sign appeared now, the player would think that the hit has
// not stopped the monster's skill.
static bool isThrown(const PlayerController& foe) { return foe.IsFallDown && foe.StateName() == "Hit"; }

void BlowNotice::Update(const PlayerController& foe, const Skill& blow) {
    if (blow.RemainTime() >= Longest()) return Reset();
    // A skill for the monster's allies can become useless after the announcement.
    const bool isUseless = blow.Target() == Skill::TargetType::Team && blow.WaitsForUse() == Skill::untilUseful;
    if (foe.IsKeptFromSkills() || isUseless) givenAt = -1; // removes the sign
    else if (givenAt < 0) {
        if (isThrown(foe) || waitsWithBlow(foe)) return;
        const bool isAnswerable = (canBeSpoilt(blow) || blow.Certain) && Battle::World() == WORLD_TYPE::DUNGEON &&
                                  foe.object().tag() == names::Monster;
        const bool isSeenBefore = isWarnedOf(blow); // whether this kind of skill gets a sign before each cast
        if (isAnswerable && ((!isSeenBefore && blow.RemainTime() > 0) || !MayAnnounce(foe, blow))) return;
        givenAt = battleTime();
        minimum = isAnswerable && isSeenBefore ? Shortest() : 0;
    }
}

bool BlowNotice::IsGiven(const Skill& blow) const { return givenAt >= 0 && blow.castAt <= givenAt; }
float BlowNotice::TimeLeft(const Skill& blow) const {
    return std::max(blow.RemainTime(), givenAt + minimum - battleTime());
}

void BlowNotice::LeaveTime(float seconds) {
    if (givenAt >= 0) minimum = std::max(minimum, battleTime() - givenAt + seconds);
}

} // namespace game
