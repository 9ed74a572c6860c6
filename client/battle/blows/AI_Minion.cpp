#include "client/battle/blows/AI_Minion.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"

namespace game {

void AI_Minion::onPhysicsStep() {
    const Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying() || !Owner || Owner->IsDead()) return;
    LifeTIme -= stepLength();
    if (LifeTIme > 0) return;
    Owner->characterInfo->HP = 0;
    Owner->SetState(Owner->Hit(HitInfo(Owner, Owner, 0)));
}

// A minion casts each of its skills once, beginning with the one that takes longest to charge.
static Ref<Skill> takeNext(std::vector<Ref<Skill>>& skills) {
    size_t best = 0;
    for (size_t i = 1; i < skills.size(); i++)
        if (skills[i]->isEnabled() && skills[i]->RemainTime() > skills[best]->RemainTime()) best = i;
    const Ref<Skill> next = skills[best];
    skills.erase(skills.begin() + static_cast<std::ptrdiff_t>(best));
    return next;
}

Task<> AI_Minion::AI() {
    CurrentSkillIndex = SequenceIndex = -1;
    std::vector<Ref<Skill>> left = Skills;
    for (const Ref<Battle> battle = Battle::Current(); battle && Owner && !Owner->IsDead(); co_await nextFrame()) {
        if (!MayAct() || !Sequence.empty()) continue;
        std::erase(left, nullptr);
        if (left.empty()) break;
        const Ref<Skill> next = takeNext(left);
        co_await PlaySkill(next->Slot, 0, AggroType::None);
    }
}

REGISTER(AI_Minion, AI_Base) { FIELDS(LifeTIme); }

} // namespace game
