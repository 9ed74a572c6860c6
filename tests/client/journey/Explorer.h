#pragma once

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <iterator>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "client/lobby/LobbyWay.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/RepeatedBattle.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/LoadingProgressScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotBase.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/draw/Graphics.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/LongPress.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/UIRoot.h"
#include "tests/client/journey/Hands.h"
#include "tests/client/journey/Journey.h"
#include "tests/client/journey/Readable.h"

namespace game {

// An automated player that presses every button it can reach, enters what opens, and comes back. It finds the buttons
// by itself, so a new screen needs no change here. From each screen it also opens the shop, the mail and the chat, and
// checks that the screen looks the same afterwards. SHOW_STEPS=1 prints each move. HANDS=0.5 turns half of the moves
// into drags, holds and scrolls: see Hands.h.
class Explorer {
public:
    Explorer() {
        if (const char* share = std::getenv("HANDS")) restless = static_cast<float>(std::atof(share));
        hands.avoids = [this](Vector2 point) {
            const Object* touched = Touches::at(point);
            return touched && contains(nameOf(*touched), skipped);
        };
    }
    Explorer(const Explorer&) = delete;

    std::vector<std::string> faults;
    std::function<void()> frame = [] { World::frame(1.0 / 60); }; // runs a frame while the explorer waits
    std::function<void(const std::string&)> arrived = [](auto&) {}; // called after each move with its description
    std::vector<std::string> skipped; // parts of the names of buttons that are not to be pressed
    std::vector<std::string> silent; // parts of the names of buttons that may do nothing
    // Warnings that contain one of these texts are no faults.
    std::vector<std::string> expected = {"Cannot found target!", "[Festival] Not Access",
                                         "Not found finger widget's parents", "] Load csv file"};

    bool hasPressed(const std::string& part) const { // whether a pressed button has this in its name
        return std::ranges::any_of(pressed, [&](auto& name) { return name.find(part) != std::string::npos; });
    }

    // Presses every button of the present screen and of those to which it leads. Ends on the present screen.
    void explore() {
        settle();
        screens = {where()};
        lookAside();
        remember("");
        const int panels = UILoadManager::Instance().Count();
        for (int presses = 0; presses < 10000;) { // twice as many as the richest account needs
            const std::string here = where();
            if (whims.chance(restless.value_or(0.3f))) { // a drag, a hold or a scroll instead of a press
                hands.clicks = false; // only next() chooses which buttons are pressed
                hands.usesEscape = screens.size() > 1; // on the first screen, Escape may lead out of the exploration
                fumble(whims);
                hands.clicks = hands.usesEscape = true;
                noticeToClose = Notice();
                isLeaving = false;
                if (!follow(here, lastMove, false, panels)) return;
                continue;
            }
            presses++;
            Object* button = next();
            if (screens.size() == 1 && (!button || isLeaving)) return;
            if (!button || (isLeaving && notice() == noticeToClose)) return fault("cannot be left");
            noticeToClose = isLeaving ? notice() : Notice();
            const std::string name = nameOf(*button);
            const bool isTab = button->component<Toggle>() && !pressed.contains(name);
            if (isLeaving && pressed.contains(name) && !button->above<MessageBox>()) pressBackKey();
            else if (!answers(*button) && !isWaiting && !contains(name, silent)) fault("nothing answers " + name);
            if (!follow(here, name, isTab, panels)) return;
        }
        fault("there is no end of buttons");
    }

    // Makes this number of moves, and stays wherever they lead. Half of them are presses, mostly of buttons that have
    // seldom been pressed, or that lead to such buttons.
    void wander(int moves, Random& dice) {
        settle();
        for (int i = 0; i < moves; i++) {
            screens = {where()};
            if (isFighting() && dice.chance(0.2f)) fightOn(); // lets time pass, or no battle would end
            if (dice.chance(restless.value_or(0.5f))) {
                fumble(dice);
                continue;
            }
            std::vector<Object*> choices = buttons();
            std::erase_if(choices, [&](const Object* button) { return contains(nameOf(*button), skipped); });
            if (choices.empty() || dice.chance(0.04f)) {
                touchElsewhere(dice);
                continue;
            }
            dice.shuffle(choices);
            Object* button = choices.front();
            if (dice.chance(0.8f))
                button = *std::ranges::max_element(choices, {}, [&](Object* one) { return promise(nameOf(*one)); });
            const std::string name = nameOf(*button), here = where();
            const Look before = habits[name].answers ? Look() : look();
            press(*button, true);
            float best = 0;
            for (const Object* next : buttons())
                if (const std::string found = nameOf(*next); !contains(found, skipped))
                    best = std::max(best, promise(found));
            Habit& habit = habits[name];
            habit.presses++;
            habit.leadsTo = 0.9f * best;
            habit.answers = habit.answers || where() != here || look() != before;
        }
    }
    // Returns the names of buttons that were pressed at least six times, and never changed anything.
    std::vector<std::string> unanswered() const {
        std::vector<std::string> names;
        for (auto& [name, habit] : habits)
            if (habit.presses >= 6 && !habit.answers && !contains(name, silent)) names.push_back(name);
        return names;
    }
    int known() const { return static_cast<int>(habits.size()); } // buttons that wander() has pressed

    // Returns to the town by whatever leads back, also from the title and out of a battle.
    void leave() {
        settle();
        std::map<std::string, int> presses;
        for (int away = 0, inTown = 0; wayBack() || modal() || currentScene() != "WorldMap";) {
            screens = {where()};
            const std::vector<Object*> choices = buttons();
            const bool isAway = currentScene() != "WorldMap";
            if (isAway ? ++away > 200 : ++inTown > 30 || choices.empty()) return fault("does not lead to the town");
            if (Journey::shown("Nickname")) { // the account was deleted, and a new one begins
                Journey::giveName();
                settle();
                continue;
            }
            if (choices.empty()) {
                touchGround();
                continue;
            }
            Object* button = wayBack();
            // A battle ends by itself, unless a tutorial or the story needs a touch. So in a battle, only every other
            // pass of this loop presses something.
            if (!button && away % 2 == 0 && isFighting()) {
                setBattleRepeated(false); // otherwise, the next battle would begin by itself
                fightOn();
                continue;
            }
            // Presses the least used button if the player is outside of the lobby, if no button leads back, or if a
            // message box has opened again.
            if (!button || isAway || (button->above<MessageBox>() && presses[nameOf(*button)] > 0))
                button = *std::ranges::min_element(choices, {}, [&](Object* one) { return presses[nameOf(*one)]; });
            presses[nameOf(*button)]++;
            press(*button, true);
        }
        if (!Journey::pressable("Bottom/SetOut") && !TutorialScript::IsOnScreen()) fault("the town has lost its menus");
        screens.clear();
    }

    // Returns the operations of the lobby that open a screen and need no argument, for example "OpenArena".
    static std::vector<std::string> ways() {
        std::vector<std::string> names;
        for (const LobbyWay* way : LobbyWay::all())
            if (way->open.name && std::string(way->open.name) != "OpenUserForum") names.push_back(way->open.name);
        std::ranges::sort(names);
        return names;
    }

    // Returns everything that a touch can press now.
    static std::vector<Object*> buttons() {
        std::vector<Object*> found;
        for (Object* object : activeObjects())
            if (isButton(*object)) found.push_back(object);
        return found;
    }
    static bool hasButtons() {
        return std::ranges::any_of(activeObjects(), [](auto* each) { return isButton(*each); });
    }

    // The texts and the buttons on the screen, without those that change by themselves.
    using Texts = std::multiset<std::string>;
    static Texts texts() {
        Texts all;
        for (const Object* button : buttons())
            if (const std::string name = nameOf(*button); !contains(name, {"/Talk"})) all.insert("the button " + name);
        for (const Label& label : componentsOf<Label>()) {
            const std::string path = label.object().path();
            if (!label.isActive() || label.text.empty() || label.finalAlpha() < 0.1f ||
                contains(path, {"/Talk", "/New/", "Tooltip"}))
                continue;
            std::string text = label.text;
            if (text.find(':') != text.npos) text = withoutNumbers(text); // leaves out the time of a clock
            all.insert(path + " \"" + text + "\"");
        }
        return all;
    }

private:
    struct Habit {
        int presses = 0;
        float leadsTo = 1; // how much the buttons behind this one may still reveal, from 0 to 1
        bool answers = false;
    };
    std::map<std::string, Habit> habits;
    // How much a press on this button may still reveal. 1: it has never been pressed.
    float promise(const std::string& name) const {
        const auto habit = habits.find(name);
        if (habit == habits.end()) return 1;
        return std::max(1.0f / static_cast<float>(1 + habit->second.presses), habit->second.leadsTo);
    }

    static constexpr const char* Town = "Town";
    const bool tells = std::getenv("SHOW_STEPS");

    Hands hands;
    Random whims{1};
    std::optional<float> restless; // environment variable HANDS: share of drags, holds and scrolls among the moves

    LogCapture log;
    size_t logged = 0;
    std::set<std::string> unreadable; // labels whose faults have been reported
    std::set<std::string> pressed; // names of buttons
    std::map<std::string, int> toRepeat; // buttons to press again, each with the value of `round` when it was added
    std::vector<std::string> screens; // the open screens, the present one last
    std::string lastMove; // a button's name, or for example "the back key"
    Vector2 lastPlace; // where a button was pressed last, in pixels
    std::map<std::string, int> turns;
    std::map<std::string, int> tries; // how often nextAgain() has chosen each button on the present screen

    static bool contains(const std::string& name, const std::vector<std::string>& parts) {
        return std::ranges::any_of(parts, [&](auto& part) { return name.find(part) != std::string::npos; });
    }
    void fault(const std::string& what) {
        std::string text = screens.empty() ? what : screens.back() + ": " + what;
        if (std::ranges::find(faults, text) == faults.end()) faults.push_back(text);
        if (!tells) return;
        std::printf("FAULT %s\n", text.c_str());
        const auto& panels = UILoadManager::Instance().History();
        for (size_t i = panels.size() - std::min<size_t>(panels.size(), 8); i < panels.size(); i++)
            std::printf("      %s\n", panels[i].c_str());
    }

    // ---- What is on the screen ----

    static bool reaches(const Object& object) {
        const Area* area = object.below<Area>();
        const Object* touched = area ? Touches::at(Touches::screenRect(*area).centre()) : nullptr;
        return touched == &object;
    }
    static bool isButton(const Object& object) { return takesClicks(object) && reaches(object); }
    static bool takesClicks(const Object& object) {
        const Button* button = object.component<Button>();
        const Toggle* toggle = object.component<Toggle>();
        if (toggle && toggle->isOn() && !toggle->group.empty()) return false; // the toggle is chosen already
        if (button && button->onClick.empty() && object.component<LongPress>()) return false;
        return button ? button->isActive() : toggle && toggle->isActive();
    }
    // Returns the button that leads back from the top screen. Null in the town.
    static Object* wayBack() {
        // If several of these buttons are on the screen, the one whose name comes last here is taken.
        static const std::vector<std::string> names = {"Cancel", "Return", "Ok",   "Done",
                                                       "Close",  "Back",   "Quit", "Retry"};
        Object* found = nullptr;
        size_t best = 0;
        for (Object* button : buttons()) {
            const size_t rank = std::ranges::find(names, button->name()) - names.begin();
            if (rank < names.size() && (!found || rank >= best)) {
                found = button;
                best = rank;
            }
        }
        return found;
    }
    // Returns the screen that shows summoned heroes, which covers all other screens. Null if it is not open.
    static Object* modal() {
        Object* parent = UtilFunctions::GetModalParent();
        return parent == UtilFunctions::GetUIRoot() ? nullptr : parent;
    }
    static std::string where() {
        if (const Object* back = wayBack()) return nameOf(*back);
        if (const Object* screen = modal()) return screen->path(); // the button that leads back is not there yet
        if (currentScene() != "WorldMap")
            return Battle::Current() ? "a battle" : currentScene(); // one name for all zones, whose scenes differ
        return UILoadManager::Instance().OpenPanels().empty() ? Town : "a show"; // for example an awakening's animation
    }
    static std::string nameOf(const Object& object) {
        const bool isVisiting = WorldMapScript::bVisitOtherUserMode;
        std::string name = (isVisiting ? "Visit" : enumText(WorldMapScript::currentMenu)) + " " + object.path();
        if (size_t rows = name.find("/Rows/"); rows != name.npos) { // leaves out the numbers of rows, which are alike
            rows += 6;
            if (const size_t end = name.find_first_not_of("0123456789", rows); end > rows && end < name.size())
                name.replace(rows, end - rows, "Row");
        }
        if (const MessageBox* box = object.above<MessageBox>()) {
            const Localized* key = box->messageLabel->component<Localized>();
            name += " \"" + (key && key->isEnabled() ? key->key : box->messageLabel->component<Label>()->text) + "\"";
        }
        return name;
    }

    // Roughly what a player sees: texts, pictures and the states of objects.
    using Look = std::map<const Object*, std::string>;
    static Look look(const Object* screen = nullptr) {
        Look look;
        for (const Object* object : activeObjects()) {
            if (screen && !object->isBelow(*screen)) continue;
            const Area* area = object->component<Area>();
            if (const Animator* figure = object->component<Animator>(); figure && figure->isIn("Victory01"))
                look[object] = "cheers";
            if (!area) continue;
            std::string& state = look[object];
            if (const Label* label = object->component<Label>()) state += label->text;
            if (const Sprite* sprite = object->component<Sprite>()) state += sprite->name;
            if (const Toggle* toggle = object->component<Toggle>()) state += toggle->isOn() ? "on" : "off";
            if (const auto* picture = object->component<TextureWidget>())
                if (picture->texture) state += picture->texture->name();
        }
        return look;
    }

    // ---- Where a move has led ----

    // Notes where the last move has led. Returns false if the exploration cannot go on.
    bool follow(const std::string& here, const std::string& name, bool isTab, int panels) {
        const std::string now = where();
        if (now != here) tries.clear();
        const bool isKnown = std::ranges::count(screens, now) > 0;
        if (!isKnown) screens.push_back(now);
        else if (now != here || !isLeaving) forgetLost(now);
        while (isKnown && screens.back() != now) screens.pop_back();
        if (!isKnown || (isTab && now == here)) lookAside();
        remember(name);
        if (screens.size() > 1 || UILoadManager::Instance().Count() == panels) return true;
        fault("panels stay open behind it after " + name);
        return false;
    }

    // ---- What can be opened from everywhere ----

    void lookAside() {
        for (const char* panel : {"Chatting", "QuestCompletePanel"}) // these close when another screen opens
            if (Journey::shown(panel)) return;
        const std::string here = where();
        for (const std::string panel : {"CrystalShopPanel", "MailPanel", "Chatting"}) {
            const bool isShop = panel == "CrystalShopPanel",
                       isOpen = Journey::shown(panel) || Journey::shown(panel + "(Clone)");
            const char* ending = isShop ? "/More" : panel == "MailPanel" ? "/Mail" : "/Chat";
            const auto choices = buttons();
            const auto button = std::ranges::find_if(choices, [&](Object* one) {
                const std::string path = one->path();
                return path.find("Bar/Top/") != path.npos && path.ends_with(ending);
            });
            if (isOpen || button == choices.end()) continue;
            const Texts before = texts();
            pressAside(**button);
            const std::string name = lastMove;
            if (Object* back = Journey::pressable(panel + (isShop ? "/Back" : "/Close"))) pressAside(*back);
            World::run(30); // lets the panel close
            if (where() != here) return fault("cannot be reached again after " + name);
            const Texts after = texts();
            compare(before, after, " has gone after " + name);
            compare(after, before, " has come after " + name);
        }
    }
    void pressAside(Object& button) { // the exploration does not count it as pressed
        lastMove = nameOf(button);
        if (tells) std::printf("%*s(%s)\n", static_cast<int>(screens.size()) * 2, "", lastMove.c_str());
        tap(button);
        settle();
    }

    void compare(const Texts& first, const Texts& second, const std::string& what) {
        std::vector<std::string> lost;
        std::ranges::set_difference(first, second, std::back_inserter(lost));
        for (size_t i = 0; i < std::min<size_t>(lost.size(), 3); i++) fault(lost[i] + what);
    }

    // Identifies the top screen by the button that leads back, and by its look. Several notices can share a button.
    using Notice = std::pair<Ref<Object>, Look>;
    static Notice notice() {
        Object* back = wayBack();
        if (!back) return {};
        const Object* screen = back;
        for (const Object* above = back; above && !above->component<UIRoot>(); above = above->parent())
            if (above->component<Panel>()) screen = above;
        return {*back, look(screen)};
    }

    // ---- Steps ----

    // Returns why the game ignores touches now, or null if it takes them.
    static const char* whyBusy() {
        if (!ReadingTime::isOverForAll()) return "with something to read";
        if (MessageBox::waitCount > 0) return nullptr; // a message box takes touches even while a request is running
        if (Journey::shown("Loading_PageDoor")) return "behind its door";
        if (LoadingProgressScript::LoadingCount > 0) return "with a request";
        if (modal() && !hasButtons()) return "without any button"; // for example when a summon begins
        const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
        // Greetings, such as notices, take touches before the lobby is ready.
        if (!lobby || lobby->IsReady() || (Greetings::areOn && wayBack())) return nullptr;
        return lobby->IsFading() ? "in the dark" : "with the lobby";
    }
    void settle() {
        int calm = 0, frames = 0;
        while (calm < 20 && frames++ < 60 * 20) {
            frame();
            calm = whyBusy() ? 0 : calm + 1;
        }
        if (calm < 20) fault(format("the game is busy {0} for 20 s after {1}", whyBusy() ? whyBusy() : "", lastMove));
        for (; logged < log.entries.size(); logged++) {
            const LogEntry& entry = log.entries[logged];
            if (entry.kind != LogKind::Log && !contains(entry.message, expected))
                fault("\"" + entry.message.substr(0, 300) + "\" after " + lastMove);
        }
        readTexts();
        arrived(lastMove);
    }
    // Reports texts that are still wrong after half a second, since a screen may just be opening or closing.
    void readTexts() {
        const auto isNew = [&](auto& fault) { return !unreadable.contains(withoutNumbers(fault.where->path())); };
        if (std::ranges::none_of(Readable::faults(), isNew)) return;
        World::run(30);
        for (auto& [where, text, what] : Readable::faults())
            if (const std::string name = withoutNumbers(where->path()); unreadable.insert(name).second)
                fault("TEXT " + name + " \"" + text + "\" " + what + " after " + lastMove);
    }
    static std::string withoutNumbers(std::string path) {
        std::erase_if(path, [](char c) { return c >= '0' && c <= '9'; });
        return path;
    }
    static bool isFighting() { return Battle::Current() && !ResultScript::Current && !ScenarioPlayer::IsPlaying(); }
    void fightOn() {
        World::run(600);
        settle();
    }
    void touchGround() {
        lastMove = "the ground";
        if (tells) std::printf("  the ground\n");
        Input::tap({static_cast<float>(Graphics::width()) / 2, 300});
        World::run(2);
        settle();
    }
    // Drags, holds, scrolls or uses two fingers, beginning on a button or anywhere.
    void fumble(Random& dice) {
        Vector2 from = Hands::anywhere(dice);
        if (const auto choices = buttons(); !choices.empty() && dice.chance(0.6f))
            from = Touches::screenRect(*(*dice.pick(choices))->below<Area>()).centre();
        if (hands.avoids(from)) return;
        lastMove = hands.move(from, dice);
        if (tells) std::printf("%*s%s\n", static_cast<int>(screens.size()) * 2, "", lastMove.c_str());
        settle();
        // Waits for lists that still scroll, since the next touch would only stop them.
        std::string held = Hands::stillHeld();
        for (int rests = 0; rests < 60 && !held.empty(); rests++) {
            World::run(5);
            held = Hands::stillHeld();
        }
        if (!held.empty()) fault(held + " is still held after " + lastMove);
    }
    // Presses the back key, or touches a random place.
    void touchElsewhere(Random& dice) {
        if (dice.chance(0.5f)) {
            lastMove = "the back key";
            for (bool down : {true, false}) {
                Input::feedKey(Key::Back, down);
                World::run(2);
            }
        } else {
            const Vector2 point{dice.range(0.0f, static_cast<float>(Graphics::width())),
                                dice.range(0.0f, static_cast<float>(Graphics::height()))};
            lastMove = format("a touch at {0:F0},{1:F0}", point.x, point.y);
            Input::tap(point);
            World::run(2);
        }
        if (tells) std::printf("  %s\n", lastMove.c_str());
        settle();
    }
    void press(Object& button, bool mayMiss = false) { // mayMiss: something may cover the button before the press
        const Vector2 place = Touches::screenRect(*button.below<Area>()).centre();
        if ((place - std::exchange(lastPlace, place)).length() < 80)
            World::run(20); // otherwise the game ignores this press as the second click of a double click
        lastMove = nameOf(button);
        hands.made["presses"]++;
        pressed.insert(lastMove);
        toRepeat.erase(lastMove);
        if (tells) std::printf("%*s%s\n", static_cast<int>(screens.size()) * 2, "", lastMove.c_str());
        const bool isPassing = lastMove.find("QuestCompletePanel") != lastMove.npos; // a notice that closes by itself
        if (!mayMiss && !isPassing && !isFighting()) {
            tap(button);
        } else { // the button may be gone or covered by now, which is no fault
            Input::tap(Touches::screenRect(*button.below<Area>()).centre());
            World::run(3);
        }
        settle();
    }
    // Presses a button, and returns whether something has changed. In a list, the chosen entry does not react, but the
    // next ones do: up to three entries are tried.
    bool answers(Object& button) {
        const std::string name = nameOf(button), here = where();
        const Look before = look();
        std::vector<Ref<Object>> alike = {button};
        for (Object* other : buttons())
            if (other != &button && alike.size() < 3 && nameOf(*other) == name) alike.emplace_back(*other);
        for (auto& one : alike) {
            if (!one || !reaches(*one)) continue;
            const SlotBase* slot = one->component<SlotBase>();
            const bool isEmpty = slot && slot->isEmpty(); // an empty slot need not react
            press(*one);
            if (isEmpty || where() != here || look() != before) return true;
        }
        return false;
    }
    void pressBackKey() {
        const Notice before = notice();
        const Ref<Object> screen = modal(); // a new screen counts as a change even if it looks the same
        lastMove = "the back key";
        if (tells) std::printf("%*s%s\n", static_cast<int>(screens.size()) * 2, "", lastMove.c_str());
        for (bool down : {true, false}) {
            Input::feedKey(Key::Back, down);
            World::run(2);
        }
        settle();
        if (notice() != before || modal() != screen) return;
        fault("the back key does not lead back");
        press(*wayBack());
    }

    // Returns the next button to press, or null if nothing is left. The newest buttons come first, and the button that
    // leads back comes last.
    Object* next() {
        Object* best = nullptr;
        int bestOrder = 0;
        const Object* back = wayBack();
        for (Object* button : buttons()) {
            const std::string name = nameOf(*button);
            if (contains(name, skipped)) continue;
            int order = 0;
            if (button == back) order = pressed.contains(name) ? 1 : 2;
            else if (toRepeat.contains(name)) order = button->component<Toggle>() ? 3 : 4 + 2 * toRepeat[name];
            else if (!pressed.contains(name)) order = 4 + 2 * waiting[name].round + !button->component<Toggle>();
            if (order <= bestOrder) continue;
            best = button;
            bestOrder = order;
        }
        isLeaving = best && best == back;
        if (isLeaving && back->above<MessageBox>()) best = &nextAnswer(*best);
        isWaiting = !best && !back && screens.size() > 1;
        return isWaiting ? nextAgain() : best ? &amongAlike(*best) : nullptr;
    }
    // Chooses an answer of a message box: usually `button`, but about every fourth time another one. Below "Leave
    // without saving?", for example, only the other answer may lead on.
    Object& nextAnswer(Object& button) {
        Object* best = &button;
        for (Object* other : buttons())
            if (other->above<MessageBox>() == button.above<MessageBox>() && !contains(nameOf(*other), skipped) &&
                3 * turns[nameOf(*other)] < turns[nameOf(*best)])
                best = other;
        turns[nameOf(*best)]++;
        return *best;
    }
    // Chooses one of the buttons with the same name, for example the entries of a list. Repeated calls return the
    // first, the last and the middle button in turn.
    Object& amongAlike(Object& button) {
        const std::string name = nameOf(button);
        std::vector<Object*> alike;
        for (Object* other : buttons())
            if (nameOf(*other) == name) alike.push_back(other);
        const int turn = turns[name]++ % 3;
        return *alike[turn == 0 ? 0 : (alike.size() - 1) / static_cast<size_t>(turn)];
    }
    // Chooses a button to press again while a screen has no new buttons and cannot be closed, for example until all
    // summoned heroes are revealed.
    Object* nextAgain() {
        Object* best = nullptr;
        for (Object* button : buttons())
            if (const std::string name = nameOf(*button);
                !contains(name, skipped) && tries[name] < 3 && (!best || tries[name] < tries[nameOf(*best)]))
                best = button;
        if (best) tries[nameOf(*best)]++;
        return best;
    }
    // Notes the new buttons, and the button whose press has shown them.
    void remember(const std::string& opener) {
        round++;
        for (const Object* button : buttons())
            if (const std::string name = nameOf(*button); !pressed.contains(name) && !contains(name, skipped)) {
                waiting.try_emplace(name, Waiting{opener, screens.back(), round});
                openers.try_emplace(name, opener);
            }
    }
    // Some buttons disappear before they have been pressed, such as the choices of a list. Notes which buttons have to
    // be pressed again to show them.
    void forgetLost(const std::string& now) {
        std::set<std::string> there;
        for (const Object* button : buttons()) there.insert(nameOf(*button));
        const auto open = std::ranges::find(screens, now);
        std::erase_if(waiting, [&](const auto& entry) {
            auto& [name, from] = entry;
            if (pressed.contains(name)) return true;
            if (there.contains(name) || std::find(screens.begin(), open, from.screen) != open) return false;
            std::string opener = from.opener;
            for (size_t steps = screens.size(); steps > 0 && !there.contains(opener) && openers.contains(opener);
                 steps--) {
                toRepeat[opener] = round;
                opener = openers.at(opener);
            }
            toRepeat[opener] = round;
            return true;
        });
    }
    struct Waiting {
        std::string opener, screen;
        int round = 0;
    };
    std::map<std::string, Waiting> waiting; // buttons that were seen but not pressed yet, by name
    std::map<std::string, std::string> openers; // for each button, the button whose press has shown it
    int round = 0; // moves so far
    Notice noticeToClose; // the notice that the last move should have closed
    bool isLeaving = false, isWaiting = false;
};

} // namespace game
