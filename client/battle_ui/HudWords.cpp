// Words over heads.
#include <algorithm>
#include <utility>

#include "client/battle/AI_Base.h"
#include "client/battle/BlowStopping.h"
#include "client/battle/Skill.h"
#include "client/battle/Skill_Flop.h"
#include "client/battle/StatusKind.h"
#include "client/battle/StatusRules.h"
#include "client/battle/StoryFight.h"
#include "client/battle/Units.h"
#include "client/battle_ui/SkillNotes.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "client/data/MemberText.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// While the player chooses a target, or the guide holds the fight to speak, there is one thing to read.
bool UIBattleHUD::HasRoomForWords() const {
    const Battle* battle = Battle::Current();
    return choiceTargets.empty() && !(battle && battle->bPause);
}

bool UIBattleHUD::IsAnnouncing() const {
    for (auto* notice : {&ReadyLabel, &StartLabel, &appreanceCatObject})
        if (*notice && (*notice)->isActive()) return true;
    return false;
}

// Beside the numbers: who casts what, and who is in danger. It stays for some seconds.
void UIBattleHUD::Say(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds) {
    const int mostSkills = Battle::ArenaMode() ? 1 : 2; // more cannot be read at once
    constexpr int aboveNumbers = 1000000; // a number that grows would hide it
    if (!source) return;
    const bool isSkill = source == enemySkillNameObject;
    const auto old =
        std::ranges::find_if(words, [&](const Word& word) { // the oldest skill, or its danger when it falls
            return isSkill ? word.isSkill : !word.isSkill && word.unit == &unit;
        });
    if (old != words.end() && (!isSkill || std::ranges::count_if(words, &Word::isSkill) >= mostSkills)) {
        with(old->text, [](Label& label) { label.object().destroy(); });
        words.erase(old);
    }
    Label& label = *cloneBeside(source->object()).component<Label>();
    label.text = text;
    label.depth = aboveNumbers + ++lastNumberDepth;
    words.push_back({label, gameTime(), seconds, isSkill, unit});
    label.transform().setPosition(GetInfoWorldPoint(unit, 16));
    words.back().goal = NumberPlace(label, label.transform().localPosition());
    label.transform().setLocalPosition(words.back().goal);
    label.object().show(HasRoomForWords());
}

// The bubble stays at the one who speaks, and points at him.
void UIBattleHUD::Speak(PlayerController& unit, const std::string& text, float seconds) {
    constexpr float aside = 40, above = 24; // units by which it makes room for others
    if (!spokenObject) return;
    Say(unit, spokenObject, text, seconds);
    Word& word = words.back();
    for (Widget* part : word.text->object().allBelow<Widget>(Hidden::Include))
        if (part != word.text.get()) part->depth = word.text->depth - 1;
    lastNumberDepth++; // the next bubble lies above the whole of this one
    const Vector3 free = word.text->transform().localPosition(), head = AboveHead(unit, *word.text);
    word.beside = Vector2{std::clamp(free.x - head.x, -aside, aside), std::clamp(free.y - head.y, 0.0f, above)};
    FollowSpeaker(word);
}

// In units of the screen, for the tip of a bubble.
Vector3 UIBattleHUD::AboveHead(PlayerController& unit, Label& label) {
    constexpr float aboveGauge = 34, aboveHair = 14;
    const HPBarInfo* bar = characterBars.find(unit);
    const bool hasGauge = bar && bar->Panel && bar->Panel->isShown();
    label.transform().setPosition(GetInfoWorldPoint(unit, hasGauge ? aboveGauge : aboveHair));
    return label.transform().localPosition();
}

void UIBattleHUD::FollowSpeaker(Word& word) {
    if (!word.beside || !word.text || !word.unit || word.unit->IsDead()) return;
    constexpr float margin = 30, corner = 24; // units
    const Vector3 head = AboveHead(*word.unit, *word.text);
    const float half = word.text->extent().x / 2,
                side = std::max(UIRoot::sizeFor(object()).x / 2 - half - margin, 0.0f);
    const float x = std::clamp(head.x + word.beside->x, -side, side);
    const float y = std::min(head.y + word.beside->y, HighestNumber(*word.text));
    word.goal = {x, y, head.z};
    word.text->transform().setLocalPosition(word.goal);
    Object* tip = word.text->object().find("Tip");
    if (!tip) return;
    const Vector3 place = tip->transform().localPosition();
    const float end = std::max(half - corner, 0.0f);
    tip->transform().setLocalPosition({std::clamp(head.x - x, -end, end), place.y, place.z});
}

// Figures, signs and panels move, and what stands there has to be read.
void UIBattleHUD::MakeWay(Word& word) {
    constexpr float pause = 0.2f, speed = 9;
    constexpr float aside = 130, below = 40, above = 60; // units from the head: farther away, a bubble is nobody's
    const double left = word.time + word.seconds - gameTime(); // what fades stays where it is
    if (gameTime() - word.placedAt > pause && left > 2 * pause && IsInTheWay(*word.text, word.goal)) {
        word.placedAt = gameTime();
        const Vector3 free = NumberPlace(*word.text, word.goal);
        if (word.beside) {
            const Vector3 way = free - word.goal;
            word.beside = Vector2{std::clamp(word.beside->x + way.x, -aside, aside),
                                  std::clamp(word.beside->y + way.y, -below, above)};
        } else word.goal = free;
    }
    if (word.beside) return FollowSpeaker(word);
    Transform& place = word.text->transform();
    const bool isNew = gameTime() - word.time < pause; // nobody has begun to read it
    const float share = isNew ? 1 : std::min(speed * frameTime(), 1.0f);
    place.setLocalPosition(place.localPosition() + (word.goal - place.localPosition()) * share);
}

// Only where it covers no face, gauge, or sign, and until somebody walks there.
bool UIBattleHUD::SayBeside(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds) {
    if (!source) return false;
    Say(unit, source, text, seconds);
    Word& word = words.back();
    word.yields = true;
    if (!IsInTheWay(*word.text, word.goal)) return true;
    word.text->object().destroy();
    words.pop_back();
    return false;
}

// The note stands below in several lines, for long enough to read it at any speed of the game.
void UIBattleHUD::SayWithNote(PlayerController& unit, const Ref<Label>& source, const std::string& text, float seconds,
                              const std::string& note) {
    constexpr float least = 3.5f;
    constexpr int widest = 300;
    if (note.empty() || !source) return Say(unit, source, text, seconds);
    const int before = std::exchange(source->width, widest);
    Say(unit, source, text + "\n" + note, least * (Battle::b2xMode() ? Battle::GameSpeed : 1));
    source->width = before;
}

void UIBattleHUD::UpdateWords() {
    constexpr float rise = 0.12f, fade = 0.2f, readable = 1.2f; // seconds
    for (Word& word : words) {
        const float age = gameTime() - word.time;
        if (!word.yields || !word.text || age < readable || !(urgency.first || IsInTheWay(*word.text, word.goal)))
            continue;
        word.seconds = std::min(word.seconds, age + fade);
        word.yields = false;
    }
    std::erase(notices, nullptr);
    std::erase_if(words, [&](Word& word) {
        if (word.isSkill && word.unit && word.unit->IsDead()) // he does nothing any more
            word.seconds = std::min(word.seconds, static_cast<float>(gameTime() - word.time) + fade);
        const float age = gameTime() - word.time;
        if (!word.text) return true;
        if (!word.yields) MakeWay(word);
        word.text->object().show(HasRoomForWords());
        KeepStageNameFrom(RoomAt(*word.text, word.goal, 1.1f));
        word.text->setAlpha(clamp01((word.seconds - age) / fade));
        word.text->transform().setLocalScale(Vector3::one() * std::lerp(1.3f, 1.0f, clamp01(age / rise)));
        if (age < word.seconds) return false;
        word.text->object().destroy();
        return true;
    });
}

void UIBattleHUD::ShowNotice(PlayerController& target, const Ref<Object>& source, const std::string& words) {
    if (target.IsDead() || !source) return;
    const std::string name = format("{0} {1}", source->name(), target.id());
    if (Object* same = source->parent() ? source->parent()->find(name) : nullptr) same->destroy(); // one blow, one word
    Object& notice = cloneBeside(*source);
    notice.setName(name);
    notice.transform().setPosition(GetInfoWorldPoint(target, -20));
    if (auto* label = notice.below<Label>(Hidden::Include)) {
        label->effectColor = target.object().tag() == names::Monster ? Color(0, 0, 0) : Color(1, 1, 1);
        if (auto* text = notice.below<Localized>(Hidden::Include)) {
            if (words.empty()) text->OnLocalize(); // its size counts
            else text->remove();
        }
        if (!words.empty()) label->text = words;
        notice.transform().setLocalPosition(NumberPlace(*label, notice.transform().localPosition()));
        notices.emplace_back(*label);
    }
    notice.show();
    notice.destroyAfter(1);
}

void UIBattleHUD::OnPhysResist(PlayerController& unit) { ShowNotice(unit, physResistObject); }

// A foe is hurt all the same, so the story says what has failed: that he did not freeze, for example. The blow that he
// announces is stopped nevertheless, which counts more.
void UIBattleHUD::OnImmune(PlayerController& unit, ImmuneType type) {
    const bool isFoe = unit.object().tag() == names::Monster, isThrow = type == ImmuneType::Knockback;
    if (isFoe && announcesBlow(unit)) return;
    if (isThrow) {
        if (isFoe && std::exchange(hasToldOfWeight, true)) return;
        return ShowNotice(unit, physImmuneObject, localized(isFoe ? "Text_Battle_TooHeavy" : "Text_Battle_StandsFirm"));
    }
    if (!isFoe || TellsValues()) return ShowNotice(unit, physImmuneObject);
    const auto kind = std::ranges::find(StatusKind::All(), type, &StatusKind::immunity);
    if (kind != StatusKind::All().end() && kind->IsTold(true))
        ShowNotice(unit, physImmuneObject, localized("Text_Battle_InVain", memberText<"Text_Immune_">(type)));
}
void UIBattleHUD::OnMagicResist(PlayerController& unit) { ShowNotice(unit, magicResistObject); }
void UIBattleHUD::OnMagicMiss(PlayerController& unit) { ShowNotice(unit, magicMissObject); }
void UIBattleHUD::OnMissed(PlayerController& unit) {
    ShowNotice(unit, magicMissObject, localized("Text_Battle_Missed"));
}

void UIBattleHUD::OnSkillCancel(PlayerController& unit) {
    const Battle* battle = Battle::Current();
    const Camera* camera = Camera::main();
    if (unit.IsDead() || !battle || !battle->IsPlaying() || !skillCancelPrefab || !camera) return;
    const Vector3 angles = camera->transform().rotation().euler();
    Object& effect = clone(*skillCancelPrefab, unit.transform().position(), Quaternion::euler(angles.x, angles.y, 0));
    effect.show();
    effect.send("SetTarget", unit.object());
    if (isStoryHero(unit)) return Say(unit, fallObject, localized("Text_Battle_Interrupted"), 1.2f);
    if (unit.object().tag() != names::Monster || Battle::ArenaMode()) return;
    const auto* ai = unit.object().component<AI_Base>();
    const Skill* blow = ai ? ai->NextSkill() : nullptr;
    if (dynamic_cast<const Skill_Flop*>(blow)) return; // no hand has promised that this would stop a jump
    std::string note = blow && advice.HasRoom(Advice::Explains) ? SkillNotes::onStopped(*blow) : "";
    if (!note.empty()) advice.Begin(Advice::Explains);
    // What he did before goes on: without a word it looks as if nothing had been stopped.
    if (const auto held = heldBy(unit); note.empty() && held.size() == 1)
        note = localized("Text_Battle_StillHeld", localized(held.front()->characterInfo->NAME));
    SayWithNote(unit, fallObject, localized("Text_Battle_Stopped"), 1.2f, note);
}

} // namespace game
