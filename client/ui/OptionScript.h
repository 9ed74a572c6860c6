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

// The settings screen: display, sound, information. Sound changes take effect at once and Cancel takes them back; all
// other choices take effect with Ok.
//
// A choice's toggle has a name of the form value_GROUP_any: "2_FrameRate_60". Each group is a SettingChoice, except for
// "Quality" and for "Nation": "0_Nation_Korean" stands for a language.
class OptionScript : public Component {
public:
    // Filled by the template "OptionPanel".
    Ref<Object> GeneralPanel, SoundPanel, InfoPanel;
    std::vector<Ref<Object>> AbleOnOffObjects; // links, shown only if the server allows them
    Ref<Object> LogoutObject; // hidden whenever the screen opens
    Ref<Label> gameVersion, memberNumber, accountNumber;
    Ref<Slider> BgmVolumSlider, SFXVolumSlider;
    Ref<Toggle> BGMmuteToggle, SFXmuteToggle, PushToggle, ChatToggle;

    // What other screens do about a choice.
    static inline Hook<void()> languageChanged; // confirmed; screens below were filled with the old one
    static inline Hook<void(bool shown)> showChatSummary; // the line of the chat in the lobby
    static inline Hook<void()> closePauseMenu; // of that battle, after the settings have closed

    void OpenOptionMenu();
    void Initialize(); // shows the stored choices
    void CloseOptionMenu(); // neither stores the choices nor takes sound changes back

    static void ApplyOption(); // applies the stored settings to the engine
    static int FrameRateFor(int level);
    struct Size {
        int width, height;
        bool operator==(const Size&) const = default;
    };
    static Size ResolutionFor(int level, Size native); // even numbers

    // ---- Called by buttons, toggles and sliders ----
    void OnSelectedTab(Toggle* toggle);
    void OnSelect(Toggle* toggle); // also known as OnSelectQuality, OnSkillDisplay and so on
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
    void OnUnRegister(); // only leads to the title, which can delete the account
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
    Task<> ToTitle(std::string yes, std::string no, bool forgetsWorld);

    std::string locale; // the language when the screen opened
    SoundChoice sound{}; // what Cancel restores
    OrderedMap<std::string, int> choices; // by group
    int shownQuality = 0; // when the screen opened
    bool bPushEnable = true, bChatToggleEnable = false;
    bool isOpen = false;
};

} // namespace game
