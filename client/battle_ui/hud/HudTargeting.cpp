// Aiming a skill: the player chooses its target. These functions run in this order:
//   1. UIBattleHUD::SetSkillInteraction        opens the choice; called by Skill::Aim
//   2. UIBattleHUD::SelectedSkillInteraction   the player has touched a unit (TargetTouch::Update, OnPressPortrait)
//   3. UIBattleHUD::EndSkillInteraction        passes this unit to the skill, and closes the choice
//   4. Skill::SelectedSkillInteraction         makes the unit the skill's target, and begins the cast
// CancelSkillInteraction closes the choice without a cast.
//
// CurrentSkillInteractionObject is the skill that the player aims. CurrentSkillObject is its caster. The table of names
// in client/README.md explains more of them.
#include <algorithm>
#include <cmath>
#include <functional>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/DamageReflection.h"
#include "client/battle/dangers/SkillHarm.h"
#include "client/battle/orders/MeantTarget.h"
#include "client/battle/signs/BattleCamera.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/SkillTiming.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_view/SkillInteractionPull.h"
#include "client/model/BattleKind.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// ---- The choice of a target ----

Skill* UIBattleHUD::CurrentSkillInteractionObject() const { return aim ? aim->skill.get() : nullptr; }
Object* UIBattleHUD::CurrentSkillObject() const {
    const Skill* skill = CurrentSkillInteractionObject();
    return skill ? &skill->object() : nullptr;
}

bool UIBattleHUD::SetSkillInteraction(Skill& skill) {
    if (CurrentSkillInteractionObject()) return true;
    EndPick();
    aim = Aim{.skill = skill, .hasOpenedItself = false};
    skillSelectionObjects.clear();
    // A skill that needs no target is cast at once. Skill::DoSkill casts such skills itself, but other code could pass
    // one to this function.
    if (skill.Interaction == Skill::InteractionType::None) {
        EndSkillInteraction();
        return true;
    }
    HoldTime();
    SkillInteractionStartTime = realTime();
    targetTouch.Offer(SpawnSkillInteractionUI());
    if (auto* camera = BattleCamera::Main()) camera->StartInteractionMode();
    setShown(SkillCancelButton, true);
    ShowSkillDesc(skill);
    return true;
}

std::vector<Ref<Object>> UIBattleHUD::SpawnSkillInteractionUI() {
    std::vector<Ref<Object>> all;
    if (!skillDragTarget) return all;
    const Skill& skill = *CurrentSkillInteractionObject();
    std::vector<PlayerController*> units = choiceFor(skill);
    for (PlayerController* unit : units) all.emplace_back(unit->object());
    SpawnSkillRange();
    if (skill.Interaction != Skill::InteractionType::Character) return all;
    // Enemies who are still walking in get portraits only if nobody else can be chosen. Otherwise, their portraits
    // would crowd at the edge of the screen.
    const auto isHere = [](PlayerController* unit) {
        return unit->object().tag() == names::Player || isOnField(*unit) || isInPicture(*unit);
    };
    if (std::ranges::any_of(units, isHere)) std::erase_if(units, std::not_fn(isHere));
    PlaceAimTime(units);
    for (PlayerController* unit : units)
        SpawnPortrait(unit->object(), true, tied([this](Object& chosen) { SelectedSkillInteraction(chosen); }));
    return all;
}

// Places the box with the time that is left: above the skill's description, or at the top if it would hide a target.
void UIBattleHUD::PlaceAimTime(const std::vector<PlayerController*>& choice) {
    constexpr float low = 112, high = 8; // screen units from the lower and from the upper edge of the screen
    const Camera* camera = Camera::main();
    auto* place = AimTime ? AimTime->component<Anchors>() : nullptr;
    if (!place || !camera) return;
    const Vector2 corner = UIRoot::sizeFor(object()) / 2;
    const Rect usual{-corner.x, -corner.y + low, 500, 76};
    isTimeAbove = std::ranges::any_of(choice, [&](const PlayerController* unit) {
        return InUnits(figureRect(*camera, *unit)).meets(usual);
    });
    place->lower.reset(), place->upper.reset();
    if (isTimeAbove) place->upper = Vector2{1, -(IsTopTaken() ? topRoom : high)};
    else place->lower = Vector2{0, low};
}

// Called when the player has chosen this unit as the skill's target.
void UIBattleHUD::SelectedSkillInteraction(Object& unit) {
    const Skill* skill = CurrentSkillInteractionObject();
    if (!skill || skill->Interaction != Skill::InteractionType::Character) return;
    skillSelectionObjects.emplace_back(unit);
    SetDestroyPortrait(unit, true, false);
    PlayerPrefsScript::SetInt(StoredKeys::Saw("TARGET"), 1); // the tutorial needn't explain the choice any more
    EndSkillInteraction();
}

void UIBattleHUD::EndSkillInteraction() {
    std::vector<Object*> chosen;
    for (auto& object : skillSelectionObjects)
        if (object) chosen.push_back(object.get());
    const Ref<Skill> skill = CurrentSkillInteractionObject();
    if (skill) skill->SelectedSkillInteraction(chosen); // casts the skill
    CloseChoice();
    ShortenSkillDesc(skill.get());
}

// Replaces the description of the skill, which covers the heroes' plates, by a shorter text.
void UIBattleHUD::ShortenSkillDesc(Skill* skill) {
    const bool isDescribed = SkillInfoPanel && SkillInfoPanel->isShown() && !usualBand;
    if (!isDescribed) return;
    calledForHelpAt = 0; // the description has replaced an earlier call for help
    if (skill && skill->Owner()) ShowSkillDesc(*skill);
    if (!usualBand) HideSkillDesc(); // there is no shorter text
}

void UIBattleHUD::CancelSkillInteraction() {
    CloseChoice();
    HideSkillDesc();
}

void UIBattleHUD::CloseChoice() {
    SetAllDestroyPortraits();
    targetTouch.End();
    EndPull();
    if (Battle* battle = Battle::Current()) battle->SetSlomo(1, 0.1f, true);
    aim.reset();
    EndSkillRange();
    SetChoiceMaterial(false, nullptr);
    if (auto* camera = BattleCamera::Main()) camera->EndInteractionMode();
}

// ---- While the player chooses ----

bool UIBattleHUD::UpdateSkillInteraction() {
    if (!aim) return false;
    const Skill* skill = CurrentSkillInteractionObject();
    PlayerController* caster = skill ? skill->Owner() : nullptr;
    const Battle* battle = Battle::Current();
    if (!caster || caster->IsDead() || (battle && !battle->IsPlaying()) || Battle::IsDecided()) {
        CancelSkillInteraction();
        if (caster && caster->IsDead()) ShowDeadMessage(*caster); // the message was hidden during the choice
        return false;
    }
    HoldTime();
    ShowTimeLeft();
    if (skill->Interaction == Skill::InteractionType::Character) UpdateSkillInteractionTargetPoint();
    if (bSkillInteractionPull) UpdateSkillInteractionPull();
    return true;
}

// Makes time nearly stand still. Has to be called in each frame, since the slow motion ends by itself.
void UIBattleHUD::HoldTime() {
    constexpr float crawl = 0.02f; // speed of the fight: in ten seconds, a walking unit moves by one step
    if (Battle* battle = Battle::Current()) battle->SetSlomo(crawl, 10, false);
}

// Whether the player has to be warned that the skill could wake a sleeping enemy. Enemies who reflect damage have a
// sign that warns of them.
static bool couldWakeAnybody(const Skill& skill, const std::vector<Ref<Object>>& candidates) {
    return std::ranges::any_of(candidates, [&](auto& object) {
        const PlayerController* unit = unitOf(object.get());
        return unit && !reflectsDamage(*unit) && couldWake(skill, *unit);
    });
}

void UIBattleHUD::ShowTimeLeft() {
    const Skill& skill = *CurrentSkillInteractionObject();
    const PlayerController& caster = *skill.Owner();
    // While the tutorial explains the choice, the player can take his time.
    const bool isEndless = caster.bTutorialControl && caster.bTutorialAllowSkill;
    const float left = 1 - (realTime() - SkillInteractionStartTime) / SkillInteractionCoolTime_Target_Point;
    with(AimTime, [&](Object& notice) {
        notice.show(!isEndless);
        if (auto* bar = notice.below<ProgressBar>(Hidden::Include)) bar->set(clamp01(left));
        constexpr int countdown = 5; // seconds
        const int seconds = std::max(1, static_cast<int>(std::ceil(left * SkillInteractionCoolTime_Target_Point)));
        Label* question = nullptr;
        const bool wakes = couldWakeAnybody(skill, targetTouch.Candidates());
        if (UtilFunctions::GetChildComponentByName(&notice, "Question", question))
            question->text = isEndless || seconds > countdown
                                 ? localized(wakes ? "Text_Battle_AimWakes" : "Text_Battle_Aim")
                                 : localized("Text_Battle_AimEnds", seconds);
    });
}

void UIBattleHUD::UpdateSkillInteractionTargetPoint() {
    targetTouch.LeaveOutFallen();
    const PlayerController& caster = *CurrentSkillInteractionObject()->Owner();
    const bool mayWait = caster.bTutorialControl && caster.bTutorialAllowSkill;
    const bool isLate = SkillInteractionStartTime + SkillInteractionCoolTime_Target_Point < realTime();
    const bool isPressing = Input::pointerIsDown() || Input::pointerWentUp(); // this touch may choose a unit
    if ((isLate && !mayWait && !isPressing) || GetPortraitCount() == 0) RunOutOfTime();
}

// Ends the choice without a cast, when its time is up or nobody is left to choose. The skill stays ready.
void UIBattleHUD::RunOutOfTime() {
    Skill& skill = *CurrentSkillInteractionObject();
    const bool hasNobody = GetPortraitCount() == 0; // all targets are dead, or have jumped into the air
    CancelSkillInteraction();
    OnSkillLost(skill);
    // Lights up the button of the skill, to show that it is still ready.
    if (!hasNobody) OnSkillUsingFx(skill.Owner()->characterInfo->PLACE_INDEX, skill.Slot);
}

// Whether the player sees an enemy who runs away.
static bool isAnybodyRunning() {
    bool runs = false;
    eachUnit(names::Monster,
             [&](const PlayerController& foe) { runs |= !foe.IsDead() && runsHome(foe) && isInPicture(foe); });
    return runs;
}

void UIBattleHUD::OnSkillLost(Skill& skill) {
    const bool runs = isAnybodyRunning();
    if (Battle::IsDecided() && !runs) return; // the player sees that all enemies are dead
    const char* text = runs                     ? "Text_Battle_AllRun"
                       : isBetweenGroups(skill) ? "Text_Battle_Between"
                                                : "Text_Battle_NoAim";
    if (hasAnybodyToChoose(skill)) text = "Text_Battle_AimOver";
    ShowMessage(skill.Owner(), localized(text, skill.GetName()));
}

// ---- Touches that mean something else ----

void UIBattleHUD::LetGestureGoFirst(Vector2 from) {
    const Ref<Skill> skill = CurrentSkillInteractionObject();
    for (auto& entry : portraits) AllowTouch(entry.second->portrait, false); // the drag must not choose a portrait
    CancelSkillInteraction();
    if (SkillButton* plate = skill ? PlateOf(skill->Owner()->characterInfo->PLACE_INDEX) : nullptr)
        plate->Queue(*skill);
    bPressOnWidget = bLastCamUpdateButtonDown = false;
    firstCameraInput = lastCameraInput = {from.x, from.y, 0}; // if the gesture draws a box, it begins at `from`
    gestures.Begin(from);
}

// Queues the skill whose hidden button is at this point, if any. The choice of a target hides the buttons, but a player
// who touches several skills quickly doesn't notice this at once.
bool UIBattleHUD::QueueHiddenSkill(Vector2 point) {
    constexpr double blind = 0.6; // real seconds until players notice the choice
    if (!IsAiming() || realTime() - std::max(touchedSkillsAt, SkillInteractionStartTime) > blind) return false;
    for (auto& object : skillButtons) {
        auto* plate = object ? object->component<SkillButton>() : nullptr;
        if (!plate || !plate->QueueAt(point)) continue;
        touchedSkillsAt = realTime();
        return true;
    }
    return false;
}

// ---- The description of a skill whose button the player holds down ----

Task<> UIBattleHUD::HoldTimeFor(Ref<Object> card) {
    if (kindOf(Battle::World()).countsRealTime) co_return; // slow motion doesn't stop the clock of these battles
    for (skillCard = card; skillCard; co_await nextFrame()) HoldTime();
    if (!bPauseMenu) EndHold();
}

void UIBattleHUD::EndHold() {
    with(skillCard, [](Object& card) { card.destroy(); });
    skillCard = nullptr;
    if (Battle* battle = Battle::Current()) battle->SetSlomo(1, 0.1f, false);
}

// ---- The pull arrow ----

// Lets the player draw an arrow from the chosen unit in the direction in which a skill will pull this unit. No skill of
// the game pulls anybody yet: one that does has to set bSkillInteractionPull.
void UIBattleHUD::UpdateSkillInteractionPull() {
    const PlayerController* pulled =
        skillSelectionObjects.empty() ? nullptr : unitOf(skillSelectionObjects.front().get());
    if (!pulled) return;
    if (!skillInteractionPull_Eff && skillInteractionPullPrefab) {
        skillInteractionPull_Eff = clone(*skillInteractionPullPrefab, pulled->transform().position());
        with(skillInteractionPull_Eff, [&](Object& made) {
            made.show();
            if (auto* arrow = made.component<SkillInteractionPull>()) arrow->StartInteraction(&pulled->object());
        });
    }
    auto* arrow = skillInteractionPull_Eff ? skillInteractionPull_Eff->component<SkillInteractionPull>() : nullptr;
    if (!arrow) return;
    const Vector3 from = pulled->transform().position();
    arrow->transform().setPosition(from);
    const Camera* camera = Camera::main();
    if (camera && Input::pointerIsDown()) {
        const Ray ray = camera->ray(Input::pointer());
        if (ray.along.y < 0) {
            const Vector3 way = ray.at(-ray.from.y / ray.along.y) - pulled->LandPosition();
            arrow->Pull(from, from + Vector3{way.x, 0, way.z}.normalized() * 5);
        }
    }
    LastCurrentForward = arrow->TargetDirection;
}

void UIBattleHUD::EndPull() {
    with(skillInteractionPull_Eff, [](Object& arrow) { arrow.destroy(); });
    bSkillInteractionPull = false;
}

} // namespace game
