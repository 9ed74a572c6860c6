// An automated player who disobeys the tutorial: at each step he does something else, comes back, and must get on
// without losing anything. "tools/disobey" tries each kind of disobedience at each step; the tests try half of these
// combinations.
#include <optional>

#include "client/arena/ArenaScript.h"
#include "client/battle/Skill.h"
#include "client/data/GameDataTable.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Tutorial.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/ListedThing.h"
#include "client/ui/LoadingProgressScript.h"
#include "client/ui/MessageBox.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Label.h"
#include "tests/client/journey/Beginner.h"

namespace game {
namespace {

// How the player disobeys: `Leaves` to `Turns` are tried everywhere, `DoesItAlone` to `Wanders` only outside of fights,
// and the rest only in fights.
enum class Whim { Leaves, GoesBack, Waits, Turns, DoesItAlone, Hurries, HidesHeroes, Wanders, Cancels, Pauses, Strays };
// The text completes the failure message "step N: he ..., then he ...", so each entry is a verb
// phrase in the third person. The test walks this table in order, and the parity rule there uses
// the enum's number, not the position here.
constexpr std::pair<Whim, const char*> whimNames[] = {{Whim::Leaves, "leaves"},
                                                      {Whim::GoesBack, "goes back"},
                                                      {Whim::Waits, "waits"},
                                                      {Whim::Turns, "turns the window"},
                                                      {Whim::DoesItAlone, "does it alone"},
                                                      {Whim::Hurries, "hurries on"},
                                                      {Whim::HidesHeroes, "hides the heroes"},
                                                      {Whim::Wanders, "wanders about"},
                                                      {Whim::Cancels, "cancels a skill"},
                                                      {Whim::Pauses, "pauses"},
                                                      {Whim::Strays, "touches anything"}};

// Adds disobedience to the player who follows the tutorial. `Reach` or `Fight` brings him to a
// step, `Disobey` breaks the rule there, and `Obey` or `FinishFight` shows that he still gets on.
// Problems are gathered in `faults` instead of ending the test at once, so that the caller can
// report them together with the player's story.
class Rebel : public Beginner {
public:
    explicit Rebel(const Past& past) : Beginner(seed(), past) {}
    // The same seed drives each run unless SEED is set, so a failing run can be repeated. Text
    // that is not a number gives the seed 0.
    static uint64_t seed() { return std::getenv("SEED") ? std::strtoull(std::getenv("SEED"), nullptr, 10) : 1; }

    // Phrases that follow the word "he" in a failure message. They are never cleared here; a
    // player with faults is replaced by a new one.
    std::vector<std::string> faults;
    bool keepsAutoOn = false; // the player fights the story's first fight with Auto

    // Returns the ID of the tutorial step on the screen, or 0.
    static int Step() {
        const Object* there = findObject("Tutorial");
        const auto* lesson = there ? there->component<TutorialScript>() : nullptr;
        // A step can still be set while its container is hidden, and such a step counts as none.
        if (!lesson || !lesson->ShownStep() || !lesson->OnOffContainer->isShown()) return 0;
        // The hand counts only if the step also names a place to mark; an active container alone
        // is not enough.
        const bool isHand = lesson->oldFingerContainer && lesson->oldFingerContainer->isActive() &&
                            !lesson->screenInfo.roundBoxParentPath.empty();
        const bool isTalk = lesson->nextTouch && lesson->nextTouch->isActive();
        return isHand || isTalk || lesson->BannerLabel->isActive() ? lesson->ShownStep()->ID : 0;
    }

    // Follows the tutorial to the step `until`, or to its end. Returns whether this step has been reached.
    bool Obey(int until = 0) {
        // The riches are measured once per call, so the checks below compare with the state before
        // the first obeyed step, not with the previous step.
        const Riches before = riches();
        std::map<int, int> times;
        double quietSince = realTime();
        // Six seconds without loading and without a step mean that the tutorial is over. Each busy
        // moment and each step starts this wait afresh, so a slow screen does not look like the
        // end.
        while (realTime() - quietSince < 6) {
            World::run(12);
            if (isBusy()) {
                quietSince = realTime();
                continue;
            }
            const int step = Step();
            if (step != 0 && step == until) return true;
            // Messages and summon cards may cover the screen between two steps. They are closed,
            // but this does not renew the wait, so a message that keeps coming back cannot hold
            // the loop for ever.
            if (step == 0) {
                if (Refusal().empty() && !Journey::shown("SummonCard")) continue;
                Press({"MessagePopup/Quit", "SummonCard/Close"});
                continue;
            }
            quietSince = realTime();
            // Steps are counted by ID over the whole call. The seventh sighting of one step is the
            // fault: six attempts to follow it have not brought the player past it. The result is
            // false here as at the normal end, so callers have to look at `faults` to tell them
            // apart.
            if (++times[step] > 6) return Fault("is held at step " + std::to_string(step)), false;
            if (!Follow()) Press({"SummonCard/Close"}); // the tutorial marks nothing that can be pressed
            World::run(6);
            // A message with a single button that appears after the step was followed, with no
            // further step on the screen, means that the tutorial has sent the player into a dead
            // end.
            if (const std::string why = Refusal(); !why.empty() && Step() == 0)
                return Fault("is led to \"" + why + "\" by step " + std::to_string(step)), false;
            if (riches().heroes < before.heroes) return Fault("has to feed a hero to another one"), false;
            if (riches().crystals < before.crystals) return Fault("has to pay crystals"), false;
        }
        return false;
    }

    // Leads the player from wherever he is to this step of a tutorial, which is begun anew if necessary. `enter` opens
    // the screen where the tutorial begins; null: it begins in the town.
    bool Reach(const TutorialData& wanted, const std::function<void()>& enter) {
        const int step = wanted.ID;
        // The first attempt goes on from the present screen if the wanted tutorial is already
        // running there; the second begins it anew in any case.
        for (int attempt = 0; attempt < 2; attempt++) {
            if (Step() == step) return true;
            // `Step() == 0` has to be tested first, since only a shown step makes it valid to read
            // the overlay's condition.
            const bool isOther = Step() == 0 || TutorialScript::Overlay()->ShownStep()->Condition != wanted.Condition;
            if (attempt > 0 || isOther) {
                // A refused tutorial begins again only after the next won stage, unless the refusal is forgotten.
                const auto forgetRefusal = [&] { PlayerPrefsScript::SetInt(StoredKeys::Saw(wanted.Condition), 0); };
                // The refusal is forgotten only after `Refuse`, because refusing is what leaves
                // the mark that would keep the tutorial from beginning again.
                Refuse();
                forgetRefusal();
                ComeHome();
                if (enter) {
                    World::run(60); // a tutorial of the town may begin first
                    Refuse();
                    forgetRefusal();
                    enter();
                }
            }
            if (Obey(step)) return true;
            // A fault on the way ends the search, since a second attempt would blur what went
            // wrong.
            if (!faults.empty()) return false;
        }
        return false;
    }

    // Expects the given step to be on the screen. Outside of fights the player is brought home
    // afterwards, so that the following `Obey` begins from a known place; in a fight he stays, and
    // the caller finishes it.
    void Disobey(Whim whim, const TutorialData& step) {
        Note("--- disobeys step " + std::to_string(step.ID));
        switch (whim) {
            case Whim::Leaves:
                Refuse();
                // In a fight there is no home to go to, and if the tutorial could not be refused
                // there is nothing more to observe.
                if (Battle::Current() || Step() != 0) break;
                ComeHome();
                World::run(120);
                // Another tutorial may well begin in the town; only the one that was just refused
                // must stay silent.
                if (Step() != 0 && TutorialScript::Overlay()->ShownStep()->Condition == step.Condition)
                    Fault("is asked again at once");
                break;
            case Whim::GoesBack: pressBackKey(); break;
            case Whim::Waits:
                // The player does nothing for 200 rounds. Auto must not cast a skill while the
                // step still asks him for it, or he would have nothing left to do.
                for (int i = 0; i < 200; i++) {
                    World::run(12);
                    if (Step() == step.ID && isAutoCasting()) return Fault("sees Auto cast what he is asked for");
                }
                break;
            case Whim::Turns:
                // Upright first, then lengthwise. The order matters: the window must end at 1280
                // by 720, because the touches in this class use fixed places in that size.
                for (const auto& [width, height] : {std::pair(720, 1280), std::pair(1280, 720)}) {
                    Graphics::resize(width, height);
                    World::run(60);
                }
                break;
            case Whim::Wanders:
                Refuse();
                // Random presses may lead out of this scene, for instance into a fight, and then
                // the wandering stops early.
                for (int i = 0; i < 20 && currentScene() == "WorldMap"; i++) {
                    if (!PressAny()) Stray();
                    World::run(20);
                }
                break;
            case Whim::Hurries:
                // Does what is asked, then presses back or close up to three times before the next
                // step has had time to settle.
                Follow();
                World::run(20);
                for (int i = 0; i < 3; i++) {
                    Press({"Back", "Close"});
                    World::run(20);
                }
                break;
            case Whim::DoesItAlone:
                // The overlay has to go first, or it would catch the touches meant for the screen
                // beneath.
                Refuse();
                DoAlone(step);
                break;
            case Whim::HidesHeroes:
                Refuse();
                ComeHome();
                for (const char* button : {"Bottom/Heroes", "FavouriteMenu", "Set_Favourite_1"}) PressLater(button);
                break;
            case Whim::Cancels:
                // The cancel button exists only while a skill is being aimed, so the player first
                // follows the step if it is not there yet.
                if (!Journey::shown("SkillCancelButton")) Follow();
                PressLater("SkillCancelButton/Cancel");
                break;
            case Whim::Pauses:
                PressLater("Pause");
                PressLater("PauseMenu/Resume");
                break;
            case Whim::Strays:
                for (int i = 0; i < 12; i++) {
                    Tap({whims.range(0.0f, 1280.0f), whims.range(0.0f, 720.0f)}, "touches something");
                    World::run(12);
                }
                break;
        }
        if (!Battle::Current()) ComeHome();
    }

    // Leads the player back to the town, to a screen with a tutorial step, or into the fight for which he has set out.
    void ComeHome() {
        bool isLeaving = false; // the player has just pressed a button that leads back, so he confirms the question
        // Gives up after 40 seconds, and only this way out is a fault. The wait also runs while
        // the game is busy.
        for (double begin = realTime(); realTime() - begin < 40;) {
            World::run(12);
            if (isBusy()) continue;
            if (Step() != 0 || isInTown() || Battle::Current()) return;
            if (ScenarioPlayer::IsPlaying()) { // the story before the fight
                Tap({640, 300}, "reads");
                continue;
            }
            // The same two buttons have different uses. If the player has just pressed "Back",
            // `isLeaving` is true, "Retry" is passed over and "Quit" confirms that he leaves. In a
            // message that came by itself, "Retry" is pressed first. Pressing "Quit" clears the
            // flag, so the next message counts as new.
            if (!isLeaving && Press({"MessagePopup/Retry"})) continue;
            isLeaving = !Press({"MessagePopup/Quit"}) && Press({"SummonCard/Close", "Ok", "Back", "Close", "Return"});
        }
        Fault("does not find home");
    }

    // Plays the present fight until the tutorial shows this step.
    bool Fight(int step) {
        const auto switchAutoOn = [] { PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1); };
        switchAutoOn();
        return playUntil([&] {
            // Set again at each check, so that Auto stays on even if something in the fight turns
            // it off.
            if (keepsAutoOn && Battle::Current()) switchAutoOn();
            return Step() == step;
        });
    }
    void FinishFight() {
        constexpr double longest = 10; // seconds without any progress, after which the test reports a fault
        // Holding a reference keeps the fight readable after it is no longer the current one.
        const Ref<Battle> fight = Battle::Current();
        // No play time is negative, so the first check counts as progress.
        float playTime = -1;
        std::string deed;
        double movedAt = realTime();
        const auto isOver = [&] {
            if (ResultScript::Current && Step() == 0) Press({"Result/Town"}); // a tutorial may wait in the town
            if (!fight) return true;
            // `exchange` stores the new time and hands back the old one, so this compares the last
            // check with this one.
            const bool hasMoved = std::exchange(playTime, fight->PlayTime()) != fight->PlayTime();
            // The exchange stands first in the condition, because `||` would skip it otherwise and
            // `deed` would go stale. A fight that is not playing, such as a paused one, counts as
            // progress, since its clock stands still for a good reason.
            if (std::exchange(deed, steps.back()) != steps.back() || hasMoved || !fight->IsPlaying())
                movedAt = realTime();
            if (realTime() - movedAt < longest) return false;
            Fault("stands before a fight that waits for nothing he could do");
            return true;
        };
        if (!playUntil(isOver)) Fault("does not get out of the fight");
    }

    void Fault(const std::string& what) { faults.push_back(what); }

private:
    // What a tutorial must not cost the player. `Obey` compares two of these.
    struct Riches {
        std::ptrdiff_t heroes = 0;
        int64_t crystals = 0;
    };
    static Riches riches() {
        const UserDataManager& user = *UserDataManager::Instance;
        // Without user data both values are 0, so a first measurement taken too early cannot make
        // a later hero count look like a loss.
        if (!user.charInfo || !user.userinfo) return {};
        // Only entries with a job below `Exp` count as heroes. The others may be used up by a
        // tutorial without a fault.
        const auto fights = [](auto& entry) { return entry.second->proto()->Job < JOB_TYPE::Exp; };
        return {std::ranges::count_if(*user.charInfo, fights), user.userinfo->cash};
    }

    // While this holds, the screen may still change by itself, so neither a step nor its absence
    // is judged.
    static bool isBusy() {
        return Journey::shown("Loading_PageDoor") || !ReadingTime::isOverForAll() ||
               LoadingProgressScript::LoadingCount > 0;
    }
    static bool isAutoCasting() {
        bool isCasting = false;
        eachUnit(names::Player, [&](const PlayerController& hero) {
            for (auto& skill : hero.skills) isCasting |= skill && skill->castByAuto && skill->inSkillAction;
        });
        return isCasting;
    }
    // The button must also be reachable by a touch; behind an open window or an overlay the player
    // is not counted as being in the town.
    static bool isInTown() {
        const Object* way = Journey::pressable("Bottom/SetOut");
        return way && Journey::reaches(*way);
    }
    // Returns the text of a message with a single button, or an empty text if no such message is open.
    static std::string Refusal() {
        // A message with a "Retry" button offers a choice and is therefore not a refusal.
        const Object* ok = Journey::pressable("MessagePopup/Quit");
        if (!ok || Journey::pressable("MessagePopup/Retry")) return {};
        const MessageBox* box = ok->above<MessageBox>();
        // The "?" keeps the result from being empty when the button belongs to something other
        // than a message box, so the caller still notices it.
        return box ? box->messageLabel->component<Label>()->text : "?";
    }

    // Touches places beside the marked one until the tutorial gives up.
    void Refuse() {
        // Each round touches one place and then gives the tutorial time to react. After 40 rounds
        // the step may still be there, so callers that depend on its absence check `Step` again.
        for (int touch = 0; touch < 40 && Step() != 0; touch++) {
            const Vector2 places[] = {{640, 360}, {60, 660}, {1220, 660}, {1220, 300}, {60, 300}};
            for (const Vector2 place : places) {
                const Object* touched = Touches::at(place);
                // Touches only where the tutorial itself would receive the touch. Elsewhere, such
                // as at the marked place, it would press the game's own button and so obey the
                // step.
                if (!touched || !touched->above<TutorialFingerContainerScript>()) continue;
                Tap(place, "touches beside it");
                break;
            }
            World::run(12);
        }
    }

    // Returns false if nothing can be pressed, and in one case out of ten by choice; the caller
    // then touches a random place instead.
    bool PressAny() {
        std::vector<Object*> buttons;
        for (Object* object : activeObjects())
            if (object->component<Button>() && object->name() != "Settings" && Journey::reaches(*object))
                buttons.push_back(object);
        // The test for an empty list also protects the random index below, which needs at least
        // one button.
        if (buttons.empty() || whims.chance(0.1f)) return false;
        const Object& button = *buttons[static_cast<size_t>(whims.range(0, static_cast<int>(buttons.size())))];
        Tap(middleOf(button), "presses " + button.path());
        return true;
    }

    // Tries up to 20 times, because a button may appear only after an animation. If it never
    // comes, this is no fault: the disobedience just ends there.
    void PressLater(const char* button) {
        for (int i = 0; i < 20 && !Press({button}); i++) World::run(10);
        World::run(20);
    }

    // Does the remaining steps of a refused tutorial without its help.
    void DoAlone(const TutorialData& from) {
        const Rows<TutorialData>& steps = *GameDataTable::Instance().GetTutorialData().find(from.Condition);
        for (auto& step : steps) {
            if (step->TriggerEvent == "EVENT_PARTY_LEADER_CHANGE") return; // the rest leads into a fight
            // Steps before the refused one are already done, and steps without screen data have
            // nothing to press.
            if (step->ID < from.ID || step->ScreenData.empty()) continue;
            // The 7 is the length of the text searched for. From "Path':'Bottom/Heroes'" the path
            // begins at 7 and runs up to the next quote, which gives "Bottom/Heroes". The data
            // must contain this key.
            const auto begin = step->ScreenData.find("Path':'") + 7;
            const std::string path = step->ScreenData.substr(begin, step->ScreenData.find('\'', begin) - begin);
            // A target that does not become reachable within 30 tries is left out, and the player
            // goes on with the next step.
            for (int i = 0; i < 30; i++) {
                World::run(10);
                const Object* target = isBusy() ? nullptr : at(path);
                if (!target || !target->isActive() || !Journey::reaches(*target)) continue;
                Tap(middleOf(*target), "presses " + path);
                break;
            }
            World::run(20);
            // These events finish the deed itself, so the player stops after them and waits longer
            // for the outcome to arrive.
            static constexpr std::string_view last[] = {"EVENT_SUMMON_POPUP_OK", "EVENT_HERO_INV_ENHANCE_NOTICE",
                                                        "EVENT_ITEM_INV_SELECT_ITEM"};
            if (std::ranges::count(last, step->TriggerEvent) > 0) return World::run(200);
        }
    }
    static Object* at(const std::string& path) {
        const size_t row = path.find("/*");
        if (row == std::string::npos) return findPath(path);
        const Object* rows = findPath(path.substr(0, row));
        const size_t end = path.find('/', row + 1);
        Object* found = rows ? rowWith(path.substr(row + 2, end - row - 2), *rows) : nullptr;
        return found ? found->find(path.substr(end + 1, path.size() - end - 2)) : nullptr;
    }

    void pressBackKey() {
        Note("presses the back key");
        // Pressing and releasing are fed separately with some frames between them, so that the
        // game sees both.
        for (const bool down : {true, false}) {
            Input::feedKey(Key::Back, down);
            World::run(6);
        }
    }
};

// ---- Where each tutorial begins ----

Task<> summon(UserDataManager& user, SUMMON_TYPE type = SUMMON_TYPE::NORMAL_SCROLL) {
    co_await user.shop().SummonHero(type, 0, {}, false);
}
// The `co_return` makes this a coroutine, as the type of the past requires, though it has nothing
// to do.
Task<> nothing(UserDataManager&) { co_return; }
Task<> invite(UserDataManager& user) { co_await summon(user); }
Task<> inviteAndWin(UserDataManager& user, int stages) {
    co_await summon(user);
    co_await Beginner::Win(user, 0, stages);
}
// The reverse order of `inviteAndWin`: the stages are won before the guest has come.
Task<> winAndInvite(UserDataManager& user) {
    co_await Beginner::Win(user, 0, 2);
    co_await summon(user);
}
// The added heroes go straight into the local list under their own IDs. The cast to a reference
// throws if the user data is of another type.
Task<> inviteMany(UserDataManager& user) {
    co_await inviteAndWin(user, 8);
    const auto& device = dynamic_cast<UserDataManagerStandalone&>(user);
    for (const int kind : {28500, 31300, 54200}) {
        const auto hero = device.CreateCharacter(kind, 3, 10);
        user.charInfo->set(hero->id, hero);
    }
}
Task<> winAll(UserDataManager& user) {
    co_await inviteAndWin(user, 24);
    user.bTutorialEnd = true;
    user.userinfo->level = 30;
}
// Raises all heroes the user has at that moment, so it must come after the summoning.
Task<> reachTheLadleKing(UserDataManager& user) {
    co_await inviteAndWin(user, 15);
    for (auto& [id, hero] : *user.charInfo) hero->star_rate = 6, hero->level = 40;
}
Task<> bringSealedInvitation(UserDataManager& user) {
    co_await inviteAndWin(user, 4);
    user.userSummonResourceInformation->rare_scroll = 1;
}
Task<> leaveGuestAtHome(UserDataManager& user) { // a server may leave the guest out of the party
    co_await summon(user);
    user.GetParty(PARTY_TYPE::DUNGEON)->Set(2, 0);
}

// Returns a function that opens a dungeon as if for the first time, since its tutorial is shown only once.
std::function<void()> open(const char* way, const char* mark) {
    // The pointers themselves are captured, so both texts must outlive the function; the table
    // passes literals. The mark is cleared before the lobby opens the dungeon, since the tutorial
    // is decided on then.
    return [way, mark] {
        PlayerPrefsScript::SetInt(StoredKeys::Saw(mark), 0);
        TellLobby(Name(std::string_view(way)));
    };
}
// Act and stage are template arguments so that the table can name a plain function without
// arguments.
template <int act, int stage>
void chooseParty() {
    PlayerPrefsScript::SetInt(StoredKeys::Saw("ELEMENTS"), 0);
    Journey::choose(WORLD_TYPE::DUNGEON, act, stage);
    Journey::touch("EnterGamePanel/Enter");
}
void openArena() { TellLobby("OpenArena"); }

// One row of the test table. `name` becomes part of the test's name, so it must be unique and made
// of letters and digits; `group` is the key to the tutorial's steps.
struct Lesson {
    const char* name;
    const char* group;
    Beginner::Past past;
    std::function<void()> enter = {}; // opens the screen where the tutorial begins; null: the town
    bool isInFight = false, keepsAutoOn = false;
    // Lets the test library print a lesson as its name, which the name generator at the end relies
    // on.
    friend void PrintTo(const Lesson& lesson, std::ostream* to) { *to << lesson.name; }
};
const Lesson lessons[] = {
    {"Invitation", "Tutor_1_2", nothing},
    {"InvitationOnTheMap", "Tutor_1", nothing, [] { TellLobby("SwitchTownToWorldMap"); }},
    {"Party", "Tutor_2", leaveGuestAtHome, chooseParty<1, 1>},
    {"Dumplings", "Tutor_4", [](UserDataManager& user) { return inviteAndWin(user, 2); }},
    {"DumplingsBeforeGuest", "Tutor_4", winAndInvite},
    {"Sword", "Tutor_6", [](UserDataManager& user) { return inviteAndWin(user, 5); }},
    {"SealedInvitation", "Tutor_16", bringSealedInvitation},
    {"Arena", "Tutor_8", [](UserDataManager& user) { return inviteAndWin(user, 16); }, openArena},
    {"ArenaRewards", "Tutor_8",
     [](UserDataManager& user) {
         // This index is static and outlives a player, so it is set in the past, again for each
         // new one.
         ArenaScript::toggleIndex = 3;
         return inviteAndWin(user, 16);
     },
     openArena},
    {"Elements", "Tutor_15", inviteMany, chooseParty<2, 1>},
    {"Souls", "Tutor_9", winAll, open("OpenSoulDungeon", "SOUL")},
    {"GoldenCat", "Tutor_11", winAll, open("OpenGoldenCat", "GOLDENCAT")},
    {"ElementDungeon", "Tutor_12", winAll, open("OpenPropDungeon", "PROP")},
    {"Ambush", "Tutor_13", winAll, open("ShowGuerillaDungeon", "GUERILLA")},
    {"Tower", "Tutor_14", winAll, open("OpenTowerOfExam", "EXAM")},
    {"FirstFight", "Tutor_01", {}, {}, true},
    {"FirstFightWithAuto", "Tutor_01", {}, {}, true, true},
    {"ChoiceOfTarget", "Tutor_02", [](UserDataManager& user) { return inviteAndWin(user, 4); }, {}, true},
    {"DumplingsAfterTheFight", "Tutor_3", [](UserDataManager& user) { return inviteAndWin(user, 1); }, {}, true},
    {"SwordAfterTheFight", "Tutor_5", [](UserDataManager& user) { return inviteAndWin(user, 4); }, {}, true},
    {"InvitationAfterTheFight", "Tutor_18", [](UserDataManager& user) { return inviteAndWin(user, 3); }, {}, true},
    {"LetterFromTheArena", "Tutor_7", reachTheLadleKing, {}, true},
    {"FoeBehind", "Danger_Behind", invite, {}, true},
    {"KeptSkill", "Danger_Blow", [](UserDataManager& user) { return inviteAndWin(user, 4); }, {}, true},
};

struct Disobedience : testing::TestWithParam<Lesson> {
    // Kept from one disobedience to the next to save starts, and empty whenever the next one needs
    // a new beginning.
    std::optional<Rebel> player;
    int starts = 0;

    void begin() {
        player.reset();
        player.emplace(GetParam().past);
        player->keepsAutoOn = GetParam().keepsAutoOn;
        starts++;
    }
    bool reach(const TutorialData& step) {
        const Lesson& lesson = GetParam();
        // Tries with the present player first and with a new one if he cannot get there. Faults of
        // the first try vanish with him, so only the second counts.
        for (const bool isNew : {false, true}) {
            if (isNew || !player) begin();
            if (lesson.isInFight ? player->Fight(step.ID) : player->Reach(step, lesson.enter)) return true;
        }
        return false;
    }
};

TEST_P(Disobedience, CostsNothing) {
    const Lesson& lesson = GetParam();
    const bool triesAll = std::getenv("ALL_WHIMS") || std::getenv("SEED");
    int steps = 0, tried = 0;
    begin();
    const Rows<TutorialData> rows = *GameDataTable::Instance().GetTutorialData().find(lesson.group);
    const bool isAfterFight = rows.front()->TriggerEvent == "EVENT_BATTLE_RESULT_READ";
    for (auto& step : rows) {
        // A step without a marked place, a banner or a touch to wait for asks nothing of the
        // player, so there is nothing to disobey.
        const bool asks = !step->ScreenData.empty() || !step->Description_Banner.empty() || step->TouchType == "touch";
        if (!asks) continue;
        steps++;
        for (auto& [whim, name] : whimNames) {
            if (whim >= Whim::DoesItAlone && whim <= Whim::Wanders && lesson.isInFight) continue;
            if (whim >= Whim::Cancels && (!lesson.isInFight || isAfterFight)) continue;
            if (std::getenv("SEED") && whim != Whim::Wanders) continue; // SEED changes only `Wanders`
            // Takes every second whim, shifted by one at each step. At the first step outside of
            // fights these are 1, 3 and 5: goes back, turns and hurries. At the second they are 0,
            // 2, 4 and 6. Two neighbouring steps thus cover all whims but `Wanders`.
            if (!triesAll && (whim == Whim::Wanders || (steps + static_cast<int>(whim)) % 2 != 0)) continue;
            if (!reach(*step)) {
                ADD_FAILURE() << "step " << step->ID << " never comes: " << joined(player->faults, ", ") << "\n"
                              << player->story();
                player.reset();
                continue;
            }
            player->Disobey(whim, *step);
            // A disobedience on the map can also end in a fight, so this asks for the present
            // state and not for the kind of lesson.
            if (Battle::Current()) player->FinishFight();
            else player->Obey();
            tried++;
            for (auto& fault : player->faults)
                ADD_FAILURE() << "step " << step->ID << ": he " << name << ", then he " << fault << "\n"
                              << player->story();
            // A fight cannot be taken up again at an earlier step, and old faults would be
            // reported twice, so in these cases the next whim gets a new player.
            if (lesson.isInFight || Battle::Current() || !player->faults.empty()) player.reset();
        }
    }
    std::printf("%s: %d steps, disobeyed in %d ways, %d starts\n", lesson.name, steps, tried, starts);
}

// The generator uses the lesson's name in place of a running number, so a single lesson can be
// picked with a test filter.
INSTANTIATE_TEST_SUITE_P(All, Disobedience, testing::ValuesIn(lessons),
                         [](auto& test) { return testing::PrintToString(test.param); });

} // namespace
} // namespace game
