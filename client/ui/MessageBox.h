#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "client/records/Callback.h"
#include "client/records/PopupType.h"
#include "engine/core/Task.h"

namespace game {

// The content of a box. Texts are localisation keys; a text without an entry is shown as it stands. An error code of
// the server is replaced by the text that explains it.
struct BoxText {
    std::string text;
    std::string confirm; // caption of the golden button at the right; empty: "OK"
    std::string refuse;  // caption of the other button; empty: "Cancel"
    int depth = 10000;
    bool bNoLocalization = false;
    std::string iconPath; // name of a picture beside the text; empty: no picture
    std::string iconName; // text below the picture
    bool bHero = false;     // the picture is the face of a hero
    float waitSeconds = -1; // the box closes after this time, which Confirm counts as a refusal; -1: never
    bool onlyOk = false;
};

// A question or a notice above everything else:
//     if (!co_await MessageBox::Confirm("Text_Inventory_HeroSell_Warning")) co_return;
// If a box is destroyed with its scene, the task that waits for the answer is stopped, too. To go on in this case, wait
// with outcomeOf().
class MessageBox : public Component {
public:
    using PopupType = game::PopupType;

    // `confirm` and `refuse` are the captions of the buttons, by default "OK" and "Cancel". Returns true if the player
    // confirms.
    static Task<bool> Confirm(std::string text, std::string confirm = {}, std::string refuse = {});
    static Task<bool> Confirm(BoxText box, Callback<bool> onAnswer = {});

    // Shows a notice with one button. The notice opens at once, even if the caller does not await the result.
    static Running<> Tell(std::string text, std::string button = {}, int depth = 10000);

    // Older functions: use Confirm and Tell instead. These are reversed: the result is true if the player refuses, and
    // false if the player confirms or the time is over. noText is the caption of the button that confirms, yesText the
    // caption of the button that refuses.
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
    static inline int noticeCount = 0; // notices that have been opened so far
    static bool IsAsking(); // whether a question waits for an answer; notices don't count

    // Called with true when a box opens and with false after its answer. The cards of a summon result are hidden
    // meanwhile, because they would cover the box.
    static inline Hook<void(bool hidden)> hideCards;

    // Filled by the template "MessagePopup".
    Ref<Object> messageLabel;
    // Beware of the names: retryButton is the button that refuses, and quitButton the one that confirms.
    Ref<Object> retryButton;
    Ref<Object> quitButton;
    Ref<Object> iconModeObject;
    Ref<Object> iconModeMessage;
    Ref<Object> iconModeIconName;
    Ref<Object> icon;

    void SetMessage(const std::string& messageKey, const std::string& noText, const std::string& yesText,
                    bool bNoLocalization, const std::string& icon_path, const std::string& icon_name, bool bHero);
    void SetQuitMode(); // shows only quitButton
    void SetAllButtonDisable();
    // doRetry is called with true for retryButton, and with false for quitButton.
    void SetSelectAction(Callback<bool> doRetry) { retryAction = std::move(doRetry); }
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

// For tests: while a BoxScript exists, it answers each box one frame after the box opens. `confirms` returns whether to
// confirm or to refuse; by default, all boxes are confirmed.
class BoxScript {
public:
    explicit BoxScript(std::function<bool(const BoxText&)> confirms = [](const BoxText&) { return true; });
    BoxScript(const BoxScript&) = delete;
    ~BoxScript();

    std::function<bool(const BoxText&)> confirms;
    std::vector<BoxText> shown;
    bool keepsOpen = false; // true: boxes stay open until their timer ends
};

// Tells the player that a request has failed. Many requests show a notice with the reason themselves, so Tell does
// nothing if any notice has opened since this object was created. Questions such as "Try again?" are not counted as
// notices.
//
//     const FailureNotice failure;
//     if (!co_await player.world().CulvertReset()) co_return co_await failure.Tell("Text_Culvert_ResetFail");
class FailureNotice {
public:
    Task<> Tell(std::string text, std::string button = {}, int depth = 10000) const;

private:
    int noticesBefore = MessageBox::noticeCount;
};

} // namespace game
