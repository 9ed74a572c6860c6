/*
 * Lets a tester steer a battle by hand: it gathers the units by tag, points the camera at one of
 * them and turns buttons into attacks, hits and skills. onCreated() fills both lists, and
 * onStarted() then aims the camera, so it needs the lists to be ready. The buttons act on the
 * current player and on the first monster. Hits are sent straight to the player's unit as
 * messages, without waiting for a monster to attack.
 */
#include "client/check/TestCenter.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterStatInfo.h"
#include "client/settings/ServerInfo.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/DebugOverlay.h"

namespace game {

// A negative index turns into a huge size_t, so the single comparison rejects it along with
// indices past the end. An empty list gives null.
static Object* at(const std::vector<Ref<Object>>& objects, int index) {
    const auto place = static_cast<size_t>(index);
    return place < objects.size() ? objects[place].get() : nullptr;
}

void TestCenter::onCreated() {
    if (auto* battle = object().component<Battle>()) {
        battle->testCenter = true;
        // The callback sits in a static member and can outlive this component, so it holds a Ref
        // and tests it at each call.
        Battle::testedUnit = [self = Ref<TestCenter>(this)] { return self ? self->CurPlayer() : nullptr; };
    }
    for (Name tag : {names::Player, names::Monster}) {
        SetTestPlayers(tag);
        for (Object& object : objectsWithTag(tag)) (tag == names::Player ? players : monsters).emplace_back(object);
    }
}
void TestCenter::onStarted() { SetCamera(curPlayer); }

void TestCenter::SetTestPlayers(Name tag) {
    eachUnit(tag, [](PlayerController& unit) { unit.bIgnoreCollider = true; });
}

// ---- The camera ----

Object* TestCenter::CurPlayer() const { return at(players, curPlayer); }

// Does not change curPlayer. The target comes from `index`, but the impact time goes to the
// current player, so the callers here set curPlayer first and both concern the same unit.
void TestCenter::SetCamera(int index) {
    Object* player = at(players, index);
    if (Camera* camera = UtilFunctions::GetMainCamera(); camera && player) camera->object().send("SetTarget", player);
    if (Object* current = CurPlayer()) current->send("SetImpactTime", 0.3f);
}

// An object that is not in `players` leaves the selection and the camera as they are.
void TestCenter::SetCurPlayer(Object& player) {
    const auto found = std::ranges::find(players, Ref<Object>(player));
    if (found == players.end()) return;
    curPlayer = static_cast<int>(found - players.begin());
    SetCamera(curPlayer);
}

void TestCenter::NextPlayer() {
    if (players.empty()) return;
    // Wraps around: with three players the index goes 0, 1, 2, 0. The check above prevents a
    // remainder by zero.
    curPlayer = (curPlayer + 1) % static_cast<int>(players.size());
    SetCamera(curPlayer);
}

// ---- The buttons ----

void TestCenter::Hit(HitInfo::DamageType type, int damage) {
    // Both sides must be present; with no monster in the list, the hit buttons do nothing.
    PlayerController *unit = unitOf(CurPlayer()), *monster = unitOf(at(monsters, 0));
    if (!unit || !monster) return;
    HitInfo hit(monster, unit, damage);
    hit.Type = type;
    unit->object().send("OnHit", hit);
}

static void approach(Object* attacker, Object* target) {
    PlayerController* unit = unitOf(attacker);
    // MoveTarget() supplies the state that the unit then enters.
    if (unit && target) unit->SetState(unit->MoveTarget(target));
}

// Casts the unit's next skill, even if the skill is not charged yet.
void TestCenter::Cast(PlayerController& unit) {
    if (unit.skills.empty()) return;
    // The counter is shared by all units and is not reset when the player changes. With three
    // skills, counts 0 to 3 pick skills 0, 1, 2 and 0.
    Skill* skill = unit.skills[static_cast<size_t>(casts++) % unit.skills.size()].get();
    if (!skill) return;
    skill->ForceMaxSkillCost();
    skill->DoSkill(true);
}

void TestCenter::onFrame() {
    if (!ServerInfo::Current().DevMode) return;
    // The button positions below are given for this layout, so it is set before the first button.
    DebugOverlay::layout(1280, 720);
    auto pressed = [](float x, float y, const char* text) { return DebugOverlay::button({x, y, 80, 50}, text); };
    Object *player = CurPlayer(), *monster = at(monsters, 0);
    PlayerController* unit = unitOf(player);
    if (pressed(200, 10, "ATTACK")) approach(player, monster);
    if (pressed(290, 10, "DAMAGE")) approach(monster, player);
    if (pressed(380, 10, "CRUSH")) approach(monster, player);
    if (pressed(290, 60, "FDAMAGE")) Hit(HitInfo::DamageType::Hit);
    if (pressed(380, 60, "FCRUSH")) Hit(HitInfo::DamageType::Crush);
    if (pressed(470, 10, "FLY_DMG")) Hit(HitInfo::DamageType::FlyDamage);
    // pressed() stands before the test of `unit`, so the button is still drawn when there is no
    // unit.
    if (pressed(560, 10, "STUN") && unit) {
        player->send("OnGroggy", 4.0f);
        Hit(HitInfo::DamageType::Hit);
    }
    if (pressed(650, 10, "SKILL") && unit) Cast(*unit);
    if (pressed(740, 10, "DIE") && unit && unit->characterInfo) {
        // With 1 HP left, the hit of 1 below is enough.
        unit->characterInfo->HP = 1;
        Hit(HitInfo::DamageType::Hit, 1);
    }
}

REGISTER(TestCenter, Component) {
    FIELDS(curPlayer);
    OPERATIONS(SetTestPlayers, SetCurPlayer, NextPlayer, SetCamera);
}

} // namespace game
