#include "client/battle/units/Leaderless.h"

#include <algorithm>
#include <functional>

#include "client/battle/Units.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/LeftAlone.h"
#include "client/places/PlaceGround.h"
#include "engine/motion/Animator.h"

namespace game {

static void frighten(PlayerController& unit) {
    constexpr float longest = 9; // seconds; the monster is gone before the fear ends
    unit.ActiveStatus(&unit, EffectType::Fear, 1, longest, {.isSilent = true});
}

void Leaderless::Follow(PlayerController& fallen, float seconds) {
    leader = fallen;
    runsAt = battleTime();
    goneAt = runsAt + seconds;
    frighten(*unitOf(&object()));
}

Routine Leaderless::GoHome() {
    constexpr float haste = 1.7f;
    const Ref<PlayerController> unit = unitOf(&object());
    const Object* enemy = unit->FindNearestEnemy();
    const Vector3 here = unit->LandPosition(), way = enemy ? here - enemy->transform().position() : here;
    const Vector3 along = Vector3{way.x, 0, way.z}.normalized();
    unit->IsFallDown = unit->bMoveState = false;
    if (unit->animator) unit->animator->set(names::Move, false);
    while (battleTime() < runsAt) co_await nextFrame();
    if (!words.empty()) UnitWords::say(*unit, std::exchange(words, {}));
    unit->ManualDeltaPositionMode = true; // the usual movement would stop the unit at the edge of the ground
    if (unit->animator) {
        unit->animator->set(names::Move, true);
        unit->animator->play("Run");
    }
    unit->SetRotation(here + along);
    unit->animSpeed = haste;
    runs = true;
    while (unit->animator) {
        Vector3 next = unit->transform().position() + along * unit->animator->moved().length();
        next.y = std::max(next.y, PlaceGround::highestAt(next)); // beyond the battlefield the terrain can be higher
        unit->transform().setPosition(next);
        co_await nextFrame();
    }
}

void Leaderless::onPhysicsStep() {
    constexpr float shrinkTime = 0.3f; // seconds in which the monster gets smaller, as if it was far away
    PlayerController* unit = unitOf(&object());
    if (unit->IsDead()) return;
    if (!unit->Has(EffectType::Fear)) frighten(*unit); // repeated, since a stronger status such as Frost prevents fear
    const float left = goneAt - battleTime();
    if (runs && left < shrinkTime) {
        if (size == 0) {
            size = unit->transform().localScale().x;
            unit->OnInvisible(2 * shrinkTime); // hides its health bar, which would not shrink
            for (auto& [type, sign] : unit->EffectStatus)
                if (sign) sign->hide();
        }
        unit->transform().setLocalScale(Vector3::one() * (size * std::max(left / shrinkTime, 0.05f)));
    }
    if (left > 0) return;
    if (auto* looks = object().component<UnitEffects>(); looks && runs) looks->ShowMesh(false);
    unit->characterInfo->HP = 0;
    unit->SetState(unit->Hit(HitInfo(leader, unit, 0)));
}

bool runsHome(const PlayerController& monster) { return monster.object().component<Leaderless>(); }

bool isLeftAlone(const PlayerController& monster) {
    return monster.Goldencat || monster.object().component<LeftAlone>();
}

// While the player watches the death in close-up, the other monsters wait, so that he sees them run afterwards. The
// farthest one says why they run, since a speech bubble beside the dead unit would seem to belong to it.
void letRun(std::vector<PlayerController*> others, PlayerController& fallen, bool isFilmed, float seconds,
            float interval, std::string words) {
    constexpr float closeUp = 1.45f;
    std::ranges::sort(others, std::greater(), [&](const PlayerController* other) {
        return distance(other->LandPosition(), fallen.LandPosition());
    });
    for (PlayerController* other : others) {
        auto& runner = other->object().add<Leaderless>();
        runner.Follow(fallen, seconds);
        runner.Say(std::exchange(words, {}));
        if (isFilmed) runner.Wait(closeUp);
        seconds += interval;
    }
}

REGISTER(Leaderless, Component) {}

} // namespace game
