/*
 * Runs the option menu and applies the stored settings. Initialize copies the current settings
 * into members and sets the toggles and sliders to match. Resolution, frame rate, quality, push
 * and chat choices then stay in these members until Ok stores them and calls ApplyOption, which
 * reads them back from PlayerPrefsScript. Language and sound work differently: they change at
 * once, so Initialize remembers the old values in `locale` and `sound`, and Cancel restores them.
 * Toggles tell what they stand for by the parts of their object names, so renaming an object
 * changes its meaning.
 */
#include "client/ui/OptionScript.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/assets/AssetBundleManager.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/platform/OrvanePlatform.h"
#include "client/platform/PlatformScript.h"
#include "client/platform/PublicId.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/settings/GameVersion.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/SettingChoice.h"
#include "client/ui/AutoQuality.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/TooltipBox.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Widget.h"

namespace game {

// Initialize and Ok reach these two through SettingChoice::all(). `name` must match the second
// part of the toggle names, while `key` is the name in the store; for the frame rate the two
// differ.
static const SettingChoice resolutions({.name = "Resolution", .key = "Resolution", .standard = 2});
static const SettingChoice frameRates({.name = "FrameRate", .key = "Framerates", .standard = 2});

// ---- Applying ----

int OptionScript::FrameRateFor(int level) { return 60 / (3 - std::clamp(level, 0, 2)); }

// Rounds to the nearest whole number and then clears the lowest bit, so odd results go down by
// one: 607.5 becomes 608, but 1081 becomes 1080.
static int toEven(double number) { return static_cast<int>(std::lround(number)) & ~1; }

// Each level below the highest takes off a quarter: 1 for level 2, 0.75 for level 1 and 0.5625 for
// level 0. Levels outside this range count as the nearest one.
static double scaleFor(int level) { return std::pow(0.75, 2 - std::clamp(level, 0, 2)); }

OptionScript::Size OptionScript::ResolutionFor(int level, Size native) {
    // For 1920x1080 at level 0, the height is 607.5, rounded to 608. The width follows from this
    // rounded height, to keep the proportions: 1080.9 becomes 1081 and then 1080. native.height
    // must not be zero.
    const int height = toEven(scaleFor(level) * native.height);
    return {toEven(static_cast<double>(native.width) / native.height * height), height};
}

// Returns the size of the display, which is stored when it is first needed. All resolutions are fractions of this size.
static OptionScript::Size nativeSize() {
    // If either number is missing, both are stored again, so that they belong to the same display.
    if (!PlayerPrefsScript::HasKey("NativeWidth") || !PlayerPrefsScript::HasKey("NativeHeight")) {
        PlayerPrefsScript::SetInt("NativeWidth", std::max(PlatformScript::GetNativeWidth(), 1));
        PlayerPrefsScript::SetInt("NativeHeight", std::max(PlatformScript::GetNativeHeight(), 1));
    }
    // A stored zero also becomes 1, because ResolutionFor divides by the height.
    return {std::max(PlayerPrefsScript::GetInt("NativeWidth"), 1),
            std::max(PlayerPrefsScript::GetInt("NativeHeight"), 1)};
}

void OptionScript::ApplyOption() {
    // Without a stored choice, displays with 400 or more dots per inch start one level lower, at
    // three quarters of the size, as they have many pixels to fill.
    const int resolution = PlayerPrefsScript::GetInt("Resolution", Graphics::dotsPerInch() >= 400 ? 1 : 2);
    const int frameLevel = PlayerPrefsScript::GetInt("Framerates", 2);
    // Writes the defaults back, so that from the first call on they count as the stored choice.
    PlayerPrefsScript::SetInt("Resolution", resolution);
    PlayerPrefsScript::SetInt("Framerates", frameLevel);
    PlayerPrefsScript::SetInt("HPBarDisplay", PlayerPrefsScript::GetInt("HPBarDisplay", 0));

    // This size appears only in the log; the picture itself is scaled by setScale below.
    const Size size = ResolutionFor(resolution, nativeSize());
    // The levels 0, 1 and 2 give 20, 30 and 60 frames per second.
    const int frameRate = FrameRateFor(frameLevel);
    log::info("ApplyOption: {0}x{1} {2}Hz", size.width, size.height, frameRate);
    for (auto& known : Graphics::resolutions())
        log::info("[res] {0}x{1} {2}", known.width, known.height, known.refreshRate);
    // Uses the exact scale instead of the rounded `size`: at the highest level the scale must be 1, or the picture
    // would be blurred.
    Graphics::setScale(static_cast<float>(scaleFor(resolution)));
    AutoQuality::Begin();
    World::setTargetFrameRate(frameRate);
    Graphics::keepAwake(true);
    // The sounds of the interface have no setting of their own: they follow the volume and mute of
    // the sound effects.
    UISoundManager::SetUIVolume(SoundManager::SFXVolume());
    UISoundManager::SetUIVoluemMute(SoundManager::SFXMute());
}

// ---- Opening and closing ----

void OptionScript::OpenOptionMenu() {
    UILoadManager::Instance().Open(object(), true);
    UtilFunctions::PlayUITweens(object(), false, true);
    Initialize();
}

void OptionScript::Initialize() {
    isOpen = true;
    auto& player = UserDataManager::Instance;
    // The links need both the permission of the server and a platform that has pages. Before the
    // player's data exist, they stay hidden.
    const bool hasLinks = player && player->serverLockInfo->bURLLink && OrvanePlatform::HasPages();
    for (auto& link : AbleOnOffObjects) setShown(link, hasLinks);
    // The language to which Cancel returns and with which Ok compares.
    locale = Localization::language();
    choices.clear();
    for (const SettingChoice* choice : SettingChoice::all()) choices.set(choice->name, choice->value());
    // Kept apart from `choices`, so that Ok can tell a choice of the player from the level that
    // was merely shown.
    shownQuality = AutoQuality::Level();
    choices.set("Quality", shownQuality);
    for (Toggle* toggle : object().allBelow<Toggle>(Hidden::Include)) {
        // A name such as "1_FrameRate" stands for level 1 of the setting "FrameRate". Toggles for
        // languages have "Nation" as second part and the language as third. Names with fewer than
        // two parts are no choices and are skipped.
        auto name = split(toggle->object().name(), '_');
        if (name.size() < 2) continue;
        // A first part that is not a number becomes -1, so that it is not mistaken for level 0.
        if (auto* level = choices.find(name[1]); level && toIntOr(name[0], -1) == *level) toggle->set(true);
        if (name[1] == "Nation" && name.size() > 2 && name[2] == locale) toggle->set(true);
    }
    setShown(LogoutObject, false);
    setText(gameVersion, GameVersion::MakeString());
    if (player && player->userinfo) {
        const std::string number = std::to_string(player->userinfo->pzguid), account = publicId(*player->userinfo);
        setText(memberNumber, number);
        setText(accountNumber, account);
        setShown(accountNumber, account != number); // hidden if it would only repeat memberNumber
    }
    // Push messages count as switched on until the player has stored a choice.
    bPushEnable = PlayerPrefsScript::GetInt("PushEnable", 1) == 1;
    bChatToggleEnable = PlayerPrefsScript::GetInt("ChatToggleActive") == 1;
    with(PushToggle, [&](Toggle& toggle) { toggle.set(bPushEnable); });
    // Without a push service the toggle is hidden, but bPushEnable keeps its value and Ok still
    // passes it on.
    setShown(PushToggle, PlatformScript::pushService != nullptr);
    with(ChatToggle, [&](Toggle& toggle) { toggle.set(bChatToggleEnable); });
    // Must be read before the player touches the sliders, since they change the sound at once.
    sound = CurrentSound();
    ShowSound();
}

void OptionScript::CloseOptionMenu() { CloseScreen(object()); }

void OptionScript::onDisabled() {
    // Runs however the menu is closed. The exchange makes sure that the pause menu is closed once
    // per opening, and not at all if the object is disabled without having been initialised.
    if (std::exchange(isOpen, false)) closePauseMenu();
}

void OptionScript::Ok() {
    for (const SettingChoice* choice : SettingChoice::all()) {
        // A setting that is missing from `choices` goes back to its standard value.
        const int value = choices.valueOr(choice->name, choice->standard);
        PlayerPrefsScript::SetInt(choice->key, value);
        // The setting is stored first, so a follower that reads the store finds the new value.
        if (choice->follow) choice->follow(value);
    }
    // Stores the quality only if the player has changed it: otherwise AutoQuality goes on choosing it.
    const int quality = choices.valueOr("Quality", shownQuality);
    if (quality != shownQuality) PlayerPrefsScript::SetInt("QualityLevel", quality);
    PlatformScript::SetPushEnable(bPushEnable);
    PlayerPrefsScript::SetInt("ChatToggleActive", bChatToggleEnable ? 1 : 0);
    // The summary takes the place of the chat, hence the opposite value.
    showChatSummary(!bChatToggleEnable);
    // Has to come after the settings are stored, because ApplyOption takes them from the store and
    // not from `choices`.
    ApplyOption();
    sound = CurrentSound();
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_OkBtTouch);
    CloseOptionMenu();
    // The texts have changed already when the language was selected; this call handles what
    // remains, and only if the language differs from the one at opening.
    if (Localization::language() != locale) languageChanged();
}

// Changes the language at once. Localized texts follow by themselves. Components that compose texts, such as cards,
// compose them again when they get the message "OnLocalization".
static void selectLanguage(const std::string& language) {
    // Selecting the current language again must not send the message to the whole interface.
    if (language == Localization::language()) return;
    changeLanguage(language);
    if (Object* root = UtilFunctions::GetUIRoot()) root->broadcast("OnLocalization");
}

void OptionScript::Cancel() {
    // Must be found out before selectLanguage, after which both languages are equal.
    const bool wasTried = Localization::language() != locale;
    selectLanguage(locale);
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_CancelBtTouch);
    // Undoes what the sliders and mute toggles have changed directly. The other choices need no
    // such step, as they exist only in members that the next Initialize fills again.
    auto& sounds = SoundManager::Instance();
    sounds.SetBGMVolume(sound.bgm);
    sounds.SetSFXVolume(sound.sfx);
    sounds.SetBGMMute(sound.bgmMute);
    sounds.SetSFXMute(sound.sfxMute);
    CloseOptionMenu();
    if (wasTried) languageChanged(); // fills the open screens again in the old language
}

// ---- Choices ----

void OptionScript::OnSelectedTab(Toggle* toggle) {
    const std::string& name = toggle->object().name();
    const Ref<Object> pages[] = {InfoPanel, SoundPanel, GeneralPanel};
    // The last character of the name selects the page: 0 for InfoPanel, 1 for SoundPanel, 2 for
    // GeneralPanel. Other characters give a number out of range and are ignored. The tab that is
    // switched off hides its own page, so each call deals with a single one.
    const int page = name.empty() ? -1 : name.back() - '0';
    if (page >= 0 && page <= 2) setShown(pages[page], toggle->isOn());
}

void OptionScript::OnSelect(Toggle* toggle) {
    auto name = split(toggle->object().name(), '_');
    // A change of choice can also report the toggle that goes off; only the one that is on carries
    // the new value.
    if (!toggle->isOn() || name.size() < 2) return;
    // An unknown name is logged and still kept in `choices`, but Ok does not store it, since it
    // looks up only the known settings and "Quality".
    if (!choices.contains(name[1])) log::error("No setting belongs to the choice \"{0}\"", toggle->object().name());
    choices.set(name[1], toIntOr(name[0], 0));
}

void OptionScript::OnPushToggle(Toggle* toggle) { bPushEnable = toggle->isOn(); }
void OptionScript::OnChatToggle(Toggle* toggle) { bChatToggleEnable = toggle->isOn(); }

void OptionScript::OnSelectNation(Toggle* toggle) {
    auto name = split(toggle->object().name(), '_');
    auto& known = Localization::languages();
    // Works as a preview: the language changes before Ok. A name whose third part is not a known
    // language has no effect.
    if (toggle->isOn() && name.size() > 2 && std::count(known.begin(), known.end(), name[2])) selectLanguage(name[2]);
}

// ---- Sounds ----

OptionScript::SoundChoice OptionScript::CurrentSound() {
    return {SoundManager::BGMVolume(), SoundManager::SFXVolume(), SoundManager::BGMMute(), SoundManager::SFXMute()};
}

static void showMute(const Ref<Slider>& slider, bool muted) {
    // Muting leaves the slider where it is and only makes it half transparent.
    if (slider) engine::setAlpha(slider->object().component<Widget>(), muted ? 0.5f : 1.0f);
}

void OptionScript::ShowSound() {
    with(BgmVolumSlider, [&](Slider& slider) { slider.set(sound.bgm); });
    with(SFXVolumSlider, [&](Slider& slider) { slider.set(sound.sfx); });
    with(BGMmuteToggle, [&](Toggle& toggle) { toggle.set(sound.bgmMute); });
    with(SFXmuteToggle, [&](Toggle& toggle) { toggle.set(sound.sfxMute); });
    showMute(BgmVolumSlider, sound.bgmMute);
    showMute(SFXVolumSlider, sound.sfxMute);
}

// Allows for rounding, as a volume may come back from a slider slightly changed.
static bool same(float a, float b) { return std::abs(a - b) < 0.0001f; }

void OptionScript::OnBGMVolum(float volume) {
    // Moving the slider ends the mute. Without this check, a report of the unchanged volume, such
    // as one caused by ShowSound, would end it as well.
    if (same(volume, SoundManager::BGMVolume())) return;
    SoundManager::Instance().SetBGMVolume(volume);
    with(BGMmuteToggle, [](Toggle& toggle) { toggle.set(false); });
}
void OptionScript::OnSFXVolum(float volume) {
    if (same(volume, SoundManager::SFXVolume())) return;
    SoundManager::Instance().SetSFXVolume(volume);
    with(SFXmuteToggle, [](Toggle& toggle) { toggle.set(false); });
}
void OptionScript::OnBGMMute(Toggle* toggle) {
    SoundManager::Instance().SetBGMMute(toggle->isOn());
    showMute(BgmVolumSlider, toggle->isOn());
}
void OptionScript::OnSFXMute(Toggle* toggle) {
    SoundManager::Instance().SetSFXMute(toggle->isOn());
    showMute(SFXVolumSlider, toggle->isOn());
}

// ---- Account and links ----

Task<> OptionScript::ToTitle(std::string question, std::string yes, std::string no, bool forgetsWorld) {
    // The strings are taken by value because the task still needs them after the caller has
    // returned.
    if (!co_await MessageBox::Confirm(question, yes, no)) co_return;
    if (forgetsWorld) user().ClearWorldInfo_Logout();
    // A running battle is told to end before its scene is replaced. Outside a battle the object is
    // not found.
    if (Object* battle = findObject("battleObject")) battle->send("SetLevelEnded");
    loadScene(1);
}
void OptionScript::OnLogout() { start(ToTitle("Text_AskLogout", "Text_Yes", "Text_No", true)); }
// Deletes nothing: it leads to the title screen, where the player can delete his account.
void OptionScript::OnUnRegister() {
    // Passes false for forgetsWorld, so unlike after OnLogout, the world information is kept.
    start(ToTitle("Text_AskLogout_UnRegist", "Text_Option_UnRegist", "Text_Cancel", false));
}

void OptionScript::OnCoupon() {
    // Tutorials must not be interrupted, so only a notice appears. Otherwise the page opens inside
    // the game, or through the device if OpenWebView returns false.
    if (Tutorial::IsInTutorials()) MessageBox::Tell("Text_CheckTutorial_NotPlay");
    else if (!UtilFunctions::OpenWebView(AssetBundleManager::couponUrl(), localized("Text_WebView_Coupon")))
        Platform::openAddress(AssetBundleManager::couponUrl());
}
void OptionScript::OnTerms() { OrvanePlatform::GoFunPage(); }
void OptionScript::OnNoticeUrl() { OrvanePlatform::GoBahamutPage(); }
void OptionScript::OnCSUrl() { OrvanePlatform::GoOfficialPage(); }
void OptionScript::OnCafe() { OrvanePlatform::GoServicePage(); }
void OptionScript::OnNotYet() { MessageBox::Tell("Text_NotYet"); }

void OptionScript::OnMemberNumberCopy(Button* button) {
    if (!memberNumber) return;
    Platform::setClipboard(memberNumber->text);
    // The hint appears at the button that was pressed, or at this object if no button is passed.
    UtilFunctions::CreateTooltipBox((button ? button->transform() : transform()).position(),
                                    localized("Text_Copy_Sucess"), false, false,
                                    static_cast<int>(TooltipBox::Side::Top));
    log::info("[OnMemberNumberCopy] Copyed - {0}", memberNumber->text);
}

REGISTER(OptionScript, Component) {
    // These names connect the members with the template, so renaming a member here also requires a
    // change there.
    FIELDS(GeneralPanel, SoundPanel, InfoPanel, AbleOnOffObjects, LogoutObject, gameVersion, memberNumber,
           accountNumber, BgmVolumSlider, SFXVolumSlider, BGMmuteToggle, SFXmuteToggle, PushToggle, ChatToggle);
    OPERATIONS(Initialize, OpenOptionMenu, CloseOptionMenu, OnSelectedTab, OnSelect, OnSelectNation, OnPushToggle,
               OnChatToggle, OnBGMVolum, OnSFXVolum, OnBGMMute, OnSFXMute, Ok, Cancel, OnLogout, OnUnRegister, OnCoupon,
               OnTerms, OnNoticeUrl, OnCSUrl, OnCafe, OnMemberNumberCopy, OnNotYet);
    // Five further names lead to OnSelect. They need no functions of their own, because the name
    // of the toggle already says which setting is meant.
    for (const char* name :
         {"OnSelectQuality", "OnSelectResolution", "OnSelectFramerate", "OnHPBarDisplay", "OnSkillDisplay"})
        to.operation(name, &OptionScript::OnSelect);
}

} // namespace game
