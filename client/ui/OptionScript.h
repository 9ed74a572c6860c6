#pragma once

#include <string>
#include <vector>

#include "client/Hook.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class Slider;
class Toggle;
} // namespace engine

namespace game {

// The settings screen: display, sound, information. Changes of the sound and of the language take effect at once, and
// Cancel takes them back; all other choices take effect with Ok.
//
// The name of a toggle has the form VALUE_GROUP_any: "2_FrameRate_60" chooses the value 2 of the SettingChoice
// "FrameRate". Two groups are no SettingChoice: "Quality" is the graphics quality, and "Nation" the language, as in
// "0_Nation_Korean".
class OptionScript : public Component {
public:
    // Filled by the template "OptionPanel".
    Ref<Object> GeneralPanel, SoundPanel, InfoPanel;
    std::vector<Ref<Object>> AbleOnOffObjects; // links, shown only if the server allows them
    Ref<Object> LogoutObject; // the button "Log out"; always hidden
    Ref<Label> gameVersion, memberNumber, accountNumber;
    Ref<Slider> BgmVolumSlider, SFXVolumSlider;
    Ref<Toggle> BGMmuteToggle, SFXmuteToggle, PushToggle, ChatToggle;

    // Other screens set these hooks to follow the player's choices.
    static inline Hook<void()> languageChanged; // called when the language has changed: open screens update their texts
    static inline Hook<void(bool shown)> showChatSummary; // shows or hides the latest line of the chat in the lobby
    static inline Hook<void()> closePauseMenu; // called when the settings close: closes the pause menu of a battle

    void OpenOptionMenu();
    void Initialize(); // shows the stored choices
    void CloseOptionMenu(); // closes the screen without storing or undoing any choices

    static void ApplyOption(); // applies the stored settings to the engine
    static int FrameRateFor(int level);
    struct Size {
        int width, height;
        bool operator==(const Size&) const = default;
    };
    static Size ResolutionFor(int level, Size native); // width and height are even

    // ---- Called by buttons, toggles and sliders ----
    void OnSelectedTab(Toggle* toggle);
    // Remembers the choice until Ok() stores it. Templates also call this by other names, such as OnSelectQuality.
    void OnSelect(Toggle* toggle);
    void OnPushToggle(Toggle* toggle);
    void OnChatToggle(Toggle* toggle);
    void OnSelectNation(Toggle* toggle);
    void OnBGMVolum(float volume);
    void OnSFXVolum(float volume);
    void OnBGMMute(Toggle* toggle);
    void OnSFXMute(Toggle* toggle);
    void Ok();
    void Cancel();
    void OnLogout();
    void OnUnRegister(); // only returns to the title, where the player can delete the account
    void OnCoupon();
    void OnTerms();
    void OnNoticeUrl();
    void OnCSUrl();
    void OnCafe();
    void OnMemberNumberCopy(Button* button);
    void OnNotYet();

    void onDisabled() override;

private:
    struct SoundChoice {
        float bgm, sfx;
        bool bgmMute, sfxMute;
    };
    static SoundChoice CurrentSound();
    void ShowSound();
    Task<> ToTitle(std::string question, std::string yes, std::string no, bool forgetsWorld);

    std::string locale; // the language when the screen opened
    SoundChoice sound{}; // the sound settings that Cancel restores
    OrderedMap<std::string, int> choices; // the chosen value of each group of toggles
    int shownQuality = 0; // the quality when the screen opened
    bool bPushEnable = true, bChatToggleEnable = false;
    bool isOpen = false;
};

} // namespace game
