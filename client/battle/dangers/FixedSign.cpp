#include "client/battle/dangers/FixedSign.h"

#include <algorithm>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/GuideWords.h"
#include "client/battle/signs/UnitWords.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"

namespace game {

void FixedSign::Read(std::string_view text) {
    const auto parts = split(text, ':');
    const auto read = [&]<class Word>(size_t place, Word& word) {
        if (place >= parts.size()) return;
        if (const auto known = tryEnum<Word>(parts[place])) word = *known;
        else log::warning("The sign \"{0}\" has an unknown part: {1}", text, parts[place]);
    };
    icon = parts[0];
    read(1, meaning);
    read(2, trait);
}

static bool standsInFront(const PlayerController& unit) { return unit.characterInfo->Job > JOB_TYPE::Support; }

bool FixedSign::IsOver() const {
    // The sign ends when heroes of the front row have fought the monster for this many seconds.
    constexpr float longest = 1.5f;
    if (trait == Trait::Wakes) return !findAny<Sleeper>();
    return trait == Trait::Creeps && (isCaught || secondsMet > longest);
}

// Chooses the hero whom an arriving monster will attack: the nearest one of the back row. The tutorial names this hero
// as soon as the monster's sign is visible.
void FixedSign::ChooseVictim(PlayerController& unit) {
    if (unit.StateName() != "FirstGoInside" || isOutside(unit) || unit.attackTarget) return;
    const auto far = [&](const PlayerController& hero) { return distance(hero.LandPosition(), unit.LandPosition()); };
    PlayerController* victim = nullptr;
    eachUnit(unit.EnemyTag(), [&](PlayerController& hero) {
        if (hero.IsDead() || hero.IsInvisible() || standsInFront(hero)) return;
        if (!victim || far(hero) < far(*victim)) victim = &hero;
    });
    if (victim) unit.attackTarget = victim->object();
}

// Lets one of the sneaking monsters name its victim when it is near him.
void FixedSign::Whisper(PlayerController& unit) {
    constexpr float near = 5; // metres
    if (!unit.InGround()) return;
    const PlayerController* victim = unitOf(unit.WantedTarget());
    if (hasWhispered || !victim || victim->object().tag() != unit.EnemyTag() || standsInFront(*victim)) return;
    if (distance(victim->LandPosition(), unit.LandPosition()) > near) return;
    hasWhispered = unit.HPRate() < 1;
    eachUnit(unit.EnemyTag(),
             [&](const PlayerController& hero) { hasWhispered |= !hero.IsDead() && hero.WantedTarget() == &object(); });
    eachUnit(unit.MemberTag(), [&](const PlayerController& other) {
        const auto* sign = other.IsDead() ? nullptr : other.object().component<FixedSign>();
        hasWhispered |= sign && sign->hasWhispered;
    });
    if (std::exchange(hasWhispered, true)) return;
    UnitWords::say(unit, localized("Text_Battle_Creeps", localized(victim->characterInfo->NAME)));
}

void FixedSign::onPhysicsStep() {
    PlayerController* unit = unitOf(&object());
    if (meaning != UnitSign::Meaning::First || !unit || unit->IsDead()) return;
    if (isCaught) return;
    const bool creeps = trait == Trait::Creeps;
    if (creeps) {
        ChooseVictim(*unit);
        Whisper(*unit);
    }
    const PlayerController* victim = unitOf(unit->attackTarget.get());
    bool isMet = unit->Attacking && victim && standsInFront(*victim);
    PlayerController* sent = nullptr; // the hero whom the player has sent to the monster; null: nobody
    eachUnit(unit->EnemyTag(), [&](PlayerController& enemy) {
        if (!enemy.Attacking || enemy.attackTarget.get() != &object()) return;
        isMet |= standsInFront(enemy);
        if (wasSentTo(enemy, *unit)) sent = &enemy;
    });
    if (isMet) secondsMet += stepLength();
    isCaught = sent;
    if (!isCaught) return;
    UnitWords::say(*unit, localized(creeps ? "Text_Battle_Caught" : "Text_Battle_Picked"));
    if (creeps) unit->OnAggro(&sent->object()); // the monster turns to this hero, and spares its victim
}

static const UnitSigns fixed([](const PlayerController& unit) -> std::optional<UnitSign> {
    const auto* sign = unit.object().component<FixedSign>();
    if (!sign || sign->IsOver()) return {};
    const auto* ai = sign->trait == FixedSign::Trait::Wakes ? unit.object().component<AI_Base>() : nullptr;
    return UnitSign{.icon = sign->icon,
                    .meaning = sign->meaning,
                    .ready = ai ? std::optional(ai->SkillReadyAmount()) : std::nullopt,
                    .rank = 3};
});

// ---- The tutorial ----

static bool isShown(const FixedSign& sign, const PlayerController& unit) {
    return std::ranges::any_of(UnitSign::Of(unit), [&](auto& shown) { return shown.icon == sign.icon; });
}

static bool comesFromBehind(const PlayerController& foe) {
    const PlayerController* hero = unitOf(foe.WantedTarget());
    const auto* sign = foe.object().component<FixedSign>();
    if (!hero || !isThere(*hero) || !sign || sign->trait != FixedSign::Trait::Creeps || !isShown(*sign, foe))
        return false;
    if (isTaunted(foe)) return false; // a taunt has drawn the monster to this hero, so it isn't sneaking up on him
    const Vector3 at = hero->LandPosition();
    // Counts the other living monsters (`others`), and how many of them attack from another side than `foe` (`apart`).
    int others = 0, apart = 0;
    eachUnit(names::Monster, [&](const PlayerController& other) {
        constexpr float sameSide = 0.3f; // cosine: up to 72 degrees apart, two directions are the same side
        if (&other == &foe || other.IsDead()) return;
        others++;
        apart += dot(foe.StartPosition.normalized(), other.StartPosition.normalized()) < sameSide &&
                 (standsInFront(*hero) ||
                  dot((foe.LandPosition() - at).normalized(), (other.LandPosition() - at).normalized()) < sameSide);
    });
    return others > 0 && 2 * apart >= others;
}
static PlayerController* whoComesFromBehind(std::string_view) {
    PlayerController* found = nullptr;
    // Leaves out monsters that are still outside the ground, since their signs aren't shown yet.
    eachUnit(names::Monster, [&](PlayerController& foe) {
        if (!found && !foe.IsDead() && !isOutside(foe) && comesFromBehind(foe)) found = &foe;
    });
    return found;
}
static const DangerSigns words({{"FoeBehind", whoComesFromBehind, nullptr,
                                 DangerSign::HasVictim | DangerSign::IsStrange | DangerSign::EndsWithAim}});

REGISTER(FixedSign, Component) { FIELDS(icon, meaning, trait); }

} // namespace game
