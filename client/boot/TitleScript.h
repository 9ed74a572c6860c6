#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Fader;
class Label;
class TextInput;
class Toggle;
} // namespace engine

namespace game {

class DownloadProgressScript;

// The title screen leads from a cold start to the lobby. Its steps run one after the other: version check, download,
// common bundles, texts, tables (TitleScript.cpp), then login, name and the way into the world (TitleLogin.cpp).
class TitleScript : public Component {
public:
    // Filled by the scene, which may leave any of them out.
    Ref<Object> statusLabel;      // shows what the game is doing; has a label and a TweenAlpha
    Ref<Object> startLabel;       // "Touch to start"
    Ref<Object> firstLoginButton; // covers the screen, so that a touch anywhere starts the login
    Ref<Object> UnregistaerBtn;
    Ref<Object> nicknameBox;
    Ref<Object> GuestLoginButton;
    Ref<Object> TestIDLoginButton; // for developers
    Ref<Object> TestIDInputObject;
    Ref<Object> TermObj;           // the publisher's terms; hidden when the player has accepted them
    Ref<Object> latecomers; // template of characters that run past when the game has loaded
    Ref<Object> RotationTarget;    // turns slowly in the background
    Ref<Fader> BlackUITexture;
    std::vector<Ref<Object>> titleParts; // hidden when the story begins

    // ---- Buttons ----
    void OnPushStart();
    void OnPushGuestStart();
    void OnTestIDButton();
    void InputTestIDOK(const std::string& text);
    void OnOrvaneLogin();
    void OnNickname();
    void OnUnRegister();
    void OnToggleTermButton1(Toggle* toggle);
    void OnToggleTermButton2(Toggle* toggle);
    void OnTermLink();
    void OnPrivacyLink();

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    Task<> StartUp();
    // Returns false if a developer skips an update of the game. If another player needs the update, the game ends.
    Task<bool> MayDownload();
    Task<> GetBundleList();
    Task<> WarnOfSilence();
    Task<> DownloadContent();
    Task<> InitializeProcess();
    Task<> StopAtDamage(std::string bundleName);
    Task<> LoginProcess();
    Task<bool> Login();
    void StartPortal();
    Task<> OrvaneLoginProcess();
    void CheckTerms();
    Task<> SetNickname(std::string nickname);
    void WriteNickname(); // puts the cursor into the line for the name
    Task<> StartCheckUnregister();
    Task<> IntoTheWorld(bool bFirstLogin);

    Task<> Status(std::string text); // ends when the text has faded in
    Task<> StatusAway();
    void SetStatus(const std::string& text);

    Ref<DownloadProgressScript> downloadPanel;
    Running<> portal;
    Ref<Toggle> term1, term2;
    bool bPushed = false;
    bool bGuestMode = false;
    std::string testID; // the account that a developer has typed
};

} // namespace game
