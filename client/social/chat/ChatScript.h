#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/model/LobbyMenu.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextInput;
class Toggle;
class Tween;
} // namespace engine

namespace game {

class UserInfoSlot;

// The window of the chat, in the lobby and in battle, and the newest line on the screen while it is closed.
class ChatScript : public Component {
public:
    // Set by the template.
    Ref<Object> chatContainer; // the window
    Ref<Label> channelLabel;
    Ref<TextInput> inputObject, channelInput;
    Ref<Label> chatObject; // all lines
    Ref<Object> summaryChatContainer;
    Ref<Label> summaryChatLabel;
    Ref<Toggle> normalChatToggle, guildChatToggle; // which lines
    Ref<Object> itemPopup, heroPopup;
    Ref<UserInfoSlot> userPopup;
    Ref<Object> OffButton; // hides the newest line for good

    void StartUp() {} // the lines wait in ChatManager
    void Open(Object* button);
    static void OpenAny(Object* button); // the window that is there
    void OnClose();
    void InvokeCloseEnd();
    void UpdateChatText();
    void OnLocalize();
    void OnToggleChatType(Toggle* toggle);
    void OnTextClick();
    void SummaryChatOff();

    void SendChat();
    void ChangeChannel();

    static inline bool IsOpened = false;
    bool summaryChatActive = true;

    void onStarted() override;
    void onFrame() override;
    void onDisabled() override { IsOpened = false; } // also when the scene ends

private:
    Task<> ProcessChatOff();
    Task<> CheatProcess(std::vector<std::string> words);
    bool RunCommand(const std::string& text); // true: it is not a line
    void ShowChannel();
    void ShowSummary();

    uint64_t shownLines = 0;
    double lastSummaryChat = -10; // real time
    int panelsBeside = 0; // open panels; one more closes the window
    ECurrentMenu menuBeside = ECurrentMenu::Town; // another one too, unless it is the town
};

} // namespace game
