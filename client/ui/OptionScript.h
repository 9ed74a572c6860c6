#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Slider;
class Toggle;
} // namespace engine

namespace game {

// The settings: display, sounds, information. Sounds change at once and come back on cancel; the rest holds from OK on.
//
// Toggles tell by their names what they stand for: "2_FrameRate_60", "0_Nation_Korean".
class OptionScript : public Component {
public:
    // Filled by the template "OptionPanel".
    Ref<Object> GeneralPanel, SoundPanel, InfoPanel;
    std::vector<Ref<Object>> AbleOnOffObjects; // links, where the server allows them
    Ref<Label> gameVersion, memberNumber, accountNumber;
    Ref<Slider> BgmVolumSlider, SFXVolumSlider;
    Ref<Toggle> BGMmuteToggle, SFXmuteToggle, PushToggle, ChatToggle;

    void OpenOptionMenu();
    void Initialize(); // shows the stored choices
    void CloseOptionMenu();

    // Brings the stored choices into force.
    static void ApplyOption();
    static int FrameRateFor(int level);

    // ---- Buttons, toggles and sliders ----
    void OnSelectedTab(Toggle* toggle);
    void OnSelect(Toggle* toggle); // a choice of the first page
    void OnSelectNation(Toggle* toggle);
    void OnBGMVolum(float volume);
    void OnSFXVolum(float volume);
    void OnBGMMute(Toggle* toggle);
    void OnSFXMute(Toggle* toggle);
    void Ok();
    void Cancel();
    void OnLogout();
    void OnUnRegister(); // the title has the question itself
    void OnCoupon();
    void OnTerms();
    void OnNoticeUrl();
    void OnCSUrl();
    void OnCafe();
    void OnMemberNumberCopy();
    void OnNotYet();

private:
    struct SoundChoice {
        float bgm, sfx;
        bool bgmMute, sfxMute;
    };
    static SoundChoice CurrentSound();
    void ShowSound();
    Task<> ToTitle(std::string yes, std::string no, bool forgetsWorld);

    std::string locale; // at the opening
    SoundChoice sound{};
    OrderedMap<std::string, int> choices; // pending ones, by the tag in the names of their toggles
};

} // namespace game
