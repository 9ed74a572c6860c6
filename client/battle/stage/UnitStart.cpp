// How a unit comes into a battle, and from one zone into the next.
#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/minds/Regrouping.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/statuses/Modifier.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle/units/LeaderScript.h"
#include "client/battle/units/MoveManager.h"
#include "client/battle/units/PassiveScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/SpecialUnits.h"
#include "client/model/BattleKind.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Steps.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// ---- Creation ----

// If the party comes from another zone, its heroes replace those of this scene, which remove themselves here.
void PlayerController::onCreated() {
    liveInSteps(object());
    const Battle* battle = battleScript();
    if (object().tag() != names::Player || bDontDestroyOnLoad || !characterInfo) return;
    // Units that appear during the fight, such as the next hero against the world boss, must not
    // be taken for doubles.
    if (battle && (battle->testCenter || battle->IsPlaying())) return;
    bool sawKept = false;
    PlayerController* twin = nullptr;
    // A twin has the same place and the same No. The search also notes whether any kept hero is
    // present, which matters for heroes without a twin.
    eachUnit(names::Player, [&](PlayerController& other) {
        if (&other == this || twin || !other.characterInfo) return;
        sawKept |= other.bDontDestroyOnLoad;
        if (other.characterInfo->PLACE_INDEX == characterInfo->PLACE_INDEX &&
            other.characterInfo->No == characterInfo->No)
            twin = &other;
    });
    // Without a twin, this hero still has to go if a kept party is here. If heroes for places 0
    // and 2 arrive and the scene holds 0, 1 and 2, number 1 finds no twin but would be an extra
    // member.
    if (!twin && !sawKept) return;
    // The twin takes over the spot that this scene meant for the hero.
    if (twin) {
        twin->transform().setPosition(transform().position());
        twin->transform().setRotation(transform().rotation());
    }
    if (Battle* current = battleScript()) current->RemovePlayer(&object());
    object().destroy();
}

// bSaveDontDestroyOnLoad stays true once set, so the object is registered with the session only
// once. Switching off clears just the first flag; OnBattleInitialize then destroys the hero.
void PlayerController::SetDontDestroyOnLoad(bool enable) {
    bDontDestroyOnLoad = enable;
    if (enable && !std::exchange(bSaveDontDestroyOnLoad, true)) UtilFunctions::KeepInSession(object());
}

// A character without stats, as in the lobby, has no AI and only stands there.
void PlayerController::onStarted() {
    if (!characterInfo) return;
    // A failure is logged and the AI starts all the same, so one broken unit does not stop the
    // others.
    try {
        Initialize();
    } catch (...) {
        log::exception(format("Initialize of \"{0}\"", object().name()));
    }
    start(AI());
}

// ---- Initialisation ----

static int aggroOf(JOB_TYPE job) {
    switch (job) {
        case JOB_TYPE::Healer: return 3;
        case JOB_TYPE::Support: return 4;
        case JOB_TYPE::Ranged: return 5;
        case JOB_TYPE::Melee: return 6;
        case JOB_TYPE::Tanker:
        case JOB_TYPE::Boss: return 7;
        default: return 1;
    }
}

// Lengthens the capsule so that it has its full width down to the ground.
static void lengthen(CapsuleCollider& body) {
    // With centre 1, height 2 and radius 0.3 the capsule ends at 0, but has its full width only
    // from 0.3 up. It becomes 2.3 high with its centre at 0.85: the top stays at 2 and the lower
    // end moves to -0.3. A second call then finds nothing missing, which matters because
    // Initialize can run again.
    const float missing = body.centre.y - body.height * 0.5f + body.radius;
    if (missing <= 0) return;
    body.height += missing;
    body.centre.y -= missing / 2;
}

// Raises the unit's stats by the leader skills of its side. Against the world boss, only its own party's leader counts.
static void applyLeaders(PlayerController& unit, const EnterBattleInfo& info, const Battle& battle) {
    LeaderScript::ApplyLeaderSkillInfo totals;
    const int party = unit.characterInfo->partyIndex;
    // Later parties read their leader's buff from the battle info, so it counts even if that
    // leader is not on the field. Both the job and the property must match. Party 0 goes on to the
    // search below.
    if (info.world == WORLD_TYPE::WORLDBOSS && party >= 1) {
        auto* buff = info.partyBuffInfo.find(party);
        if (!buff || !LeaderScript::IsJob(unit.characterInfo->Job, buff->JobFlags) ||
            !LeaderScript::IsProperty(unit.characterInfo->Type, buff->PropertyFlags))
            return;
        LeaderScript::ApplyLeaderBuff(unit, totals, buff->Type, buff->Amount);
        return totals.Apply(unit);
    }
    std::vector<LeaderScript*> leaders;
    auto collect = [&](Object* object) {
        PlayerController* leader = unitOf(object);
        // A leader who is dead at this moment gives nothing, nor does a disabled leader skill.
        if (!leader || !leader->Leader || leader->IsDead()) return;
        for (auto* skill : object->all<LeaderScript>())
            if (skill->isEnabled()) leaders.push_back(skill);
    };
    const Name side = unit.object().tag();
    auto& fixed = side == names::Player ? battle.Players() : battle.Monsters();
    // The arena attack uses the battle's own lists once they are filled; otherwise the units are
    // found by their tag.
    if (info.world == WORLD_TYPE::ARENA_OFFENSE && !fixed.empty())
        for (auto& object : fixed) collect(object.get());
    else
        for (Object& object : objectsWithTag(side)) collect(&object);
    if (leaders.empty()) return;
    // The leaders first add up their shares in the totals, which are then applied to the unit in
    // one go.
    for (auto* leader : leaders) leader->Apply(unit, totals);
    totals.Apply(unit);
}

// Null means that the unit gets no marker. The order of the tests matters: a boss without a marker
// template of its own falls through to the usual enemy marker, never to the elite one. A missing
// "beyond" variant is replaced by the usual one.
static Object* markerTemplate(const PlayerController& unit, const BattleDisplay& hud) {
    auto either = [&](const Ref<Object>& usual, const Ref<Object>& beyond) {
        return unit.bBeyond() && beyond ? beyond.get() : usual.get();
    };
    if (unit.object().tag() != names::Monster) return either(hud.allyMarkerPrefab, hud.allyMarkerPrefab_beyond);
    auto* ai = unit.object().component<AI_Base>();
    if (ai && ai->DisableMarker) return nullptr;
    if (unit.Boss && hud.bossMarkerPrefab) return hud.bossMarkerPrefab.get();
    if (!unit.Boss && ai && hud.eliteEnemyMarkerPrefab) return hud.eliteEnemyMarkerPrefab.get();
    return either(hud.enemyMarkerPrefab, hud.enemyMarkerPrefab_beyond);
}

static void addMarker(PlayerController& unit) {
    Object* source = markerTemplate(unit, *unit.hud);
    if (source) {
        Object& marker = clone(*source, unit.object());
        marker.setName("Marker");
        // The marker grows with the radius, its particles with the diameter: a radius of 1.5 gives
        // 1.5 times the scale and three times the particle size.
        marker.transform().setLocalScale(source->transform().localScale() * unit.move_radius());
        for (auto* particles : marker.allBelow<ParticleSystem>(Hidden::Include))
            particles->startSize *= unit.move_radius() * 2;
        unit.Marker = marker;
    }
    Battle* battle = unit.battleScript();
    // Gives the condition to units that arrive after the zone has set it.
    if (battle && battle->eFloorCondition != BATTLE_FLOOR_CONDITION::NONE)
        unit.SetFloorCondition(battle->eFloorCondition);
    unit.hud->object().send("OnNewCharacter", &unit);
}

// Sets the start position, the rotation and the first state.
static void enterTheGround(PlayerController& unit, Battle* battle) {
    const Name side = unit.object().tag();
    const bool isArena = Battle::ArenaMode();
    // Units that join a running fight stay where they were put. Before the fight they move to
    // their place, if one is found. Arena places count from 1, so PLACE_INDEX 0 belongs to place
    // 1.
    if (battle && !battle->IsPlaying()) {
        const int place = unit.characterInfo->PLACE_INDEX + 1;
        Ref<Object> there;
        if (side == names::Player) there = startOf(unit);
        else if (isArena) there = battle->arena_placemap.valueOr(place, nullptr);
        if (there) unit.transform().setPosition(there->transform().position());
    }
    // Recorded before heroes are moved back further down, as this is the spot they have to reach.
    unit.StartPosition = unit.transform().position();
    unit.StartRotation = unit.transform().rotation();
    if (side == names::Player)
        unit.StartRotation =
            Quaternion::euler(0, !battle || !Battle::BATTLE_INFO() || battle->bSideView ? 90.0f : 0.0f, 0);
    else if (isArena) unit.StartRotation = Quaternion::euler(0, -90, 0);
    unit.SetRotation(unit.StartRotation);

    if (battle && battle->testCenter) return unit.SetState(unit.WaitMyTurn());
    // ignoreStartPosition leaves the unit idle on its spot. OnBattleInitialize clears the flag, so
    // that a later Initialize gets past this line.
    if (!battle || battle->TestGame || unit.ignoreStartPosition) return unit.SetState(unit.Idle());
    if (side != names::Player) return unit.SetState(unit.WaitAllReady());
    // Heroes start two units behind their place and walk up to it. With a rotation of 0 and a
    // StartPosition at z = 5, the hero is put at z = 3; StartPosition itself does not change.
    unit.transform().setPosition(unit.StartPosition + unit.StartRotation * Vector3{0, 0, -2});
    unit.SetState(unit.BackToStart());
    for (auto& skill : unit.skills)
        if (skill) unit.object().send(skill->IsPlaying() ? Name("OnSkillCancel") : Name("OnSkillStop"));
    unit.bStartWalking = true;
}

// Adds the unit to the battle statistics. In the first zone, except in raids, it also gets its full health.
static void enterTheBattle(PlayerController& unit) {
    const bool isHero = unit.object().tag() == names::Player;
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (isHero && info && info->Act == 0 && info->world == WORLD_TYPE::DUNGEON) unit.bTutorialUndead = true;
    // A unit with an owner's report id is counted under that id and gets no entry of its own.
    // Other monsters take the next lower number from a shared counter, which keeps two of the same
    // kind apart.
    if (unit.characterInfo->OwenrReportID != 0) {
        unit.MyReportID = unit.characterInfo->OwenrReportID;
    } else {
        unit.MyReportID = isHero ? unit.characterInfo->Id : --Battle::mobCreateID;
        if (auto* report = BattleReportTableScript::Instance())
            report->AddData(unit.ReportID(), unit.characterInfo.get(), isHero);
    }
    // From the second zone on, health and buffs are left as they are, so a party carries its
    // wounds along.
    if (Battle::Zone != 1 || !info || kindOf(info->world).isRaid()) return;
    // Done before HPMaximum is read, so that any change to the maximum is part of the starting
    // health.
    unit.RemoveActiveBuff(true, 100);
    unit.RemoveActiveBuff(false, 100);
    unit.characterInfo->HP = unit.characterInfo->HPMaximum;
}

// Runs at the start and, for heroes kept between zones, again in each OnBattleInitialize. Each
// step must therefore bear repeating: lists are cleared before they are filled, and leaderApplied
// and Marker guard what may happen only once.
void PlayerController::Initialize() {
    SetStayMode(false);
    if (auto* order = object().component<StandingOrder>()) order->BeginZone();
    AggroValue = aggroOf(characterInfo->Job);
    if (hasRule(characterInfo->No, NeverHealer)) heroSpecialInfo = 1;
    ImmuneFlags |= GameDataTable::Instance().GetHeroImmune(characterInfo->No);
    skills.clear();
    for (auto* skill : object().all<Skill>()) skills.emplace_back(skill);
    animator = object().component<Animator>();
    skinCollider = object().component<CapsuleCollider>();
    if (skinCollider) {
        // The top of the capsule plus a margin of 0.7, scaled: centre 1, height 2 and scale 1.5
        // give 4.05.
        skinHeight = (skinCollider->centre.y + skinCollider->height * 0.5f + 0.7f) * transform().scale().y;
        lengthen(*skinCollider);
    }
    const EnterBattleInfo* info = UtilFunctions::GetBattleInfo();
    if (!info) return; // a character outside of battles needs no state

    Battle* battle = battleScript();
    // Leader skills and passives raise the stats, so a kept hero must not receive them again in
    // the next zone.
    if (battle && !battle->LEVEL_ENDED() && !leaderApplied) {
        if (!summon_NoLeaderBuff) {
            modifiers.clear();
            applyLeaders(*this, *info, *battle);
        }
        // Only the first enabled passive is set up. It gets the party number for later parties
        // against the world boss, and 0 in all other cases.
        for (auto* passive : object().all<PassiveScript>())
            if (passive->isEnabled()) {
                const int party = characterInfo->partyIndex;
                passive->Initialize(info->world == WORLD_TYPE::WORLDBOSS && party >= 1 ? party : 0);
                break;
            }
        leaderApplied = true;
    }
    MoveInitialize();
    animSpeed = 1;
    Object* screen = UtilFunctions::GetUIRoot();
    hud = screen ? screen->component<BattleDisplay>() : nullptr;
    if (hud && !Marker) addMarker(*this);
    enterTheGround(*this, battle);

    bBackToEndComplete = bReserveBackToEnd = false;
    dotDamageTime = dotHealTime = MoveAccumulate = 0;
    if (battle) {
        // The manager sits on the battle's object, so a kept hero has to look it up and register
        // again in each zone.
        moveManager = battle->object().component<MoveManager>();
        if (moveManager) moveManager->RegistMoveActor(*this);
        enterTheBattle(*this);
    }
    curAttackCountMotion = -1;
    attackCountMotion = static_cast<float>(roundToInt(attackCountMotion));
    // Stays unset if the function returned early for want of battle info, or if a step above
    // threw.
    bInit = true;
}

// Concerns heroes and, in battles between players, their opponents; other monsters are left alone.
void PlayerController::OnBattleInitialize() {
    const EnterBattleInfo* info = UtilFunctions::GetBattleInfo();
    if (!info) return;
    const bool isOpponent = object().tag() == names::Monster &&
                            (info->world == WORLD_TYPE::ARENA_OFFENSE || info->world == WORLD_TYPE::FRIEND_BATTLE ||
                             info->world == WORLD_TYPE::ARENATWO);
    if (object().tag() != names::Player && !isOpponent) return;
    // The flag has to be cleared before Initialize below, or enterTheGround would leave the hero
    // idle instead of letting it walk in.
    if (std::exchange(ignoreStartPosition, false)) transform().setPosition(StartPosition);
    // Kept heroes drop the pose of the last zone and are set up anew. Those kept once but released
    // since then destroy themselves. Heroes that were never kept need nothing here, as onStarted
    // initialises them.
    if (bDontDestroyOnLoad) {
        if (animator) {
            animator->set(names::Victory, false);
            animator->set(names::Move, false);
            animator->play("Idle");
        }
        Initialize();
    } else if (bSaveDontDestroyOnLoad) object().destroy();
}

} // namespace game
