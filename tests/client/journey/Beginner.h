#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "client/data/Heroes.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/tutorial/TutorialDragTarget.h"
#include "client/story/tutorial/TutorialFingerContainerScript.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextInput.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/journey/Journey.h"

namespace game {

// An automated player with a new account, who reads no texts. He taps through speech bubbles, touches what the
// tutorial's hand points at, and otherwise presses the main button of the screen.
class Beginner : NewAccount {
public:
    // Gives the new account a history, for example by winning stages. Called before the player sees the town.
    using Past = std::function<Task<>(UserDataManager& user)>;
    explicit Beginner(uint64_t seed = 1, const Past& past = {}) {
        whims.seed(seed);
        log::setConsole(false);
        EXPECT_TRUE(StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package"));
        gameRandom().seed(1);
        loadScene("Title");
        EXPECT_TRUE(Journey::until([] { return Journey::pressable("Touch"); }));
        if (past) {
            const auto life = UserDataManager::Instance->start(Live(past));
            EXPECT_TRUE(Journey::until([&] { return !life.isRunning(); }));
        }
        Journey::touch("Touch");
        if (!past) Journey::giveName();
    }
    ~Beginner() {
        World::reset();
        log::setConsole(true);
    }

    // Wins stages of the story without fighting. `from` and `to` are counted from 0 through all acts; `to` is not
    // included.
    static Task<> Win(UserDataManager& user, int from, int to) {
        for (int stage = from; stage < to; stage++) {
            user.userinfo->dungeonCost = 99;
            co_await user.world().DungeonEnter(WORLD_TYPE::DUNGEON, stage / 8 + 1, stage % 8 + 1, make<Party>(),
                                               DUNGEON_DIFFICULTY::EASY, false);
            co_await user.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>());
        }
    }
    static Past winner(int stages) {
        return [stages](UserDataManager& user) { return Win(user, 0, stages); };
    }

    // Plays until `reached` returns true. Returns false after ten minutes.
    template <class F>
    bool playUntil(F reached) {
        for (double begin = realTime(); realTime() - begin < 600;) {
            if (reached()) return true;
            Act();
            World::run(12);
        }
        return reached();
    }
    bool hasWon(int stage) const { // stage 9 is the first stage of act 2
        const auto progress = UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, actOf(stage),
                                                                      (stage - 1) % 8 + 1, DUNGEON_DIFFICULTY::EASY);
        return progress && progress->clear;
    }
    // Returns the player's last steps, for failure messages.
    std::string story() const { return joined(steps, "\n"); }

    int closed = 0; // notices that the player has closed
    int strayEvery = 0; // the player touches a random place in every n-th turn; 0: never
    bool isDisturbed = false; // the player restarts the game each time the tutorial's hand points at a new object
    std::map<std::string, int> hands; // how often the tutorial's hand has pointed at each object, by name
    int guidedTouches = 0; // touches that the tutorial has asked for outside of fights

protected:
    static int actOf(int stage) { return (stage - 1) / 8 + 1; }
    static Task<> Live(Past past) {
        UserDataManager& user = *UserDataManager::Instance;
        co_await user.account().Login("", true, "", {});
        co_await user.account().SetNickname("Mira");
        co_await past(user);
    }

    void Note(const std::string& step) {
        if (steps.empty() || steps.back() != step) steps.push_back(step);
        if (steps.size() > 40) steps.erase(steps.begin());
    }
    void Tap(Vector2 point, const std::string& what) {
        Note(what);
        Input::tap(point);
        World::run(3);
    }
    static Vector2 middleOf(const Object& object) {
        const Area* area = object.below<Area>();
        return area ? Touches::screenRect(*area).centre() : Vector2();
    }
    bool Press(std::initializer_list<const char*> names) {
        for (const char* name : names)
            if (Object* button = Journey::pressable(name); button && Journey::reaches(*button)) {
                Tap(middleOf(*button), std::string("presses ") + name);
                return true;
            }
        return false;
    }

    // Adds a hero if the party has fewer than three: a random touch may have removed one, and a healer alone would
    // never win. Returns false if there was nothing to touch.
    bool FillParty(const PartyScript& party) {
        const auto here = std::ranges::count_if(party.GetPartySlots(), [](auto& place) { return place->UID != 0; });
        for (int i = 0; here < 3 && i < 3; i++) {
            const Object* slot = findPath("PartySetupPanel/HeroList/Content/Rows/" + std::to_string(i) + "/HeroSlot");
            const auto* hero = slot ? slot->component<HeroSlot>() : nullptr;
            const auto isHere = [&](auto& place) { return hero && place->UID == hero->UID; };
            if (!hero || std::ranges::any_of(party.GetPartySlots(), isHere) || !Journey::reaches(*slot)) continue;
            Tap(middleOf(*slot), "chooses a hero");
            return true;
        }
        return false;
    }

    // Does what the tutorial asks for. Returns false if it asks for nothing.
    bool Follow() {
        const Object* there = findObject("Tutorial");
        const auto* lesson = there ? there->component<TutorialScript>() : nullptr;
        const bool isBetweenFights = !Battle::Current() || ResultScript::Current;
        if (lesson && lesson->currentData) return true; // a new step appears in the next frame
        if (lesson && lesson->nextTouch && lesson->nextTouch->isActive()) {
            if (!lesson->nextTouch->component<Button>()->isEnabled()) return true; // the text cannot be skipped yet
            guidedTouches += isBetweenFights;
            return Tap({640, 700}, "listens to the guide"), true;
        }
        if (const auto* drag = findAny<TutorialDragTarget>()) return Drag(*drag), true;
        const auto* finger = lesson && lesson->oldFingerContainer && lesson->oldFingerContainer->isActive()
                                 ? lesson->oldFingerContainer->component<TutorialFingerContainerScript>()
                                 : nullptr;
        const Object* shown =
            finger && !lesson->screenInfo.roundBoxParentPath.empty() ? finger->object().parent() : nullptr;
        const bool isBoxed = finger && finger->roundedBox->object().isActive();
        if (isBoxed || shown) {
            const Vector2 point = isBoxed ? Touches::screenRect(*finger->roundedBox).centre() : middleOf(*shown);
            const Object* touched = Touches::at(point);
            idle = 0;
            guidedTouches += isBetweenFights;
            if (touched && ++hands[touched->name()] == 1 && isDisturbed) return Restart(), true;
            return Tap(point, "follows the hand to " + (touched ? touched->path() : "nothing")), true;
        }
        if (lesson && lesson->BannerLabel->isActive()) return Press({"Portrait/Badge"}), true;
        return false;
    }

    void Act() {
        if (Journey::shown("Loading_PageDoor") || !ReadingTime::isOverForAll()) return;
        if (strayEvery > 0 && ++turns % strayEvery == 0) return Stray();
        if (Follow()) return;
        if (ScenarioPlayer::IsPlaying()) return Tap({640, 300}, "reads");
        if (Battle::Current() && !ResultScript::Current) return (void)Press({"MessagePopup/Retry", "PauseMenu/Resume"});
        if (std::exchange(hasStrayed, false) && Press({"MessagePopup/Retry"}))
            return; // answers "Quit the game?" with no
        if (Press({"MessagePopup/Quit"}) || Journey::closeNotice()) {
            closed++;
            return Note("closes a notice");
        }
        if (++idle < 25) return; // the tutorial's hand may still appear
        idle = 20;
        if (Object* party = Journey::shown("PartySetupPanel"); party && FillParty(*party->component<PartyScript>()))
            return;
        if (Press({"SummonCard/Close", "Screen/Close", "EnterGamePanel/SetOut", "EnterGamePanel/Enter",
                   "PartySetupPanel/SetOut", "PartySetupPanel/Save", "Result/Next", "Result/Town"}))
            return;
        if (Journey::shown("WorldUI")) {
            int next = 1; // the next stage, which glows on the map
            while (next < 24 && hasWon(next)) next++;
            const std::string act = std::to_string(actOf(next)), stage = std::to_string((next - 1) % 8 + 1);
            if (const Object* mark = Journey::pressable(act + "_" + stage); mark && Journey::reaches(*mark))
                return Tap(middleOf(*mark), "chooses stage " + stage);
            // A random touch may have turned the map to another act or another difficulty.
            if (Object* easy = Journey::shown("Choice_Easy")) Tap(middleOf(*easy), "wants it easy");
            if (Object* acts = findPath("WorldUI/Acts/Row"); acts && acts->find(act))
                Tap(middleOf(*acts->find(act)), "chooses act " + act);
        }
        Press({"Bottom/SetOut", "Back", "Close"});
    }

    // Starts the game again, with the same account.
    void Restart() {
        Note("starts the game again");
        UserDataManager::Instance->ClearWorldInfo_Logout();
        loadScene("Title");
        World::run(2);
        Journey::touch("Touch");
    }

    // Presses the back key, or touches a random place.
    void Stray() {
        if (whims.chance(0.3f)) {
            Note("presses the back key");
            hasStrayed = true;
            Input::feedKey(Key::Back, true);
            World::frame(1.0 / 60);
            Input::feedKey(Key::Back, false);
            return;
        }
        const Vector2 point{whims.range(0.0f, 1280.0f), whims.range(0.0f, 720.0f)};
        const Object* touched = Touches::at(point);
        Tap(point, "strays to " + (touched ? touched->path() : "nothing"));
    }

    void Drag(const TutorialDragTarget& hint) {
        const Camera* camera = Camera::main();
        if (!camera) return;
        const auto seen = [&](Vector3 place) {
            const Vector3 point = camera->worldToScreen(place + Vector3{0, 0.5f, 0});
            return Vector2{point.x, point.y};
        };
        const Vector2 from = seen(hint.sourcePos), to = seen(hint.targetPos);
        Note("drags a hero");
        for (int i = 0; i <= 15; i++) {
            Input::feedPointer(from + (to - from) * (static_cast<float>(i) / 15));
            if (i == 0) Input::feedButton(true);
            World::frame(1.0 / 60);
        }
        Input::feedButton(false);
        World::run(60);
    }

    std::vector<std::string> steps;
    Random whims;
    int turns = 0;
    bool hasStrayed = false;
    int idle = 0; // turns since the tutorial's hand was last seen
};

} // namespace game
