#include "client/battle/blows/AI_Base.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/HitInfo.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/data/Heroes.h"
#include "client/data/SpecialUnits.h"
#include "client/data/TableFaults.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

void AI_Base::onCreated() {
    Owner = object().component<PlayerController>();
    for (auto* skill : object().all<Skill>()) Skills.emplace_back(skill);
}

void AI_Base::onStarted() {
    if (!Owner) return;
    if (object().tag() == names::Monster) UseAI = true;
    if (UseAI) start(Owner->IsSummonAutoSkill() ? OnlySkill() : AI());
}

// ---- The pattern ----

// Reads a skill of a pattern. For example, "1[0/9]" means slot 1, cool time 0 and the AggroType with the value 9.
static void readSkill(AI_Base::SequenceData& step, std::string_view text) {
    const auto open = text.find('['), close = text.find(']', open);
    if (open == std::string_view::npos || close == std::string_view::npos)
        throw FormatError("UseSkill \"" + std::string(text) + "\" is no skill of a pattern, such as 0[9/6]");
    const auto parts = split(text.substr(open + 1, close - open - 1), '/');
    step.Skills.push_back(toInt(text.substr(0, open)));
    step.CoolTimes.push_back(toFloat(parts[0]));
    step.AggroTypes.push_back(static_cast<AI_Base::AggroType>(parts.size() > 1 ? toInt(parts[1]) : 0));
}

AI_Base::SequenceData AI_Base::ReadStep(const CSVRow& row, std::vector<std::string>& unknown) {
    SequenceData step;
    row.each([&](auto key, auto value) {
        if (key == "Condition") step.Condition = memberIn<ConditionType>(key, value);
        else if (key == "ConditionValue") step.ConditionValue = toFloat(value);
        else if (key == "Speech") step.Speech = value;
        else if (key == "Repeat") step.Repeat = memberIn<RepeatType>(key, value);
        else if (key == "UseSkill")
            for (auto skill : split(value, ',')) readSkill(step, trimmed(skill));
        else return unknown.emplace_back(key), false;
        return true;
    });
    return step;
}

void AI_Base::ApplyData(const CHeroAIData& data) {
    auto rows = data.Sequence;
    std::ranges::stable_sort(rows, {}, &CHeroAIData::SequenceData::No);
    Sequence.clear();
    std::vector<std::string> unknown;
    for (auto& row : rows) Sequence.push_back(ReadStep(row.Params, unknown));
    for (auto& key : unknown) log::error("{0}:{1} Unknown parameter", object().name(), key);
}

// ---- The next skill ----

const Skill* AI_Base::NextSkill() const {
    if (CurrentSkillIndex < 0 || CurrentSkillIndex >= static_cast<int>(Skills.size())) return nullptr;
    return Skills[static_cast<size_t>(CurrentSkillIndex)].get();
}

void AI_Base::HurryNextSkill(float seconds) {
    if (!NextSkill()) return;
    Skill& skill = *Skills[static_cast<size_t>(CurrentSkillIndex)];
    if (skill.RemainTime() > seconds) skill.SetSkillTime(skill.Cost - seconds);
}

float AI_Base::SkillReadyAmount() const {
    const Skill* skill = NextSkill();
    if (!skill) return 0;
    return skill->Cost > 0 ? 1 - clamp01(skill->RemainTime() / skill->Cost) : 1;
}

// Returns the unit that the next cast prefers. During a cast at a single target, returns that target.
Object* AI_Base::AggroTarget() const {
    const Skill* skill = NextSkill();
    if (skill && Owner && Owner->IsPlayingSkill() && skill->IsPlaying() && skill->TargetCount == 1)
        return skill->SelectedTarget();
    return CurrentAggroTarget.get();
}

// ---- The loop ----

static bool isHiddenFrom(const PlayerController& unit, const PlayerController& other) {
    return other.IsInvisible() && other.object().tag() == unit.EnemyTag();
}

Task<> AI_Base::OnlySkill() { co_await nextFrame(); }
Task<> AI_Base::ReadySkill(int) { co_await nextFrame(); }

float AI_Base::ActsFor() const { return actsSince < 0 ? 0 : battleTime() - actsSince; }

bool AI_Base::MayAct() {
    const Battle* battle = Battle::Current();
    const bool may = !Owner->bTutorialControl && isEnabled() && battle && battle->IsPlaying() &&
                     Owner->StateName() != "WaitEnemies" &&
                     Owner->StateName().text().find("GoInside") == std::string_view::npos;
    if (may && actsSince < 0) actsSince = battleTime();
    return may;
}

// Returns the index of the last step whose condition is met; -1: none.
int AI_Base::NextStep(float playTime) const {
    for (int i = static_cast<int>(Sequence.size()) - 1; i >= std::max(0, SequenceIndex); i--) {
        const SequenceData& step = Sequence[static_cast<size_t>(i)];
        const bool isHP = step.Condition == ConditionType::HP;
        if (isHP ? Owner->HPRate() <= step.ConditionValue : playTime >= step.ConditionValue) return i;
    }
    return -1;
}

Task<> AI_Base::AI() {
    const Ref<Battle> battle = Battle::Current();
    CurrentSkillIndex = SequenceIndex = -1;
    while (battle && Owner && !Owner->IsDead()) {
        co_await nextFrame();
        if (!battle || !Owner || !MayAct()) continue;
        if (Sequence.empty()) {
            for (size_t i = 0; i < Skills.size(); i++)
                if (Skills[i] && Skills[i]->isEnabled())
                    co_await PlaySkill(Skills[i]->Slot, Skills[i]->Cost, AggroType::None);
            continue;
        }
        const int next = NextStep(battle->PlayTime());
        if (next >= 0) {
            SequenceIndex = next;
            co_await PlayStep(static_cast<size_t>(next));
        } else if (hasRule(Owner->characterInfo->No, RepeatsSequence)) SequenceIndex = 0;
    }
}

Task<> AI_Base::PlayStep(size_t index) {
    const SequenceData step = Sequence[index]; // a copy: another pattern may be loaded meanwhile
    auto play = [&](size_t i) { return PlaySkill(step.Skills[i], step.CoolTimes[i], step.AggroTypes[i]); };
    if (step.Repeat != RepeatType::Random) {
        for (size_t i = 0; i < step.Skills.size(); i++) co_await play(i);
    } else if (!step.Skills.empty()) {
        co_await play(static_cast<size_t>(gameRandom().range(0, static_cast<int>(step.Skills.size()))));
    }
    if (step.Repeat == RepeatType::Once) SequenceIndex++;
}

Task<> AI_Base::PlaySkill(int slotNo, float coolTime, AggroType aggroType) {
    CurrentSkillIndex = -1;
    CurrentAggroTarget = nullptr;
    auto found = std::ranges::find_if(Skills, [&](auto& skill) { return skill && skill->Slot == slotNo; });
    if (found == Skills.end()) {
        log::error("Cannot found skill slot.{0}", slotNo);
        co_return;
    }
    const Ref<Skill> skill = *found;
    CurrentSkillIndex = static_cast<int>(found - Skills.begin());
    waitsSince = battleTime();
    notice.Reset();
    if (coolTime > 0) {
        skill->Cost = coolTime;
        skill->SetSkillTime(0);
    }
    const auto isReady = [&] {
        const bool wasGiven = notice.IsGiven(*skill);
        notice.Update(*Owner, *skill);
        if (!wasGiven && isNamedBefore(*skill) && Owner->hud) Owner->hud->ShowSkillDesc(*skill);
        return notice.IsGiven(*skill) && notice.TimeLeft(*skill) <= 0 && Owner->CanUseSkill() && !waitsWithBlow(*Owner);
    };
    // Chooses the target as soon as a sign announces the skill, since a ring marks the target from then on.
    const auto choose = [&] {
        PlayerController* chosen = unitOf(CurrentAggroTarget.get());
        const bool isGone = !chosen || chosen->IsDead() || isHiddenFrom(*Owner, *chosen);
        const bool isShown = aggroType == AggroType::None && strikesOne(*skill) && isNamedBefore(*skill);
        if (const auto* own = skill->OwnChoice(chosen)) CurrentAggroTarget = own->object();
        else if (isShown && isTaunted(*Owner)) CurrentAggroTarget = Owner->AggroTarget();
        else if (isShown && isGone) {
            skill->target = nullptr; // otherwise, AutomaticTarget() could choose the target of the last cast again
            const PlayerController* next = skill->AutomaticTarget();
            CurrentAggroTarget = next ? &next->object() : nullptr;
        } else if (isGone) CurrentAggroTarget = ChooseTarget(*skill, aggroType);
    };
    wasStopped = false;
    while (skill && Owner && !isReady()) {
        if (notice.IsGiven(*skill)) choose();
        else CurrentAggroTarget = nullptr;
        co_await nextFrame();
        if (wasStopped) co_return; // a stopped skill counts as cast; otherwise, it would soon begin again
    }
    if (skill && Owner) choose();
    co_await ReadySkill(slotNo);
    while (skill && skill->DoSkill(false) == Skill::CastAnswer::TryAgain) co_await nextFrame();
    for (const float latest = battleTime() + 1; skill && !skill->IsPlaying() && battleTime() < latest;)
        co_await nextFrame();
    while (skill && skill->IsPlaying()) co_await nextFrame();
    CurrentAggroTarget = nullptr;
    CurrentSkillIndex = -1;
    co_await nextFrame();
}

// ---- Whom a cast prefers ----

static bool fits(const PlayerController& unit, AI_Base::AggroType rule) {
    using enum AI_Base::AggroType;
    switch (rule) {
        case Melee: return unit.characterInfo->Job == JOB_TYPE::Melee;
        case Ranged: return unit.characterInfo->Job == JOB_TYPE::Ranged;
        case Support: return unit.characterInfo->Job == JOB_TYPE::Support;
        case Healer: return unit.characterInfo->Job == JOB_TYPE::Healer;
        case Boss: return unit.Boss;
        case Totem: return unit.characterInfo->Job == JOB_TYPE::Totem_Heal;
        default: return true;
    }
}

Object* AI_Base::ChooseTarget(const Skill& skill, AggroType rule) const {
    if (rule == AggroType::None || rule > AggroType::Totem) return nullptr;
    std::vector<PlayerController*> candidates;
    const StatusKind& status = StatusKind::Of(skill.Status1_Type);
    const auto hasItAlready = [&](const PlayerController& unit) { return status.motion && unit.Has(status.type); };
    auto gather = [&](Name side) {
        eachUnit(side, [&](PlayerController& unit) {
            if (!unit.IsDead() && !isHiddenFrom(*Owner, unit) && fits(unit, rule) && !hasItAlready(unit))
                candidates.push_back(&unit);
        });
    };
    for (;;) {
        if (skill.Target() != Skill::TargetType::Team) gather(Owner->EnemyTag());
        if (skill.Target() != Skill::TargetType::Enemy) gather(Owner->MemberTag());
        if (!candidates.empty()) break;
        if (rule == AggroType::Random) return nullptr;
        rule = AggroType::Random;
    }
    auto valueOf = [&](const PlayerController& unit) { // the unit with the highest value is chosen
        switch (rule) {
            case AggroType::MinAggroValue: return -static_cast<float>(unit.AggroValue);
            case AggroType::MaxAggroValue: return static_cast<float>(unit.AggroValue);
            case AggroType::MaxHP: return unit.HPRate();
            case AggroType::MinHP: return -unit.HPRate();
            default: return distance(unit.LandPosition(), Owner->LandPosition());
        }
    };
    if (rule < AggroType::MinAggroValue || rule > AggroType::Farthest)
        return &UtilFunctions::GetRandValue(candidates)->object();
    PlayerController* best = nullptr;
    for (auto* unit : candidates) {
        const float gap = best ? valueOf(*unit) - valueOf(*best) : 1;
        if (gap > 0 || (gap == 0 && passes(0.5f))) best = unit;
    }
    return &best->object();
}

bool AI_Base::StopAnnounced() {
    if (!Owner || Owner->IsDead() || Battle::ArenaMode() || !announcedBlow(*Owner)) return false;
    Skill& blow = *Skills[static_cast<size_t>(CurrentSkillIndex)];
    if (blow.Certain || blow.inSkillAction || blow.castAt > waitsSince) return false;
    blow.SetSkillTime(0);
    notice.Reset();
    wasStopped = true;
    if (Owner->hud) Owner->hud->OnSkillCancel(*Owner);
    return true;
}
void AI_Base::OnSkillCancel() { StopAnnounced(); }

bool AI_Base::EndStrikes(PlayerController& by) {
    constexpr float stun = 1; // seconds
    if (Owner->IsDead() || Owner->IsKeptFromSkills() || !(announcesBlow(*Owner) || isAboutToJump(*Owner))) return false;
    interrupt(*Owner, &by, stun);
    return true;
}

// Whether the player's skill `answer` came just too late to stop this unit's strike.
bool AI_Base::WasFasterThan(const Skill& answer) const {
    constexpr float usualDelay = 0.5f; // seconds from the start of a cast to its strike
    constexpr float moment = 1.5f; // maximum seconds since the monster's cast
    return std::ranges::any_of(Skills, [&](auto& blow) {
        return blow && !blow->Certain && blow->hasStruck && answer.castAt < blow->castAt + usualDelay &&
               battleTime() - blow->castAt < moment && isWarnedOf(*blow);
    });
}

// Called when something has hit the unit. If the player himself has cast a skill that can stop blows, it always stops
// an announced blow, since he has chosen the right moment. Chance only decides whether it also stuns the unit.
void AI_Base::OnHit(HitInfo hit) {
    if (!Owner || !hit.Attacker || hit.Attacker->object().tag() != names::Player) return;
    for (auto& skill : hit.Attacker->skills) {
        if (!skill || static_cast<int>(skill->id()) != hit.ExtraParam || skill->castByAuto) continue;
        endWait(*skill, *Owner);
        if (!canStopBlows(*skill)) return;
        const bool isSpoilt = StopAnnounced();
        // A stun sends this message itself, but this hit has not stunned the unit.
        if (isSpoilt) object().send("OnSkillCancel");
        const bool isLate = !isSpoilt && !EndStrikes(*hit.Attacker) && WasFasterThan(*skill) &&
                            std::exchange(lateCastAt, skill->castAt) != skill->castAt;
        if (isLate) UnitWords::say(*hit.Attacker, localized("Text_Battle_TooLate"));
        return;
    }
}

REGISTER(AI_Base, Component) {
    FIELDS(DisableHPBar, DisableMarker, UseAI);
    OPERATIONS(OnSkillCancel, OnHit);
}

} // namespace game
