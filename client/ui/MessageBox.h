#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace game {

// What a box asks. Texts are keys of the localisation, or shown as they stand where there is no such key.
struct BoxText {
    std::string text;
    std::string noText;  // on the first button, which answers false: mostly the one that confirms
    std::string yesText; // on the second button, which answers true
    int depth = 10000;
    bool bNoLocalization = false;
    std::string iconPath; // a face or an icon beside the text
    std::string iconName;
    bool bHero = false;
    float waitSeconds = -1; // then it answers false by itself
    bool onlyOk = false;
};

// A question over everything else:
//     if (!co_await MessageBox::Confirm("Text_SelectSell_Hero_Confirm")) co_return;
// A box that vanishes with its scene gives no answer: the waiting task ends too, unless it asks for the outcome.
class MessageBox : public Component {
public:
    // Reports whether the player pressed the golden button, which stands first. Without texts the buttons say "Yes" and
    // "No".
    static Task<bool> Confirm(std::string text, std::string confirm = {}, std::string refuse = {});
    static Task<bool> Confirm(BoxText box, Callback<bool> onAnswer = {});

    // These answer true for the second button, which mostly refuses. Prefer Confirm.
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

    // Filled by the template "MessagePopup".
    Ref<Object> messageLabel;
    Ref<Object> retryButton; // answers true
    Ref<Object> quitButton; // answers false
    Ref<Object> iconModeObject;
    Ref<Object> iconModeMessage;
    Ref<Object> iconModeIconName;
    Ref<Object> icon;

    void OnRetry();
    void OnQuit();

private:
    Task<bool> WaitForSelect(BoxText box, Callback<bool> onSelected);
    void Fill(const BoxText& box);
    void Answer(bool ok);

    bool bSelected = false;
    bool isOk = false;
};

// Answers all boxes in the player's place while it lives, a frame after they open. For tests.
class BoxScript {
public:
    explicit BoxScript(std::function<bool(const BoxText&)> answer = [](const BoxText&) { return false; });
    BoxScript(const BoxScript&) = delete;
    ~BoxScript();

    std::function<bool(const BoxText&)> answer;
    std::vector<BoxText> shown;
    bool keepsOpen = false; // the player is away: only timers answer
};

} // namespace game
