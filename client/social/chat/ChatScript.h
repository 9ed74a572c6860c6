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

// The chat window in the lobby and in battle. While the window is closed, the newest line appears on the screen.
class ChatScript : public Component {
public:
    // Set by the template.
    Ref<Object> chatContainer; // the window
    Ref<Label> channelLabel;
    Ref<TextInput> inputObject, channelInput;
    Ref<Label> chatObject; // shows the lines of the selected tab
    Ref<Object> summaryChatContainer;
    Ref<Label> summaryChatLabel;
    Ref<Toggle> normalChatToggle, guildChatToggle; // tabs for all lines, and for the guild's lines
    Ref<Object> itemPopup, heroPopup;
    Ref<UserInfoSlot> userPopup;
    Ref<Object> OffButton; // stops the display of new lines while the window is closed

    void StartUp() {} // nothing to do: ChatManager keeps the lines
    void Open(Object* button);
    static void OpenAny(Object* button); // opens the chat window of this scene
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
    void onDisabled() override { IsOpened = false; } // called also when the scene ends

private:
    Task<> ProcessChatOff();
    Task<> CheatProcess(std::vector<std::string> words);
    bool RunCommand(const std::string& text); // true: the text is a cheat and must not be sent
    void ShowChannel();
    void ShowSummary();

    uint64_t shownLines = 0;
    double lastSummaryChat = -10; // when the newest line arrived, on the clock realTime()
    int lastPanelCount = 0; // number of open panels; if the number grows, the window closes
    ECurrentMenu lastMenu = ECurrentMenu::Town; // menu in the last frame; opening another menu closes the window
};

} // namespace game
