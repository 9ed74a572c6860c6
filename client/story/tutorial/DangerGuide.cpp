#include "client/story/tutorial/DangerGuide.h"

#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/AnnouncedBlows.h"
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

// Name of a setting: the player has read how to save skills in the Auto mode.
static constexpr const char* savingSkills = "KEEP";
static constexpr float lookInterval = 0.1f; // seconds between two searches for dangers

static bool isTold(const std::string& what) { return PlayerPrefsScript::GetInt(StoredKeys::Saw(what)) != 0; }
static void markTold(const std::string& what) { PlayerPrefsScript::SetInt(StoredKeys::Saw(what), 1); }

// ---- The dangers to explain ----

// Whether this stage of the story is new to the player. Some accounts begin with won stages: these have no best time,
// and count as new, too.
static bool isNewStage() {
    const EnterBattleInfo* info = Battle::BATTLE_INFO();
    if (!info || info->world != WORLD_TYPE::DUNGEON || !UserDataManager::Instance) return false;
    if (info->Act == 0) return true; // the prologue is played only once, so it is always new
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
    // Seconds for which Find() can return null before the danger counts as over.
    constexpr float moment = 0.5f;
    PlayerController* unit = known.danger.Find();
    if (battleTime() > known.seenAt + moment) known.since = battleTime();
    if (unit) known.seenAt = battleTime();
    // If the player has just ended the danger, Find() no longer returns its unit. So the last unit is checked, too.
    for (PlayerController* concerned : {known.unit.get(), unit})
        if (concerned && known.danger.IsAnswered(*concerned, DeedsSince(known.since))) {
            known.unit = concerned;
            return false;
        }
    known.unit = unit;
    return true;
}

// Whether a text may appear now. False while the player gives an order, a large announcement or a cinematic skill is
// shown, or another tutorial runs or is about to begin.
bool DangerGuide::MaySpeak() const {
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const bool isBusy = !hud || hud->IsSteered() || hud->IsAnnouncing();
    bool isActing = false;
    eachUnit(names::Player, [&](PlayerController& hero) { isActing |= hero.IsPlayingCinematicSkill(); });
    const bool isLesson = TutorialScript::IsPlayingTutorial() || TutorialScript::Awaits("EVENT_BATTLE_PLAYERATTACK");
    return !isBusy && !isActing && !isLesson && !findObject("Tutorial");
}

// Whether a skill that the player has ordered will soon take effect (see HelpOnTheWay.h).
static bool isSkillOnItsWay() {
    bool isComing = false;
    eachUnit(names::Player, [&](PlayerController& hero) { isComing |= hero.IsKeptAlive(); });
    eachUnit(names::Monster, [&](PlayerController& foe) { isComing |= waitsWithBlow(foe); });
    return isComing;
}

static bool isAnybodyNearlyDown() {
    bool isWeak = false;
    eachUnit(names::Player, [&](PlayerController& hero) { isWeak |= !hero.IsDead() && hero.IsHealthWarn(); });
    return isWeak;
}

constexpr float nearlyDead = 0.25f; // share of an enemy's health: below it, the enemy dies too soon for a text

// Whether the enemies' leaders, who have a crown over their heads, are nearly dead. The other enemies give up when
// their leaders die.
static bool isLeaderNearlyDead() {
    float most = 0;
    eachUnit(names::Monster, [&](const PlayerController& foe) {
        const auto isCrown = [](auto& sign) { return sign.icon == "icon.crown"; };
        if (!foe.IsDead() && std::ranges::any_of(UnitSign::Of(foe), isCrown)) most = std::max(most, foe.HPRate());
    });
    return most > 0 && most < nearlyDead;
}

// Whether the guide has already explained the blow that this enemy announces, or any blow in the last seconds.
bool DangerGuide::HasSpokenOf(const PlayerController& foe) const {
    constexpr float moment = 3; // seconds
    if (explainedAt == 0) return false;
    const Skill* blow = explainedFoe.get() == &foe ? comingBlow(foe) : nullptr;
    return battleTime() < explainedAt + moment || (blow && blow->castAt < explainedAt);
}

// Whether the text has to wait, because another text was shown a short time ago.
bool DangerGuide::IsQuietAbout(const Known& known) const {
    return battleTime() < (known.danger.HasSign() ? signsQuietUntil : quietUntil);
}

// Whether the text about this danger may appear now. Usually, the player first gets some time to react. But a danger
// that nobody could understand is explained at once, before the player wastes a skill on it.
bool DangerGuide::MaySpeakOf(const Known& known, const DangerHelp& help) const {
    // Seconds for which the player can react before a text appears: `toStop` if a skill can stop the blow, `ownTime`
    // otherwise.
    constexpr float toStop = 1.2f, ownTime = 0.6f;
    constexpr double pause = 0.8; // real seconds without a touch before a text appears, so that it interrupts no order
    const float seenFor = battleTime() - known.since;
    if (isLeaderNearlyDead()) return false; // the other enemies give up soon
    const bool isReady = help.skill && help.skill->EnoughCost();
    if (isReady && help.isLater && !known.danger.KeepsSkill()) return false; // the skill's hero is busy for a moment
    // The player first gets time to stop the blow without a text.
    if (help.stopped && !known.danger.IsAboutBlow() && seenFor < toStop) return false;
    if (known.danger.ExplainsAtOnce()) return true;
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const bool isAboutFoe = known.unit->object().tag() == names::Monster;
    if (IsQuietAbout(known) || isSkillOnItsWay() || (hud && hud->IsCallingForHelp())) return false;
    if (isAboutFoe && isAnybodyNearlyDown()) return false; // a badly hurt hero needs help first
    return known.danger.HasSign() || (realTime() - touchedAt >= pause && seenFor >= ownTime);
}

void DangerGuide::TellLater(const std::string& what) {
    if (!repeated.insert(what).second) return;
    PlayerPrefsScript::SetInt(StoredKeys::Saw(what), 0);
    untold.reset(); // Untold() reads the dangers again, including this one
    quietUntil = signsQuietUntil = battleTime();
    touchedAt = realTime();
}

// Returns the name of the setting that remembers whether the text about stopping the blow was shown.
static std::string keyOfStopText(const TutorialData& row) { return row.Condition + "_Stop"; }
// Whether a single text explains the danger. Other dangers first get a text about stopping the blow, and a second text
// if nobody stops it.
static bool needsOneText(const Danger& danger) { return danger.IsAboutBlow() || danger.KeepsSkill(); }
// Whether the guide has to say that a skill can stop the blow: always if this is the whole advice, otherwise only the
// first time.
bool DangerGuide::HasToTellToStop(const Known& known) {
    const bool isNew = !known.hasToldToStop && !isTold(keyOfStopText(*known.row));
    return known.danger.IsAboutBlow() || (isNew && Localization::has(known.row->Description_Nimue + "_Stop"));
}

std::optional<DangerHelp> DangerGuide::AnswerTo(const Known& known, PlayerController* concerned) const {
    if (!concerned || Danger::IsBeingAnswered(*concerned)) return {};
    if (known.danger.ExplainsBlow() && HasSpokenOf(*concerned)) return {};
    const bool isFoeNearlyDown = concerned->object().tag() == names::Monster && concerned->HPRate() < nearlyDead;
    // Enemies with little health die before the player has read the text, except bosses.
    if (isFoeNearlyDown && !concerned->Boss && !known.danger.ExplainsAtOnce()) return {};
    auto help = known.danger.Help(*concerned);
    if (!help || (help->stopped && !HasToTellToStop(known))) return {};
    const bool isSoon = !help->skill || help->skill->EnoughCost();
    return isSoon || known.danger.Passes() ? help : std::nullopt;
}

// Whether the text about a new danger will appear soon. The Auto mode checks this before each cast, and waits for the
// text. But it waits only a few seconds, since some enemies act late, and some texts never appear.
bool DangerGuide::IsAboutToSpeak() {
    constexpr float maxWait = 6; // seconds for which the Auto mode waits for the text about one danger
    if (Tutorial::bNoTutorial || !Lessons::areOn || isAnybodyNearlyDown() || isLeaderNearlyDead()) return false;
    if (battleTime() < autoFrom) return true;
    for (auto& known : Untold()) {
        if (known.awaited > maxWait || IsQuietAbout(known)) continue;
        PlayerController* concerned = known.danger.Find();
        // The advice to touch a hero's soap bubble comes only when the bubble has floated over enemies. The Auto mode
        // waits until then.
        const bool helpsLater = concerned && known.danger.NeedsTouch();
        if (!helpsLater && !known.danger.IsAhead() && !AnswerTo(known, concerned)) continue;
        known.awaited += lookInterval;
        autoFrom = battleTime() + lookInterval;
    }
    return battleTime() < autoFrom;
}
static const bool isAsked = Tutorial::reservesSkills.always([] {
    auto* guide = findAny<DangerGuide>();
    return TutorialScript::WillAskForSkill() || (guide && guide->IsAboutToSpeak());
});

void DangerGuide::onFrame() {
    const Battle* battle = Battle::Current();
    if (!battle || !battle->IsPlaying() || battle->bPause) return;
    WatchHand();
    if (Tutorial::bNoTutorial || !Lessons::areOn) return;
    constexpr float noteLifetime = 4; // seconds; a note that could not be shown by then is dropped
    std::erase_if(unexplained, [](auto& sign) {
        return !sign.foe || sign.foe->IsDead() || battleTime() > sign.since + noteLifetime;
    });
    // Tries to show the notes in each frame: tellSign() shows a note only while there is room, and only once.
    for (auto& sign : unexplained) UnitWords::tellSign(*sign.foe, sign.note);
    if (battleTime() < nextLook) return;
    nextLook = battleTime() + lookInterval;
    std::erase_if(Untold(), [&](Known& known) {
        if (Watch(known)) return false;
        markTold(known.row->Condition);
        const std::string note = known.row->Description_Nimue + "_Note";
        if (Localization::has(note) && !spokenOf.contains(known.row->Condition))
            unexplained.push_back({known.unit, note, battleTime()});
        return true;
    });
    if (!MaySpeak()) return;
    // Dangers about which the player can do something at once come before those for which a skill is still charging.
    for (const bool isLate : {false, true})
        for (auto known = untold->begin(); known != untold->end(); ++known) {
            const auto help = AnswerTo(*known, known->unit.get());
            if (!help || (help->skill && !help->skill->EnoughCost()) != isLate || !MaySpeakOf(*known, *help)) continue;
            Speak(*known, *help);
            if (!help->stopped || needsOneText(known->danger)) untold->erase(known);
            else known->hasToldToStop = true; // a second text explains the danger if nobody stops the blow
            return;
        }
}

// ---- The texts ----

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

// Returns the side of the screen for the guide: RIGHT, unless the guide would cover what the text is about.
static std::string sideBeside(const PlayerController& unit, const DangerHelp& help, const Object* button) {
    // Shares of the screen's width: a guide at the right side begins at `free`, a guide at the left side ends at
    // `figure`.
    constexpr float free = 0.72f, figure = 0.2f;
    const Area* plate = button ? button->component<Area>() : nullptr;
    if (plate && Touches::screenRect(*plate).x < figure * static_cast<float>(Graphics::width())) return "RIGHT";
    const Camera* camera = Camera::main();
    const auto isFree = [&](Vector3 place) {
        return !camera || camera->worldToScreen(place).x < free * static_cast<float>(Graphics::width());
    };
    const bool isCornerFree = !help.button; // help.button is a switch in the right corner
    return isCornerFree && isFree(unit.LandPosition()) && (!help.hero || isFree(help.to)) ? "RIGHT" : "LEFT";
}

// Returns the key of the text for this help: the usual key with an ending such as "_Drag", or the usual key alone if
// there is no text with the ending. Texts with "_Near" are for dangers that a hero fights already.
static std::string wordsFor(const std::string& usual, const DangerHelp& help) {
    const bool isLoading = help.skill && !help.skill->EnoughCost();
    const std::pair<const char*, bool> endings[] = {{"_Stop", help.stopped != nullptr},
                                                    {"_Later", isLoading},
                                                    {"_Cast", help.skill && !help.stopped && !help.isLater},
                                                    {"_All", help.isForAll},
                                                    {"_Drag", help.hero != nullptr},
                                                    {"_Near", !help.hero && !help.skill}};
    for (auto& [ending, isMeant] : endings)
        if (isMeant && Localization::has(usual + ending)) return usual + ending;
    return usual;
}

void DangerGuide::Speak(const Known& known, const DangerHelp& help) {
    // At double speed of the battle, the player gets the same real time between two texts. This time is short after a
    // text about stopping a blow: if nobody stops the blow, another text has to explain its effect.
    const float pace = Battle::b2xMode() ? Battle::GameSpeed : 1;
    quietUntil = battleTime() + (known.danger.IsAboutBlow() ? 3 : 10) * pace;
    signsQuietUntil = battleTime() + 3 * pace;
    if (known.danger.ExplainsBlow()) {
        explainedFoe = known.unit;
        explainedAt = battleTime();
    }
    if (UIBattleHUD* hud = UIBattleHUD::Current()) {
        hud->advice.Begin(Advice::Guides);
        if (hud->word && hud->word->unit == known.unit) hud->EndWord();
    }
    spokenOf.insert(known.row->Condition);
    const PlayerController& unit = help.stopped ? *help.stopped : *known.unit;
    // Seconds of battle time in which neither the enemy's blow nor a skill of the Auto mode comes, so that the player
    // can do what the text says.
    constexpr float toAnswer = 1;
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
    const bool teachesAuto = isSpent && !isTold(savingSkills);
    // Makes a step of the tutorial. If isAnswered, the touch that closes the text also does what the text says.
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
    const bool isOnlyAboutStopping = help.stopped && !needsOneText(known.danger);
    Rows<TutorialData> steps = {
        step(isOnlyAboutStopping ? keyOfStopText(*known.row) : known.row->Condition, words, isDue && !teachesAuto)};
    if (teachesAuto) steps.push_back(step(savingSkills, "Text_Tutor_Keep", true));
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
