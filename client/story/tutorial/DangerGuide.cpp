#include "client/story/tutorial/DangerGuide.h"

#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowOnAll.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StoryFight.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/GameDataTable.h"
#include "client/data/Story.h"
#include "client/lobby/Greetings.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/DangerWords.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Format.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Touches.h"

namespace game {

static constexpr const char* autoSpends = "KEEP"; // the step about skills that Auto has just cast
static constexpr float between = 0.1f; // seconds from one look at the fight to the next

static bool isTold(const std::string& what) { return PlayerPrefsScript::GetInt(StoredKeys::Saw(what)) != 0; }
static void markTold(const std::string& what) { PlayerPrefsScript::SetInt(StoredKeys::Saw(what), 1); }

// ---- What there is to tell ----

// Whoever has won a stage himself has a time there, and knows what waits. A rich account was given its victories.
static bool isNewStage() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (!info || info->world != WORLD_TYPE::DUNGEON || !UserDataManager::Instance) return false;
    if (info->Act == 0) return true; // the prologue is played once
    if (isBattleRepeated()) return false;
    const auto progress = stageProgress();
    return progress && progress->bestPlayTime == 0;
}

std::vector<DangerGuide::Known>& DangerGuide::Untold() {
    if (untold) return *untold;
    untold.emplace();
    if (!isNewStage()) return *untold;
    for (auto& [key, rows] : GameDataTable::Instance().GetTutorialData())
        if (TutorialScript::IsDanger(*rows.front()) && !isTold(key))
            if (const auto danger = Danger::Read(rows.front()->BehaviorValue))
                untold->push_back({.row = rows.front(), .danger = *danger});
    return *untold;
}

// ---- The fight ----

void DangerGuide::WatchHand() {
    if (Input::pointerIsDown()) touchedAt = realTime();
    const UIBattleHUD* hud = UIBattleHUD::Current();
    if (!hud || !hud->bPickDragMode()) return;
    dragged = hud->PickObject();
    draggedAt = battleTime();
}

bool DangerGuide::Watch(Known& known) {
    constexpr float moment = 0.5f; // seconds: whoever is hit does not count as able to move meanwhile
    PlayerController* unit = known.danger.Find();
    if (battleTime() > known.seenAt + moment) known.since = battleTime();
    if (unit) known.seenAt = battleTime();
    for (PlayerController* concerned : {known.unit.get(), unit}) // what helps may also end the danger
        if (concerned && known.danger.IsAnswered(*concerned, DeedsSince(known.since))) {
            known.unit = concerned;
            return false;
        }
    known.unit = unit;
    return true;
}

// He chooses a target, holds a hero or presses a button; a skill is shown large; or another lesson goes on, perhaps with the
// next blow of a hero.
bool DangerGuide::MaySpeak() const {
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const bool isBusy = !hud || hud->IsSteered() || hud->IsAnnouncing();
    bool isActing = false;
    eachUnit(names::Player, [&](PlayerController& hero) { isActing |= hero.IsPlayingCinematicSkill(); });
    const bool isLesson = TutorialScript::IsPlayingTutorial() || TutorialScript::Awaits("EVENT_BATTLE_PLAYERATTACK");
    return !isBusy && !isActing && !isLesson && !findObject("Tutorial");
}

// What he has pressed.
static bool isSkillOnItsWay() {
    bool isComing = false;
    eachUnit(names::Player, [&](PlayerController& hero) { isComing |= hero.AwaitsHelp(); });
    eachUnit(names::Monster, [&](PlayerController& foe) { isComing |= awaitsAnswer(foe); });
    return isComing;
}

static bool isAnybodyNearlyDown() {
    bool isWeak = false;
    eachUnit(names::Player, [&](PlayerController& hero) { isWeak |= !hero.IsDead() && hero.IsHealthWarn(); });
    return isWeak;
}

constexpr float little = 0.25f; // of a foe's health: his tricks are soon over

// All others go home with their chief.
static bool isChiefNearlyDown() {
    float most = 0;
    eachUnit(names::Monster, [&](const PlayerController& foe) {
        const auto isCrown = [](auto& sign) { return sign.icon == "icon.crown"; };
        if (!foe.IsDead() && std::ranges::any_of(UnitSign::Of(foe), isCrown)) most = std::max(most, foe.HPRate());
    });
    return most > 0 && most < little;
}

// Of the blow that he announces, or of another one a moment ago.
bool DangerGuide::HasSpokenOf(const PlayerController& foe) const {
    constexpr float moment = 3; // seconds
    if (toldAt == 0) return false;
    const Skill* blow = toldOf.get() == &foe ? comingBlow(foe) : nullptr;
    return battleTime() < toldAt + moment || (blow && blow->castAt < toldAt);
}

// For some time after other words.
bool DangerGuide::IsQuietAbout(const Known& known) const {
    return battleTime() < (known.danger.HasSign() ? signsFrom : quietUntil);
}

// What he has never seen, and could not guess, she explains at once: he must not spend a skill on it in vain.
bool DangerGuide::MaySpeakOf(const Known& known, const DangerHelp& help) const {
    constexpr float toStop = 1.2f, ownTime = 0.6f; // seconds in which the player may help himself
    constexpr double pause = 0.8; // his next touch may be on its way
    const float seenFor = battleTime() - known.since;
    if (isChiefNearlyDown()) return false; // nothing new matters any more
    const bool isReady = help.skill && help.skill->EnoughCost();
    if (isReady && help.isLater && !known.danger.KeepsSkill()) return false; // its hero is about to get up
    if (help.stopped && !known.danger.IsAboutBlow() && seenFor < toStop) return false; // he may know the hand
    if (known.danger.ExplainsAtOnce()) return true;
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const bool isAboutFoe = known.unit->object().tag() == names::Monster;
    if (IsQuietAbout(known) || isSkillOnItsWay() || (hud && hud->IsCallingForHelp())) return false;
    if (isAboutFoe && isAnybodyNearlyDown()) return false; // he comes first
    return known.danger.HasSign() || (realTime() - touchedAt >= pause && seenFor >= ownTime);
}

void DangerGuide::TellLater(const std::string& what) {
    if (!repeated.insert(what).second) return;
    PlayerPrefsScript::SetInt(StoredKeys::Saw(what), 0);
    untold.reset(); // reads again what was told
    quietUntil = signsFrom = battleTime();
    touchedAt = realTime();
}

// A blow that can still be stopped shows so by its sign, which is explained by a danger of its own. Only some need words, once.
static std::string stopping(const TutorialData& row) { return row.Condition + "_Stop"; }
// What a sign of a blow means she says only once, whatever helps.
static bool saysAll(const Danger& danger) { return danger.IsAboutBlow() || danger.KeepsSkill(); }
bool DangerGuide::HasToTellToStop(const Known& known) {
    const bool isNew = !known.hasToldToStop && !isTold(stopping(*known.row));
    return known.danger.IsAboutBlow() || (isNew && Localization::has(known.row->Description_Nimue + "_Stop"));
}

std::optional<DangerHelp> DangerGuide::AnswerTo(const Known& known, PlayerController* concerned) const {
    if (!concerned || Danger::IsBeingAnswered(*concerned)) return {};
    if (known.danger.ExplainsBlow() && HasSpokenOf(*concerned)) return {};
    const bool isFoeNearlyDown = concerned->object().tag() == names::Monster && concerned->HPRate() < little;
    if (isFoeNearlyDown && !concerned->Boss && !known.danger.ExplainsAtOnce()) return {}; // a boss still has time
    auto help = known.danger.Help(*concerned);
    if (!help || (help->stopped && !HasToTellToStop(known))) return {};
    const bool isSoon = !help->skill || help->skill->EnoughCost();
    return isSoon || known.danger.Passes() ? help : std::nullopt;
}

// Auto asks before each skill. Some foes take their time, and some words never come.
bool DangerGuide::IsAboutToSpeak() {
    constexpr float longest = 6; // seconds, for each danger
    if (Tutorial::bNoTutorial || !Lessons::areOn || isAnybodyNearlyDown() || isChiefNearlyDown()) return false;
    if (battleTime() < autoFrom) return true;
    for (auto& known : Untold()) {
        if (known.awaited > longest || IsQuietAbout(known)) continue;
        if (!known.danger.IsAhead() && !AnswerTo(known, known.danger.Find())) continue;
        known.awaited += between;
        autoFrom = battleTime() + between;
    }
    return battleTime() < autoFrom;
}
static const bool isAsked = Tutorial::isAboutToSpeak.always([] {
    auto* guide = findAny<DangerGuide>();
    return guide && guide->IsAboutToSpeak();
});

void DangerGuide::onFrame() {
    const Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying() || battle->bPause) return;
    WatchHand();
    if (Tutorial::bNoTutorial || !Lessons::areOn) return;
    constexpr float latest = 4; // seconds: then he thinks of something else
    std::erase_if(unexplained,
                  [](auto& sign) { return !sign.foe || sign.foe->IsDead() || battleTime() > sign.since + latest; });
    for (auto& sign : unexplained) UnitWords::tellSign(*sign.foe, sign.note); // as soon as there is room
    if (battleTime() < nextLook) return;
    nextLook = battleTime() + between;
    std::erase_if(Untold(), [&](Known& known) {
        if (Watch(known)) return false;
        markTold(known.row->Condition);
        const std::string note = known.row->Description_Nimue + "_Note";
        if (Localization::has(note) && !spokenOf.contains(known.row->Condition))
            unexplained.push_back({known.unit, note, battleTime()});
        return true;
    });
    if (!MaySpeak()) return;
    // First what the player can answer at once.
    for (const bool isLate : {false, true})
        for (auto known = untold->begin(); known != untold->end(); ++known) {
            const auto help = AnswerTo(*known, known->unit.get());
            if (!help || (help->skill && !help->skill->EnoughCost()) != isLate || !MaySpeakOf(*known, *help)) continue;
            Speak(*known, *help);
            if (!help->stopped || saysAll(known->danger)) untold->erase(known);
            else known->hasToldToStop = true; // the danger itself is still to be seen
            return;
        }
}

// ---- The words ----

static Object* buttonOf(const Skill& skill) {
    for (SkillButton& plate : componentsOf<SkillButton>())
        for (size_t slot = 0; slot < plate.skills.size() && slot < plate.subButtons.size(); slot++)
            if (plate.skills[slot].get() == &skill && plate.subButtons[slot] && plate.subButtons[slot]->isActive())
                return plate.subButtons[slot].get();
    return nullptr;
}

static std::string boxAround(const Object& button, bool hasHand) {
    return format(
        "{{'bShowRoundedBox':true|'fingerContainerSX':1|'fingerContainerSY':1|'fingerContainerSZ':1|"
        "'fingerSpeechType':'{0}'|'roundBoxParentPath':'{1}'}}",
        hasHand ? "UP" : "", TutorialScript::BuildPath(button));
}

// The guide stands at the right, as long as nothing that she means is there.
static std::string sideBeside(const PlayerController& unit, const DangerHelp& help, const Object* button) {
    constexpr float free = 0.72f, figure = 0.2f; // of the width of the screen
    const Area* plate = button ? button->component<Area>() : nullptr;
    if (plate && Touches::screenRect(*plate).x < figure * static_cast<float>(Graphics::width())) return "RIGHT";
    const Camera* camera = Camera::main();
    const auto isFree = [&](Vector3 place) {
        return !camera || camera->worldToScreen(place).x < free * static_cast<float>(Graphics::width());
    };
    const bool isCornerFree = !help.button; // it is one of the switches there
    return isCornerFree && isFree(unit.LandPosition()) && (!help.hero || isFree(help.to)) ? "RIGHT" : "LEFT";
}

// The key of what fits to this moment. Without such a text the usual one does.
static std::string wordsFor(const std::string& usual, const DangerHelp& help) {
    const bool isLoading = help.skill && !help.skill->EnoughCost();
    const std::pair<const char*, bool> endings[] = {{"_Stop", help.stopped != nullptr},
                                                    {"_Later", isLoading},
                                                    {"_Cast", help.skill && !help.stopped && !help.isLater},
                                                    {"_All", help.isForAll},
                                                    {"_Drag", help.hero != nullptr},
                                                    {"_Near", !help.hero && !help.skill}}; // somebody is there already
    for (auto& [ending, isMeant] : endings)
        if (isMeant && Localization::has(usual + ending)) return usual + ending;
    return usual;
}

void DangerGuide::Speak(const Known& known, const DangerHelp& help) {
    // Seconds for the player, at any speed. What comes of a blow that was not stopped follows soon.
    const float pace = Battle::b2xMode() ? Battle::GameSpeed : 1;
    quietUntil = battleTime() + (known.danger.IsAboutBlow() ? 3 : 10) * pace;
    signsFrom = battleTime() + 3 * pace;
    if (known.danger.ExplainsBlow()) {
        toldOf = known.unit;
        toldAt = battleTime();
    }
    if (UIBattleHUD* hud = UIBattleHUD::Current()) {
        hud->advice.Begin(Advice::Guides);
        if (hud->word && hud->word->unit == known.unit) hud->EndWord(); // she says the same
    }
    spokenOf.insert(known.row->Condition);
    const PlayerController& unit = help.stopped ? *help.stopped : *known.unit;
    constexpr float toAnswer = 1; // battle time: who does at once what she says must not come too late
    if (auto* ai = unit.object().component<AI_Base>()) ai->LeaveTime(toAnswer);
    autoFrom = battleTime() + toAnswer;
    const PlayerController *hero = unitOf(help.hero.get()), *victim = known.danger.Victim(unit);
    const auto others = help.stopped ? std::vector<PlayerController*>() : known.danger.Others(unit);
    const std::string skill = help.skill ? help.skill->GetName() : "",
                      name = localized(others.empty() ? unit.characterInfo->NAME : "Text_Danger_Everybody"),
                      helper = hero ? localized(hero->characterInfo->NAME) : "",
                      endangered = victim ? localized(victim->characterInfo->NAME) : "";
    const std::string words = wordsFor(known.row->Description_Nimue, help);
    const Object* button = help.button ? help.button.get() : help.skill ? buttonOf(*help.skill) : nullptr;
    const bool isSpent = help.skill && Battle::IsAutoMode() && !help.skill->EnoughCost() && help.skill->castByAuto;
    const bool teachesAuto = isSpent && !isTold(autoSpends);
    // The last touch is the answer, if that is due now.
    const auto step = [&](const std::string& condition, const std::string& text, bool isAnswered) {
        auto row = make<TutorialData>(*known.row);
        row->Condition = condition;
        row->Description_Nimue = dangerWords(text, {skill, name, helper, endangered});
        row->NimueType = sideBeside(unit, help, button);
        row->TouchType = isAnswered ? "through" : "touch";
        if (button) row->ScreenData = boxAround(*button, isAnswered);
        return row;
    };
    const bool isDue = help.hero || help.button || (help.skill && !help.isLater);
    const bool isOther = help.stopped && !saysAll(known.danger); // than what the danger itself needs
    Rows<TutorialData> steps = {
        step(isOther ? stopping(*known.row) : known.row->Condition, words, isDue && !teachesAuto)};
    if (teachesAuto) steps.push_back(step(autoSpends, "Text_Tutor_Keep", true));
    auto end = make<TutorialData>();
    end->Behavior = "DESTROY";
    end->TouchType = "zone";
    steps.push_back(end);
    TutorialScript::Play(steps);
    if (TutorialScript* lesson = TutorialScript::Overlay()) {
        lesson->MarkUnit(unit.object());
        for (PlayerController* other : others) lesson->MarkUnit(other->object());
        for (auto& other : isDue && !teachesAuto ? help.others : std::vector<Ref<Skill>>())
            if (Object* like = buttonOf(*other)) lesson->AlsoShow(*like);
        const bool isAttack = unit.object().tag() == names::Monster;
        if (help.isForAll) lesson->ShowBox(*help.hero, help.to, isAttack ? &unit.object() : nullptr);
        else if (help.hero) lesson->ShowDrag(*help.hero, help.to, isAttack);
        if (help.hero && !others.empty()) {
            lesson->AwaitOrderFor(*known.unit);
            for (PlayerController* other : others) lesson->AwaitOrderFor(*other);
        }
        lesson->StandAside();
    }
}

REGISTER(DangerGuide, Component) {}

} // namespace game
