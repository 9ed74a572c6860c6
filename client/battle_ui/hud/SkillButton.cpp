#include "client/battle_ui/hud/SkillButton.h"

#include <algorithm>
#include <cctype>
#include <string_view>
#include <utility>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/orders/MeantTarget.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle_ui/hud/SignDial.h"
#include "client/battle_ui/hud/SkillButtonObj.h"
#include "client/battle_ui/hud/SkillTiming.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/Skills.h"
#include "client/model/Tutorial.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/BaseInfoScript.h"
#include "client/ui/HeroMarks.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/TweenRotation.h"

namespace game {

static int slotOf(const Object* button) {
    const char last = button && !button->name().empty() ? button->name().back() : ' ';
    return std::isdigit(static_cast<unsigned char>(last)) ? last - '0' : -1;
}

static Ref<Texture> iconOf(const Skill& skill) {
    const auto desc = skill.GetSkillDesc();
    return desc ? AssetBundleManager::GetIcon("Skill/" + desc->IconPath) : nullptr;
}

static const char* markOf(Skill::TargetType target) {
    switch (target) {
        case Skill::TargetType::Enemy: return "stage_icon01";
        case Skill::TargetType::Team: return "stage_icon02";
        default: return "stage_icon03";
    }
}

// ---- Set-up ----

void SkillButton::Init(PlayerController* newPC) {
    pc = newPC;
    skills.clear();
    subInfos.assign(subButtons.size(), {});
    subinfosUsingFx.assign(subButtons.size(), {});
    if (!pc) return object().hide();
    for (auto* skill : pc->object().all<Skill>())
        if (skill->isEnabled()) skills.emplace_back(skill);
    const bool isWorldBoss = Battle::World() == WORLD_TYPE::WORLDBOSS;
    for (size_t slot = 0; slot < subButtons.size(); slot++)
        if (subButtons[slot]) SetUpSlot(slot, isWorldBoss);
    setTexture(faceTexture, AssetBundleManager::GetIcon(pc->characterInfo->face_path));
    setSprite(element, elementSprite(pc->characterInfo->Type));
    setColor(faceRim, elementColor(pc->characterInfo->Type));
    const bool hasNext = isWorldBoss && !nextHeroFace.empty();
    if (hasNext) setTexture(nextFaceTexture, AssetBundleManager::GetIcon(nextHeroFace));
    setShown(goWorldBossNextFace, hasNext);
    object().show(isWorldBoss || !skills.empty());
    SetReviveFx(pc->reviveNoDamage);
}

void SkillButton::SetUpSlot(size_t slot, bool isWorldBoss) {
    Object& button = *subButtons[slot];
    const bool isUsed = slot < skills.size();
    button.show(isUsed || isWorldBoss);
    if (auto* parts = isWorldBoss ? button.component<SkillButtonObj>() : nullptr) parts->Init(isUsed);
    auto find = [&](const char* name) { return UtilFunctions::FindChild(&button, name); };
    for (const char* sign : {"Held", "Harm", "Answer", "Wanted"})
        if (Object* part = find(sign)) part->hide(); // the plate's last hero may have left it visible
    if (!isUsed) return;
    const Skill& skill = *skills[slot];
    SubButton& info = subInfos[slot];
    auto widget = [&]<class T>(const char* name, Ref<T>& found) {
        if (const Object* part = find(name)) found = part->component<T>();
    };
    info.Go = button;
    widget("SkillTexture", info.Icon);
    widget("CoolTime", info.CoolTime);
    if (info.CoolTime) info.CoolTimeValue = info.CoolTime->object().below<Label>(Hidden::Include);
    info.Reserved = find("Reserved");
    info.Active = find("Active");
    info.Held = find("Held");
    info.Harm = find("Harm");
    info.Answer = find("Answer");
    info.Wanted = find("Wanted");
    setShown(info.Reserved, skill.Waiting);
    setShown(info.Active, false);
    Ref<Sprite> mark;
    widget("SkillType", mark);
    setSprite(mark, markOf(skill.Target()));
    // The outlines behind the icon are drawn with the same picture.
    if (const auto icon = iconOf(skill))
        for (auto* picture : button.allBelow<TextureWidget>(Hidden::Include)) picture->texture = icon;
    subinfosUsingFx[slot] = find("Effect_SkillUsing");
}

// ---- Each frame ----

static std::string timeLeft(float seconds) { return format(seconds >= 1 ? "{0:F0}" : "{0:F1}", seconds); }

// Shows on a skill's button how the skill would harm the player's own side now: the health that it costs, the seconds
// until it is harmless, or an icon. `hasHand`: also shows the hand icon, since the skill can stop a blow.
static void showHarm(Object& part, const SkillHarm& harm, bool hasHand) {
    const bool hasPrice = harm.health > 0 || harm.seconds > 0;
    if (Object* hand = part.find("Stop")) hand->show(hasHand);
    if (Object* sign = part.find("Sign")) {
        sign->show(!hasPrice);
        sign->find("Icon")->component<Sprite>()->name = harm.icon;
    }
    if (Object* price = part.find("Price")) {
        price->show(hasPrice);
        price->component<Label>()->text = harm.health > 0 ? format("-{0}", harm.health) : timeLeft(harm.seconds);
        if (Object* heart = price->find("Heart")) heart->show(harm.health > 0);
    }
}

// Whether the tutorial keeps the hero from using skills while it explains something else.
static bool isForbidden(const PlayerController& hero) { return hero.bTutorialControl && !hero.bTutorialAllowSkill; }

static bool isReady(const Skill& skill) {
    const Battle* battle = Battle::Current();
    return skill.EnoughCost() && skill.owner && !skill.owner->IsDead() && skill.owner->CanUseSkill() &&
           !isForbidden(*skill.owner) && (!battle || battle->IsPlaying());
}

// Whether the hero is casting another skill, after which he can cast this one.
static bool isNext(const Skill& skill) {
    const PlayerController& hero = *skill.owner;
    return hero.IsPlayingSkill() && !hero.IsKeptFromSkills() && !skill.inSkillAction;
}
// Whether the player can already choose the target of this skill, although the hero is still casting another one.
static bool isNextToAim(const Skill& skill) {
    return isNext(skill) && skill.Interaction != Skill::InteractionType::None;
}

// Whether the test is true for any enemy who announces a blow that no hero is about to stop.
template <class Test>
static bool isAnyToStop(Test test) {
    const Battle* battle = Battle::Current();
    return battle && std::ranges::any_of(battle->Monsters(), [&](auto& object) {
               const PlayerController* foe = isAlive(object) ? unitOf(object.get()) : nullptr;
               return foe && announcesBlow(*foe) && !isBeingStopped(*foe) && test(*foe);
           });
}

// Whether the skill would stop an announced blow without waking a sleeping enemy.
static bool stopsSomebody(const Skill& skill) {
    return isAnyToStop([&](auto& foe) { return wouldStop(skill, foe) && !couldWake(skill, foe); });
}

void SkillButton::onFrame() {
    if (!pc) return;
    const bool isDead = pc->IsDead();
    CastQueued();
    with(hpGauge, [&](ProgressBar& gauge) { gauge.set(pc->HPRate()); });
    with(hpFill, [&](Sprite& fill) {
        static const Color health = themeColor("health"), healthFoot = themeColor("healthFoot");
        static const Color weak = themeColor("weak"), weakFoot = themeColor("weakFoot");
        fill.color = pc->IsHealthWarn() ? weak : health;
        fill.lowerColor = pc->IsHealthWarn() ? weakFoot : healthFoot;
    });
    setAlpha(faceTexture, isDead ? 0.3f : 1);
    for (size_t slot = 0; slot < subInfos.size() && slot < skills.size(); slot++)
        if (subInfos[slot].Go && subInfos[slot].Go->isShown() && skills[slot]) ShowSkill(subInfos[slot], *skills[slot]);
}

// Shows the icon of this status on a notice. None: the notice has only its rim.
static void showStatus(Object& notice, EffectType status) {
    if (Object* sign = notice.find("Sign")) sign->show(status != EffectType::None);
    if (const Object* icon = notice.findPath("Sign/Icon"))
        icon->component<Sprite>()->name = StatusKind::Of(status).Icon();
}

// Shows on a notice how long the status still lasts. If this is more than ten seconds, nothing is shown: such a status
// usually ends earlier, by the death of an enemy or the help of a friend.
static void showEnd(Object& notice, float left) {
    constexpr float longest = 10; // seconds
    Object* seconds = notice.findPath("Sign/Seconds");
    if (!seconds) return;
    seconds->show(left > 0 && left <= longest);
    if (seconds->isShown()) setText(seconds->component<Label>(), timeLeft(left));
}

static EffectType whatKeepsFromSkills(const PlayerController& hero) {
    if (!hero.IsKeptFromSkills() || !hero.Status.IsActive()) return EffectType::None;
    for (const StatusKind& kind : StatusKind::All())
        if ((kind.control > 0 || kind.motion || kind.forbidsSkills) && kind.icon > 0 && hero.Has(kind.type))
            return kind.type;
    return EffectType::None;
}

static EffectType whatItCures(const Skill& skill) {
    const Battle* battle = Battle::Current();
    if (battle && curesAll(skill))
        for (auto& hero : battle->Players())
            if (const EffectType illness = isAlive(hero) ? worstIllness(*unitOf(hero.get())) : EffectType::None;
                illness != EffectType::None)
                return illness;
    return EffectType::None;
}

// Returns what harm the skill would do to its own side, or would have done a moment ago. Units step in and out of its
// reach all the time, and the sign on the button must not flicker.
static std::optional<SkillHarm> steadyHarm(SkillButton::SubButton& slot, const Skill& skill) {
    constexpr float moment = 1.5f; // seconds
    const auto harm = harmOf(skill);
    // Whether the harm is shown as a number, which has to be up to date.
    const bool hasPrice = harm && (harm->health > 0 || harm->seconds > 0);
    if (harm || battleTime() > slot.HarmAt + moment) {
        slot.LastHarm = hasPrice ? std::nullopt : harm;
        slot.HarmAt = battleTime();
    }
    return hasPrice ? harm : slot.LastHarm;
}

static Object* showReserved(const Ref<Object>& notice, std::string_view sign) {
    if (!notice) return nullptr;
    for (const char* part : {"Sign", "Finger"})
        if (Object* found = notice->find(part)) found->show(sign == part);
    if (Object* rim = notice->find("Rim")) rim->show(sign != "Finger");
    return notice.get();
}

// Fills in and returns the notice for the skill's button: only the most urgent one, since the player reads it at a
// glance. Null: there is nothing to say.
Object* SkillButton::ShowNotice(SubButton& slot, const Skill& skill) const {
    if (const EffectType holds = whatKeepsFromSkills(*pc); holds != EffectType::None && slot.Held) {
        showStatus(*slot.Held, holds);
        showEnd(*slot.Held, pc->Status[holds].duration);
        return slot.Held.get();
    }
    if (isOrdered(skill)) return showReserved(slot.Reserved, "Sign");
    const bool isUsable = isReady(skill), hasHand = !Battle::ArenaMode() && isHandExplained();
    const auto harm = isUsable || (skill.EnoughCost() && isNext(skill)) ? steadyHarm(slot, skill) : std::nullopt;
    const auto wouldStopIt = [&](const PlayerController& foe) { return wouldStop(skill, foe); };
    if (harm && slot.Harm) {
        showHarm(*slot.Harm, *harm, hasHand && isAnyToStop(wouldStopIt));
        return slot.Harm.get();
    }
    if (isUsable && stopsSomebody(skill)) {
        if (Object* hand = slot.Answer ? slot.Answer->find("Sign") : nullptr) hand->show(hasHand);
        return slot.Answer.get();
    }
    const auto* hud = UIBattleHUD::Current();
    const EffectType illness = isUsable ? whatItCures(skill) : EffectType::None;
    const bool helps = (hud && hud->Advises(skill)) || (shieldsAll(skill) && isBlowOnAllAnnounced());
    if (slot.Wanted && (illness != EffectType::None || (isUsable && helps))) {
        showStatus(*slot.Wanted, illness);
        return slot.Wanted.get();
    }
    const Battle* battle = Battle::Current();
    // While the tutorial has paused the fight, skills show no finger icon: the tutorial points with the same icon.
    const bool isGuided = battle && battle->bPause;
    const bool isKept = Battle::IsAutoMode() && skill.Waiting && !isGuided;
    return isKept ? showReserved(slot.Reserved, "Finger") : nullptr;
}

void SkillButton::ShowSkill(SubButton& slot, const Skill& skill) const {
    const bool isCharged = skill.EnoughCost(),
               isAble = !pc->IsDead() && !isForbidden(*pc) && (pc->CanUseSkill() || isNextToAim(skill));
    const float left = skill.RemainTime();
    // In the last second, the overlay starts full again, to show that the skill is nearly ready.
    setFill(slot.CoolTime, left > 1 ? 1 - (skill.Cost - left) / skill.Cost : left);
    setShown(slot.CoolTimeValue, !isCharged && left <= 10);
    if (!isCharged && left <= 10) setText(slot.CoolTimeValue, timeLeft(left));
    with(slot.Icon, [&](TextureWidget& icon) {
        // The icon stays coloured while the hero casts another skill: a touch is remembered until he has finished.
        const bool isGrey = !isCharged || pc->IsDead() || pc->IsKeptFromSkills();
        const float light = isGrey ? 0.7f : isAble ? 1 : 0.6f;
        icon.color = {light, light, light, 1};
        if (isGrey != static_cast<bool>(icon.material)) icon.material = isGrey ? loadAsset<Material>("grey") : nullptr;
    });
    Object* shownNotice = ShowNotice(slot, skill);
    // If the hero can't cast an ordered skill yet, the button shows two notices: the skill is ordered (Reserved), and
    // something keeps the hero from using skills (Held).
    const bool isInterrupted = shownNotice && shownNotice == slot.Held.get() && isOrdered(skill);
    if (isInterrupted) showReserved(slot.Reserved, "");
    for (auto& notice : {slot.Reserved, slot.Held, slot.Harm, slot.Answer, slot.Wanted})
        setShown(notice, notice && (notice.get() == shownNotice || (isInterrupted && notice == slot.Reserved)));
    setShown(slot.Active, isReady(skill) && !(shownNotice && shownNotice == slot.Harm.get()));
}

// ---- Touches ----

void SkillButton::OnPress(bool bPressed) {
    if (auto* hud = UIBattleHUD::Current()) hud->OnSkillButton(pc ? &pc->object() : nullptr, bPressed);
}

void SkillButton::OnSubButton(Object* button) {
    currentIndex = slotOf(button);
    OnSkill();
}

static void tell(PlayerController& hero, const std::string& text) {
    if (auto* hud = UIBattleHUD::Current()) hud->ShowMessage(&hero, text);
}

void SkillButton::TellCharge(const Skill& skill) const {
    const int left = std::max(1, roundToInt(skill.RemainTime())); // rounded as on the button
    tell(*pc, localized("Text_Battle_Recharging", skill.GetName(), left));
}

void SkillButton::OnSkill() {
    if (!pc || pc->IsDead() || isForbidden(*pc)) return;
    if (currentIndex < 0 || static_cast<size_t>(currentIndex) >= skills.size() || Battle::ForceAutoMode()) return;
    Skill* skill = skills[static_cast<size_t>(currentIndex)].get();
    if (!skill || aimedSkillOf(*pc) == skill) return;
    if (const PlayerController* captor = captorOf(*pc))
        return tell(*pc, localized("Text_Battle_HeldBy", localized(pc->characterInfo->NAME),
                                   localized(captor->characterInfo->NAME)));
    if (!skill->IsNearlyCharged()) return pc->AutoSkillMode() ? SaveForLater(*skill) : TellCharge(*skill);
    if (IsAbleTo(*skill) && !shouldAwaitEnemies(*skill)) return Cast(*skill);
    const Battle* battle = Battle::Current();
    if ((battle && !battle->IsPlaying()) || isBetweenGroups(*skill)) return tell(*pc, localized("Text_Battle_Between"));
    Queue(*skill);
}

// Takes the skill away from Auto, so that the player can cast it later himself, or gives it back.
void SkillButton::SaveForLater(Skill& skill) {
    // Right after a cast by Auto, the touch was meant to cast the skill, so it is ignored.
    constexpr double justNow = 1;
    const double castAt = subInfos[static_cast<size_t>(currentIndex)].CastAt;
    if (castAt >= 0 && realTime() - castAt < justNow) return;
    skill.Waiting = !skill.Waiting;
    tell(*pc, localized(skill.Waiting ? "Text_Battle_Kept" : "Text_Battle_GivenBack", skill.GetName()));
}

void SkillButton::Cast(Skill& skill) {
    auto* hud = UIBattleHUD::Current();
    // While the hero casts another skill, the player only chooses the target of this one: see SkillOrders.
    if (pc->IsPlayingSkill()) skill.Aim();
    else if (skill.DoSkill(false) != Skill::CastAnswer::Accepted && hud) hud->OnSkillLost(skill);
    Tutorial::SendTutorialMessage("EVENT_BATTLE_SKILL_BUTTON");
}

bool SkillButton::IsAbleTo(const Skill& skill) const {
    return (pc->CanUseSkill() || isNextToAim(skill)) && pc->IsReady() && !aimedSkillOf(*pc);
}

void SkillButton::Queue(Skill& skill) {
    if (isOrdered(skill)) return;
    queueSkill(skill);
    const auto* hud = UIBattleHUD::Current();
    // The name must not replace the description of a skill that the player is aiming.
    if (!hud || !hud->IsAiming()) tell(*pc, skill.GetName());
}

bool SkillButton::QueueAt(Vector2 point) {
    if (!pc || pc->IsDead() || isForbidden(*pc)) return false;
    for (size_t slot = 0; slot < subButtons.size() && slot < skills.size(); slot++) {
        const auto* area = subButtons[slot] ? subButtons[slot]->component<Area>() : nullptr;
        if (!area || !skills[slot] || !Touches::screenRect(*area).contains(point)) continue;
        Skill& skill = *skills[slot];
        const UIBattleHUD* hud = UIBattleHUD::Current();
        // If the player is already aiming this skill, a second touch on the button does nothing.
        const bool isAiming = hud && hud->CurrentSkillInteractionObject() == &skill;
        if (!isAiming && skill.IsNearlyCharged()) Queue(skill);
        return true;
    }
    return false;
}

// ---- Queued skills ----

// Whether the player would have to choose a target for the skill.
static bool opensChoice(const Skill& skill) {
    return skill.Interaction != Skill::InteractionType::None && !meantTarget(skill);
}

// Casts the first of the queued skills as soon as the hero can. Called in each frame. See SkillOrders.h.
void SkillButton::CastQueued() {
    SkillOrders* orders = skillOrdersOf(*pc);
    UIBattleHUD* hud = UIBattleHUD::Current();
    if (!hud || !orders || orders->queued.empty()) return;
    const Battle* battle = Battle::Current();
    if (pc->IsDead() || isForbidden(*pc) || !battle || !battle->IsPlaying()) return orders->queued.clear();
    // An order ends with the group of enemies: the player may need another skill for the next group.
    std::erase_if(orders->queued, [](auto& order) { return !order.skill || isBetweenGroups(*order.skill); });
    if (orders->queued.empty()) return;

    constexpr float memory = 6; // seconds after which a choice of targets would surprise the player
    const SkillOrders::Queued order = orders->queued.front();
    Skill& skill = *order.skill;
    const bool isDrained = !skill.IsNearlyCharged(); // an enemy has emptied the gauge since the touch
    const bool isForgotten = opensChoice(skill) && battleTime() - order.since > memory;
    if (!isDrained && !isForgotten && HasToWait(order, *hud)) return;
    orders->queued.erase(orders->queued.begin());
    if (isDrained) return TellCharge(skill);
    if (isForgotten) return hud->OnSkillLost(skill);
    Cast(skill);
    hud->OnOpenedItself();
}

// Whether the hero can't begin the cast yet, or the choice of its target would disturb the player.
bool SkillButton::HasToWait(const SkillOrders::Queued& order, const UIBattleHUD& hud) const {
    constexpr float patience = 5; // seconds to wait for the next enemies
    const Skill& skill = *order.skill;
    if (!IsAbleTo(skill) || (shouldAwaitEnemies(skill) && battleTime() - order.since < patience)) return true;
    if (hud.IsAiming()) return true; // the player is choosing the target of another skill
    return opensChoice(skill) && (hud.IsGivingOrders(order.touchedAt) || IsTurnOfAnother(order.touchedAt, hud));
}

// Whether another hero can now obey an order that the player gave before the real time `touchedAt`.
bool SkillButton::IsTurnOfAnother(double touchedAt, const UIBattleHUD& hud) const {
    return std::ranges::any_of(hud.skillButtons, [&](auto& object) {
        const auto* other = object ? object->template component<SkillButton>() : nullptr;
        if (!other || other == this || !other->pc || other->pc->IsDead()) return false;
        const SkillOrders* orders = skillOrdersOf(*other->pc);
        if (!orders || orders->queued.empty()) return false;
        const auto& first = orders->queued.front();
        return first.touchedAt < touchedAt && first.skill && other->IsAbleTo(*first.skill);
    });
}

// ---- The skill's description ----

void SkillButton::OnSkillInfo(Object* button) {
    const int slot = slotOf(button);
    if (slot < 0 || static_cast<size_t>(slot) >= skills.size() || !skills[static_cast<size_t>(slot)]) return;
    const Skill& skill = *skills[static_cast<size_t>(slot)];
    const auto desc = skill.GetSkillDesc();
    if (!desc) return;
    Touches::dropAll(); // otherwise, lifting the finger would cast the skill
    constexpr float afterwards = 0.5f; // seconds for which the description stays open after the finger is lifted
    Object* panel = UtilFunctions::CreateSkillInfoPanel(desc, skill.Level);
    auto* hud = UIBattleHUD::Current();
    if (!panel || !hud) return;
    if (auto* info = panel->component<BaseInfoScript>()) info->AutoCloseTime = afterwards;
    hud->start(hud->HoldTimeFor(*panel));
}

void SkillButton::OnSelection(bool bEnable) { setShown(selection, bEnable); }

// ---- Another hero takes over the plate ----

void SkillButton::LayOut() {
    const Object* parent = object().parent();
    if (auto* grid = parent ? parent->component<Grid>() : nullptr) grid->Reposition();
}

void SkillButton::ReloadSkills(Object* owner, const std::string& nextFace) {
    Init(unitOf(owner));
    LayOut();
    nextHeroFace = nextFace;
}

void SkillButton::ReloadHero(Object* owner, const std::string& nextFace) {
    goReloadHero = owner;
    nextHeroFace = nextFace;
}

void SkillButton::ReloadHeroSkill() {
    Init(unitOf(goReloadHero.get()));
    if (auto* turn = object().component<TweenRotation>()) turn->finish(0); // back to the start, for the next hero
    transform().setLocalRotation({});
    LayOut();
}

void SkillButton::SetReviveFx(bool on) { setShown(unbeatableObj, on); }

void SkillButton::OnSkillUsingFx(int slot) {
    // The slot is not the index of the button: skills that the hero has not unlocked have a slot, but no button.
    const auto cast = std::ranges::find_if(skills, [&](auto& skill) { return skill && skill->Slot == slot; });
    const auto button = static_cast<size_t>(cast - skills.begin());
    if (button >= subInfos.size()) return;
    subInfos[button].CastAt = realTime();
    with(subinfosUsingFx[button], [](Object& effect) {
        effect.show();
        restartTweens(effect);
    });
}

void SkillButton::SetTagHero() {
    if (pc) pc->SetTagParty();
}

REGISTER(SkillButton, Component) {
    FIELDS(subButtons, hpGauge, hpFill, selection, unbeatableObj, faceTexture, element, faceRim, goWorldBossNextFace,
           nextFaceTexture);
    OPERATIONS(Init, OnSubButton, OnPress, OnSkillInfo, OnFaceClick, OnSelection, ReloadHeroSkill, SetTagHero);
}

} // namespace game
