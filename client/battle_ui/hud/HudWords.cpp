// Words over the heads of units, such as names of skills and speech bubbles.
#include <algorithm>
#include <utility>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/skills/Skill_Brew.h"
#include "client/battle/skills/Skill_Strikes.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SkillNotes.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/MemberText.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// Whether words over heads can be shown. They would distract a player who chooses a target, or who reads the tutorial
// or a question while the fight is paused.
bool UIBattleHUD::HasRoomForWords() const {
    const Battle* battle = Battle::Current();
    return choiceTargets.empty() && !(battle && battle->bPause);
}

bool UIBattleHUD::IsAnnouncing() const {
    for (auto* notice : {&ReadyLabel, &StartLabel, &appreanceCatObject})
        if (*notice && (*notice)->isActive()) return true;
    return false;
}

// Returns in how many seconds of game time a player can read the text. Game time runs faster at double speed.
static float readingTime(const std::string& text) {
    // Seconds. `letter` counts for each byte, so three times for a Chinese character, which also takes longer to read.
    constexpr float least = 0.8f, most = 2.5f, letter = 0.035f;
    const float seconds = std::clamp(letter * static_cast<float>(text.size()), least, most);
    return seconds * (Battle::b2xMode() ? Battle::GameSpeed : 1);
}

// Whether a text of this rank can be shown now. Texts of the same or a higher rank stay until they have been read.
bool UIBattleHUD::HasFloor(Rank rank) const {
    const bool isTaken = word && word->text && word->rank >= rank &&
                         gameTime() - word->time < std::min(readingTime(word->text->text), word->seconds);
    return !isTaken && !IsAnnouncing() && (rank == Rank::Matters || !(IsCallingForHelp() || IsTellingNews()));
}

void UIBattleHUD::EndWord() {
    if (word) with(word->text, [](Label& label) { label.object().destroy(); });
    word.reset();
}

// Whether words over the unit have become pointless: it is gone or dead, or it is a hero and the battle is decided.
// `isLast`: the words are about the unit's death, and stay after it.
static bool isOver(const Ref<PlayerController>& unit, bool isLast) {
    return !unit || (!isLast && unit->IsDead()) || (unit->object().tag() == names::Player && Battle::IsDecided());
}

// Shows a text over the unit. If another text is being read, the new one waits for up to a second. Only one text can
// wait: the most important one, or the latest of equals.
void UIBattleHUD::Say(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
                      Rank rank, int width) {
    if (!source || isOver(unit, unit.IsDead())) return;
    const Speech speech{unit, source, text, seconds, rank, width, unit.IsDead(), gameTime()};
    if (HasFloor(rank)) return Show(speech);
    // A blow can fail on several heroes at once, but the same text is shown only once.
    const bool isSaid = word && word->text && word->text->text == text;
    if (!isSaid && (!waiting || waiting->rank <= rank)) waiting = speech;
}

// Shows the text in place of the last one, near the unit, where it covers as little as possible.
void UIBattleHUD::Show(const Speech& speech) {
    constexpr int aboveNumbers = 1000000; // drawing depth that no number over a head reaches
    PlayerController& unit = *speech.unit;
    EndWord();
    Label& label = *cloneBeside(speech.source->object()).component<Label>();
    label.text = speech.text;
    if (speech.width > 0) label.width = speech.width;
    label.depth = aboveNumbers + ++lastNumberDepth;
    word = Word{.text = label, .time = gameTime(), .seconds = speech.seconds, .rank = speech.rank, .unit = unit};
    word->isSkill = speech.source == enemySkillNameObject;
    word->isSpoken = speech.source == spokenObject;
    word->isLast = speech.isLast;
    if (word->isSpoken && unit.object().tag() == names::Monster) ColorBubble(label);
    word->goal = PlaceFor(label, AboveSign(unit, label), Things());
    label.transform().setLocalPosition(word->goal);
    // A text of several lines may not fit above a boss, so it doesn't follow his head.
    const bool isHigh = unit.Boss;
    if (word->isSpoken || (speech.width > 0 && !isHigh)) TieToHead(unit);
    label.object().show(HasRoomForWords());
}

// Gives a speech bubble the colour of enemies. The bubbles of heroes are white.
void UIBattleHUD::ColorBubble(Label& text) {
    static const Color foe = themeColor("foeBubble");
    for (const char* name : {"Plate", "Tip"})
        if (const Object* part = text.object().find(name)) setColor(Ref<Sprite>(part->component<Sprite>()), foe);
}

// Lets the text follow the head of the unit. This is for speech bubbles, which point at their speaker, and for texts of
// several lines.
void UIBattleHUD::TieToHead(PlayerController& unit) {
    constexpr float above = 24; // screen units by which the text can move up to avoid others
    const float aside = word->isSpoken ? 40 : word->text->extent().x / 2;
    for (Widget* part : word->text->object().allBelow<Widget>(Hidden::Include))
        if (part != word->text.get()) part->depth = word->text->depth - 1;
    const Vector3 free = word->text->transform().localPosition(), head = PlaceOver(unit, *word->text);
    word->fromHead = Vector2{std::clamp(free.x - head.x, -aside, aside), std::clamp(free.y - head.y, 0.0f, above)};
    FollowSpeaker();
}

void UIBattleHUD::Speak(PlayerController& unit, const std::string& text, float seconds) {
    const bool isOwn = unit.object().tag() == names::Player; // a hero may ask for help, so his words rank higher
    Say(unit, spokenObject, text, seconds, isOwn ? Rank::Tells : Rank::Chats);
}

// Moves a speech bubble above the unit's head and health bar, and returns the bubble's place in screen units. If the
// bar has moved up to avoid other bars, the bubble stays lower, near its speaker.
Vector3 UIBattleHUD::AboveHead(PlayerController& unit, Label& label) {
    constexpr float tip = 26, aboveHair = 14;
    const HPBarInfo* bar = characterBars.find(unit);
    const bool hasGauge = bar && bar->Panel && bar->Panel->isShown();
    const float lift = hasGauge ? bar->Lift / UIRoot::pixelsFor(object()) : 0;
    const float above = hasGauge ? tip + bar->Room().top() - std::max(lift, 0.0f) : aboveHair;
    label.transform().setPosition(GetInfoWorldPoint(unit, above));
    return label.transform().localPosition();
}

Vector3 UIBattleHUD::AboveSign(PlayerController& unit, Label& label) {
    constexpr float gap = 16;
    label.transform().setPosition(
        GetInfoWorldPoint(unit, gap + (HasBadge(unit) ? characterBars.find(unit)->BadgeRoom() : 0)));
    return label.transform().localPosition();
}

// Moves the label over the unit, and returns the label's place in screen units.
Vector3 UIBattleHUD::PlaceOver(PlayerController& unit, Label& label) {
    return word->isSpoken ? AboveHead(unit, label) : AboveSign(unit, label);
}

void UIBattleHUD::FollowSpeaker() {
    if (!word->unit || word->unit->IsDead()) return;
    constexpr float margin = 30, corner = 12; // screen units
    Label& text = *word->text;
    const Vector3 head = PlaceOver(*word->unit, text);
    // Wherever the unit is, the text never covers the skill buttons or the switches in the lower right corner.
    constexpr float aboveSkills = 168, aboveSwitches = 225, besideSwitches = 90; // screen units
    const Vector2 edge = UIRoot::sizeFor(object()) / 2;
    const float half = text.extent().x / 2, side = std::max(edge.x - half - margin, 0.0f);
    const float y = std::max(head.y + word->fromHead->y, aboveSkills - edge.y);
    const float right = y < aboveSwitches - edge.y ? std::max(side - besideSwitches, 0.0f) : side;
    const float x = std::clamp(head.x + word->fromHead->x, -side, right);
    const float top = std::min(y, HighestPlace(text, x));
    word->goal = {BesideSigns(text, {x, top, head.z}, {-side, right}), top, head.z};
    text.transform().setLocalPosition(word->goal);
    Object* tip = text.object().find("Tip");
    if (!tip) return;
    const Vector3 place = tip->transform().localPosition();
    const float end = std::max(half - corner, 0.0f);
    tip->transform().setLocalPosition({std::clamp(head.x - word->goal.x, -end, end), place.y, place.z});
}

// Moves the text aside if something more important is in the same place now, for example a sign.
void UIBattleHUD::MakeWay() {
    constexpr float pause = 0.2f, speed = 9;
    // How far the text can move, in screen units. Farther from the unit's head, it would seem to belong to nobody.
    const float above = word->isSpoken ? 24 : 60;
    const float below = word->isSpoken ? 40 : 0;
    const float aside = word->text->extent().x / 2; // so that the bubble's tip can still point at the speaker
    const double secondsLeft = word->time + word->seconds - gameTime(); // a text that is about to fade isn't moved
    if (gameTime() - word->placedAt > pause && secondsLeft > 2 * pause) {
        const std::vector<Thing> things = Things();
        word->placedAt = gameTime();
        if (IsInTheWay(*word->text, word->goal, things)) {
            const Vector3 seen = word->text->transform().localPosition();
            // Each search starts at the unit, so that the text doesn't drift away. A text with `fromHead` can't drift.
            const bool startsAtUnit = !word->fromHead && word->unit && !word->unit->IsDead();
            const Vector3 wanted = startsAtUnit ? AboveSign(*word->unit, *word->text) : word->goal;
            word->text->transform().setLocalPosition(seen);
            const Vector3 free = PlaceFor(*word->text, wanted, things), shift = free - word->goal;
            if (!word->fromHead) word->goal = free;
            else
                word->fromHead = Vector2{std::clamp(word->fromHead->x + shift.x, -aside, aside),
                                         std::clamp(word->fromHead->y + shift.y, -below, above)};
        }
    }
    if (word->fromHead) return FollowSpeaker();
    Transform& place = word->text->transform();
    const bool isNew = gameTime() - word->time < pause; // nobody has begun to read the text, so it may jump
    const float share = isNew ? 1 : std::min(speed * frameTime(), 1.0f);
    place.setLocalPosition(place.localPosition() + (word->goal - place.localPosition()) * share);
}

// Shows a text of little importance over the unit, but only if it covers no face, health bar, sign or panel. The text
// leaves early if something else needs the place. Returns false if there was no room.
bool UIBattleHUD::SayBeside(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds) {
    if (!source || unit.IsInvisible() || isOver(unit, unit.IsDead()) || !HasFloor(Rank::Chats)) return false;
    Say(unit, source, text, seconds, Rank::Chats);
    word->yields = true;
    if (!IsInTheWay(*word->text, word->goal, Things())) return true;
    EndWord();
    return false;
}

// Shows a text over the unit, and below it a note of several lines. Both stay long enough to read the note at any speed
// of the game. Without a note, the text stays for the given seconds.
void UIBattleHUD::SayWithNote(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
                              const std::string& note, Rank rank) {
    constexpr float least = 3.5f;
    constexpr int widest = 300;
    if (note.empty()) return Say(unit, source, text, seconds, rank);
    Say(unit, source, text + "\n" + note, least * (Battle::b2xMode() ? Battle::GameSpeed : 1), rank, widest);
}

void UIBattleHUD::UpdateWords() {
    constexpr float rise = 0.12f, fade = 0.2f, readable = 1.2f, patience = 1; // seconds
    UpdateNotices();
    ExplainSign();
    if (waiting && (isOver(waiting->unit, waiting->isLast) || gameTime() - waiting->since > patience)) waiting.reset();
    if (waiting && HasFloor(waiting->rank)) Show(*std::exchange(waiting, {}));
    if (word && !word->text) word.reset();
    // The name of a skill warns the player. This is no longer needed when a hero is on his way to stop the skill.
    if (word && word->isSkill && word->unit && isBeingStopped(*word->unit)) EndWord();
    if (!word) return;
    const auto age = static_cast<float>(gameTime() - word->time);
    Label& text = *word->text;
    const bool givesWay = word->yields && age > readable && (urgent || IsInTheWay(text, word->goal, Things()));
    const bool hasLeft =
        word->unit && ((word->fromHead && !isInPicture(*word->unit)) || (word->yields && word->unit->IsInvisible()));
    if (givesWay || hasLeft || isOver(word->unit, word->isLast)) word->seconds = std::min(word->seconds, age + fade);
    MakeWay();
    text.object().show(HasRoomForWords());
    KeepStageNameFrom(RoomAt(text, word->goal, 1.1f));
    text.setAlpha(clamp01((word->seconds - age) / fade));
    text.transform().setLocalScale(Vector3::one() * std::lerp(0.7f, 1.0f, clamp01(age / rise)));
    if (age >= word->seconds) EndWord();
}

// Removes short notices, such as "Dodged!", if something more important needs their place.
void UIBattleHUD::UpdateNotices() {
    std::erase(notices, nullptr);
    if (notices.empty()) return;
    const std::vector<Thing> things = Things();
    for (auto& notice : notices) {
        Object& whole = *notice->object().parent();
        if (!HasRoomForWords() || IsInTheWay(*notice, whole.transform().localPosition(), things)) whole.destroy();
    }
}

void UIBattleHUD::ShowNotice(PlayerController& target, const Ref<Object>& source, const std::string& words) {
    if (target.IsDead() || !source) return;
    const std::string name = format("{0} {1}", source->name(), target.id());
    // A new notice replaces the last one of the same kind over this unit.
    if (Object* same = source->parent() ? source->parent()->find(name) : nullptr) same->destroy();
    Object& notice = cloneBeside(*source);
    notice.setName(name);
    notice.transform().setPosition(GetInfoWorldPoint(target, 20));
    if (auto* label = notice.below<Label>(Hidden::Include)) {
        if (auto* text = notice.below<Localized>(Hidden::Include)) {
            if (words.empty()) text->OnLocalize(); // the size of the text is needed below
            else text->remove();
        }
        if (!words.empty()) label->text = words;
        label->depth = ++lastNumberDepth;
        const std::vector<Thing> things = Things();
        notice.transform().setLocalPosition(PlaceFor(*label, notice.transform().localPosition(), things));
        if (IsInTheWay(*label, notice.transform().localPosition(), things)) return notice.destroy();
        notices.emplace_back(*label);
    }
    notice.show();
    notice.destroyAfter(1);
}

void UIBattleHUD::OnPhysResist(PlayerController& unit) { ShowNotice(unit, physResistObject); }

// Shows that the unit is immune to a status, for example with "Frost: no use" over an enemy in story mode.
void UIBattleHUD::OnImmune(PlayerController& unit, ImmuneType type) {
    const bool isFoe = unit.object().tag() == names::Monster, isThrow = type == ImmuneType::Knockback;
    if (isFoe && announcesBlow(unit)) return; // the skill that brought the status may still stop the blow
    const auto tell = [&](const std::string& text) { Say(unit, fallObject, text, 1.2f, Rank::Chats); };
    if (isThrow) {
        if (isFoe && std::exchange(hasToldOfWeight, true)) return;
        return tell(localized(isFoe ? "Text_Battle_TooHeavy" : "Text_Battle_StandsFirm"));
    }
    if (!isFoe || TellsValues()) return ShowNotice(unit, physImmuneObject);
    const auto kind = std::ranges::find(StatusKind::All(), type, &StatusKind::immunity);
    if (kind != StatusKind::All().end() && kind->IsTold(true))
        tell(localized("Text_Battle_InVain", memberText<"Text_Immune_">(type)));
}
void UIBattleHUD::OnMagicResist(PlayerController& unit) { ShowNotice(unit, magicResistObject); }
void UIBattleHUD::OnMagicMiss(PlayerController& unit) { ShowNotice(unit, magicMissObject); }
void UIBattleHUD::OnMissed(PlayerController& unit) {
    const bool isOwn = unit.object().tag() == names::Player; // over a hero, "Missed" would mean his own attack
    ShowNotice(unit, magicMissObject, localized(isOwn ? "Text_Battle_Dodged" : "Text_Battle_Missed"));
}

// Returns "Stopped!". If another enemy still announces a blow, the text also names the stopped blow.
static std::string stoppedWords(const PlayerController& foe, const Skill* blow) {
    bool isOtherAbout = false;
    eachUnit(names::Monster, [&](const PlayerController& other) {
        isOtherAbout |= &other != &foe && !other.IsDead() && announcesBlow(other);
    });
    return blow && isOtherAbout ? localized("Text_Battle_StoppedOne", blow->GetName())
                                : localized("Text_Battle_Stopped");
}

void UIBattleHUD::OnSkillCancel(PlayerController& unit) {
    const Battle* battle = Battle::Current();
    const Camera* camera = Camera::main();
    if (word && word->isSkill && word->unit == &unit) EndWord();
    if (unit.IsDead() || !battle || !battle->IsPlaying() || !skillCancelPrefab || !camera) return;
    if (goesToPlace(unit) && leavesDanger(unit)) return; // the player has interrupted the skill by an order
    const Vector3 angles = camera->transform().rotation().euler();
    Object& effect = clone(*skillCancelPrefab, unit.transform().position(), Quaternion::euler(angles.x, angles.y, 0));
    effect.show();
    effect.send("SetTarget", unit.object());
    // If the monster sleeps or runs away, nobody has stopped its skill, so "Stopped!" isn't shown.
    if (unit.object().component<Sleeper>() || runsHome(unit)) return;
    if (isStoryHero(unit)) {
        const auto begun = std::ranges::find_if(unit.skills, [](auto& skill) { return skill && skill->inSkillAction; });
        const bool isKept = begun != unit.skills.end() && !(*begun)->castByAuto;
        return Say(unit, fallObject, localized(isKept ? "Text_Battle_InterruptedReady" : "Text_Battle_Interrupted"),
                   isKept ? 2 : 1.5f);
    }
    if (unit.object().tag() != names::Monster || Battle::ArenaMode()) return;
    const auto* ai = unit.object().component<AI_Base>();
    const Skill* blow = ai ? ai->NextSkill() : nullptr;
    const auto* strikes = dynamic_cast<const Skill_Strikes*>(blow);
    // The player has not seen this blow coming, so "Stopped!" would tell him nothing.
    if (blow && !canBeSpoilt(*blow) && !(strikes && strikes->LeavesTime())) return;
    const bool hasRoom = HasFloor(Rank::Matters) && advice.HasRoom(Advice::Explains);
    const auto* brew = dynamic_cast<const Skill_Brew*>(blow);
    std::string note = brew && brew->HasSpilt() ? SkillNotes::onSpilt(*brew) : "";
    if (blow && note.empty()) note = SkillNotes::onStopped(*blow, hasRoom);
    if (!note.empty()) advice.Begin(Advice::Explains);
    // The enemy may still hold a hero by an earlier skill. Without this note, the player would think that stopping the
    // enemy has failed.
    if (const auto held = heldBy(unit); note.empty() && held.size() == 1)
        note = localized("Text_Battle_StillHeld", localized(held.front()->characterInfo->NAME));
    SayWithNote(unit, fallObject, stoppedWords(unit, blow), 1.2f, note, Rank::Matters);
}

} // namespace game
