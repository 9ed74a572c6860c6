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

// The title screen: all that lies between a cold start and the lobby. One task after the other: is this version still
// welcome, which content is missing, opening it, texts and tables (TitleScript.cpp); then the player's account
// (TitleLogin.cpp).
class TitleScript : public Component {
public:
    // Filled by the scene. What a scene leaves out is not offered.
    Ref<Object> statusLabel;      // a label that fades
    Ref<Object> startLabel;       // "touch to start"
    Ref<Object> firstLoginButton; // the touch itself
    Ref<Object> nicknameBox;
    Ref<Object> GuestLoginButton;
    Ref<Object> TestIDLoginButton; // for developers
    Ref<Object> TestIDInputObject;
    Ref<Object> TermObj;           // the publisher's terms, until the player has agreed to both
    Ref<Object> RotationTarget;    // turns slowly in the background
    Ref<Fader> BlackUITexture;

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
    void onPaused(bool paused) override;

private:
    Task<> StartUp();
    Task<bool> MayPlay(); // false: the player wants the download of this start left out
    Task<> DownloadContent();
    Task<bool> InitializeProcess();
    Task<> LoginProcess();
    void StartPortal();
    Task<> OrvaneLoginProcess();
    void CheckTerms();
    Task<> SetNickname(std::string nickname);
    Task<> StartCheckUnregister();
    Task<> IntoTheWorld();

    Task<> Status(std::string text); // fades in
    Task<> StatusAway();
    void SetStatus(const std::string& text);

    Ref<DownloadProgressScript> downloadPanel;
    Running<> portal;
    Ref<Toggle> term1, term2;
    bool bPushed = false;
    bool bGuestMode = false;
    std::string testID;
};

} // namespace game
