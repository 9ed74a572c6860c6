#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/records/Callback.h"
#include "client/records/PopupType.h"
#include "engine/core/Task.h"

namespace game {

// The content of a box. Texts are localisation keys; a text without an entry is shown as it stands. Error codes of the
// server are shown as their texts.
struct BoxText {
    std::string text;
    std::string confirm; // of the golden button at the right; empty: the template's text
    std::string refuse;  // of the other button
    int depth = 10000;
    bool bNoLocalization = false;
    std::string iconPath; // a face or an icon beside the text
    std::string iconName;
    bool bHero = false;     // the icon is the face of a hero
    float waitSeconds = -1; // then the box closes, and Confirm takes it as refused; -1: never
    bool onlyOk = false;
};

// A question above everything else:
//     if (!co_await MessageBox::Confirm("Text_Inventory_HeroSell_Warning")) co_return;
// A box that is destroyed with its scene gives no answer: the waiting task ends too, unless it uses outcomeOf.
class MessageBox : public Component {
public:
    using PopupType = game::PopupType;

    // Returns true if the player pressed the golden button at the right. Without texts the buttons say "OK" and "Cancel".
    static Task<bool> Confirm(std::string text, std::string confirm = {}, std::string refuse = {});
    static Task<bool> Confirm(BoxText box, Callback<bool> onAnswer = {});

    // A notice with one button. It opens at once, also if the caller does not await it.
    static Running<> Tell(std::string text, std::string button = {}, int depth = 10000);

    // Older ways to ask. They return true for the button that refuses, and false if the time is over. Their noText is
    // that of the button that confirms. Use Confirm and Tell instead.
    static Running<bool> ShowOk(std::string localizeKey, Callback<bool> onSelected = {}, std::string okText = {},
                                int depth = 10000, bool bNoLocalization = false, std::string iconPath = {},
                                std::string iconName = {}, bool bHero = false);
    static Running<bool> ShowYesNo(std::string localizeKey, Callback<bool> onSelected = {}, std::string noText = {},
                                   std::string yesText = {}, bool bNoLocalization = false, std::string iconPath = {},
                                   std::string iconName = {}, bool bHero = false, int depth = 10000);
    static Running<bool> ShowYesNoWithTimer(std::string localizeKey, Callback<bool> onSelected, float waitSeconds,
                                            std::string noText = {}, std::string yesText = {},
                                            bool bNoLocalization = false, std::string iconPath = {},
                                            std::string iconName = {}, bool bHero = false, int depth = 10000);
    static Running<bool> Show(BoxText box, Callback<bool> onSelected = {});

    static int waitCount; // boxes that wait for an answer
    static inline int told = 0; // notices so far
    static bool IsAsking(); // any of them is a question, and no notice that may be left unread

    // The cards of a summon result would stand in front of a box. Called with true when a box opens, with false after its
    // answer.
    static inline Hook<void(bool hidden)> hideCards;

    // Filled by the template "MessagePopup".
    Ref<Object> messageLabel;
    Ref<Object> retryButton; // answers true
    Ref<Object> quitButton; // answers false
    Ref<Object> iconModeObject;
    Ref<Object> iconModeMessage;
    Ref<Object> iconModeIconName;
    Ref<Object> icon;

    void SetMessage(const std::string& messageKey, const std::string& noText, const std::string& yesText,
                    bool bNoLocalization, const std::string& icon_path, const std::string& icon_name, bool bHero);
    void SetQuitMode(); // only the button that answers false
    void SetAllButtonDisable();
    void SetSelectAction(Callback<bool> doRetry) { retryAction = std::move(doRetry); } // gets the answer
    void OnRetry();
    void OnQuit();

    void onFrame() override;

private:
    static Running<bool> Open(BoxText box, Callback<bool> onSelected, bool whenTimeIsOver);
    Task<bool> WaitForSelect(BoxText box, Callback<bool> onSelected, bool whenTimeIsOver);
    void ShowIcon();

    Callback<bool> retryAction;
    bool isQuestion = false;
    bool bSelected = false;
    bool isOk = false;
    std::string icon_path;
    bool bHero = false;
};

// Answers all boxes while it exists, one frame after they open. For tests. True presses the golden button, as Confirm
// returns it. Without an answer of its own it confirms everything.
class BoxScript {
public:
    explicit BoxScript(std::function<bool(const BoxText&)> confirms = [](const BoxText&) { return true; });
    BoxScript(const BoxScript&) = delete;
    ~BoxScript();

    std::function<bool(const BoxText&)> confirms;
    std::vector<BoxText> shown;
    bool keepsOpen = false; // true: boxes stay open until their timer ends
};

// Tells the player that a request has failed, unless he has got another notice since this was made: most requests show the
// refusal of a server themselves, but none tells that something is missing. Questions do not count: "Try again?" comes
// before the refusal.
//
//     const FailureNotice failure;
//     if (!co_await player.world().CulvertReset()) co_return co_await failure.Tell("Text_Culvert_ResetFail");
class FailureNotice {
public:
    Task<> Tell(std::string text, std::string button = {}, int depth = 10000) const;

private:
    int before = MessageBox::told;
};

} // namespace game
