#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/model/Callback.h"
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

// A question over everything else. Wait for it as for any task, and mind the order: the first button is the golden one
// that confirms, and it answers false.
//     const bool stays = co_await MessageBox::ShowYesNo("Text_Quit_Content", {}, "Text_Quit", "Text_Cancel");
// One that vanishes with its scene is no answer: whoever waits ends too, unless it asks for the outcome.
class MessageBox : public Component {
public:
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
    Ref<Object> quitButton;  // answers false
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
