#include "client/battle/blows/Debut.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/LeftAlone.h"

namespace game {

void Debut::Hurry() {
    auto* ai = object().component<AI_Base>();
    const Skill* next = ai ? ai->NextSkill() : nullptr;
    if (hasHurried || !next || unitOf(&object())->Boss) return; // bosses live long enough to cast by themselves
    hasHurried = true;
    ai->HurryNextSkill(1);
}

bool Debut::HasActed() const {
    constexpr float byItself = 4; // seconds until the player has seen enough of a monster without skills
    const auto skills = object().all<Skill>();
    if (!object().component<AI_Base>() || skills.empty()) return battleTime() - since > byItself;
    return std::ranges::any_of(skills,
                               [&](const Skill* skill) { return skill->castAt >= since && skill->HasShownAll(); });
}

bool endsByHand(const Skill& trick) {
    const StatusKind& kind = StatusKind::Of(worstEffect(trick));
    return !trick.IsBrewed() && (kind.endsWithCaster || kind.endsByTouch || kind.endsByFriend);
}

bool showsNewTrick(const PlayerController& foe) {
    const auto* debut = foe.object().component<Debut>();
    return debut && debut->Now() == Debut::State::Waits;
}

bool isSurprise(const Skill& trick) {
    return trick.owner && (trick.owner->Boss || showsNewTrick(*trick.owner)) && endsByHand(trick);
}

void Debut::onPhysicsStep() {
    const PlayerController* unit = unitOf(&object());
    const Battle* battle = Battle::Current();
    if (state != State::Waits || !unit || unit->IsDead() || !battle || !battle->IsPlaying() || !unit->InGround())
        return;
    if (object().component<LeftAlone>()) return; // a sleeping monster's debut begins only when it wakes
    if (since == 0) since = battleTime();
    Hurry();
    isAnnounced = std::ranges::any_of(object().all<Skill>(), &Skill::IsBrewing) || announcedBlow(*unit);
    if (HasActed()) state = State::Shown;
}

void Debut::OnSkillCancel() {
    if (state == State::Waits && isAnnounced) state = State::Stopped;
}

REGISTER(Debut, Component) { OPERATIONS(OnSkillCancel); }

} // namespace game
