/*
 * Packs the arguments of every kind of box into a BoxText and passes it to Open, which builds the
 * box, fills in its texts and starts WaitForSelect. That task looks once per frame for an answer
 * from a BoxScript, a key or the timer, while clicks arrive through OnRetry and OnQuit. All of
 * them end in retryAction, which stores the answer in isOk and so ends the loop. Inside, true
 * means that the player refuses; Confirm reverses this for its callers. Open boxes share the list
 * `waiting`, whose last entry gets the keys.
 */
#include "client/ui/MessageBox.h"

#include <algorithm>
#include <optional>
#include <string_view>
#include <utility>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/data/KoreanConvertUtil.h"
#include "client/data/UtilTexts.h"
#include "client/platform/KakaoPlatform.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

int MessageBox::waitCount = 0;

// Points to the BoxScript constructed last, null if there is none. Open records the boxes in it,
// and WaitForSelect asks it for answers.
static BoxScript* script = nullptr;
BoxScript::BoxScript(std::function<bool(const BoxText&)> confirms) : confirms(std::move(confirms)) { script = this; }
BoxScript::~BoxScript() { script = nullptr; }

Running<bool> MessageBox::ShowOk(std::string localizeKey, Callback<bool> onSelected, std::string okText, int depth,
                                 bool bNoLocalization, std::string iconPath, std::string iconName, bool bHero) {
    // The values follow the order of the fields in BoxText: -1 is waitSeconds, so no timer runs,
    // and true is onlyOk. A new field in the middle of BoxText would shift them.
    return Show({std::move(localizeKey),
                 std::move(okText),
                 {},
                 depth,
                 bNoLocalization,
                 std::move(iconPath),
                 std::move(iconName),
                 bHero,
                 -1,
                 true},
                std::move(onSelected));
}

Running<bool> MessageBox::ShowYesNo(std::string localizeKey, Callback<bool> onSelected, std::string noText,
                                    std::string yesText, bool bNoLocalization, std::string iconPath,
                                    std::string iconName, bool bHero, int depth) {
    // noText goes to `confirm` and yesText to `refuse`, which matches the reversed result.
    return Show({std::move(localizeKey), std::move(noText), std::move(yesText), depth, bNoLocalization,
                 std::move(iconPath), std::move(iconName), bHero},
                std::move(onSelected));
}

Running<bool> MessageBox::ShowYesNoWithTimer(std::string localizeKey, Callback<bool> onSelected, float waitSeconds,
                                             std::string noText, std::string yesText, bool bNoLocalization,
                                             std::string iconPath, std::string iconName, bool bHero, int depth) {
    // Show lets the end of the time press quitButton, so the result is then false, as if the
    // player had confirmed. A negative waitSeconds switches the timer off.
    return Show({std::move(localizeKey), std::move(noText), std::move(yesText), depth, bNoLocalization,
                 std::move(iconPath), std::move(iconName), bHero, waitSeconds},
                std::move(onSelected));
}

// The boxes that wait for an answer, in the order in which they opened. Only the last one reacts to keys.
static std::vector<const MessageBox*> waiting;

bool MessageBox::IsAsking() { return std::ranges::any_of(waiting, &MessageBox::isQuestion); }

static bool hearsKey(const MessageBox& box, Key key) {
    // `waiting` must not be empty here. WaitForSelect guarantees this, since its own box stays in
    // the list while it asks for keys. The press is used up only if all conditions hold; otherwise
    // it remains for others.
    if (waiting.back() != &box || !ReadingTime::isOverFor(box.object()) || !Input::wentDown(key)) return false;
    Input::use(key);
    return true;
}

// Returns which button the back key presses: true for `refuse`, false for `confirm`. Empty: none, since no button says
// "Cancel" or "No".
static std::optional<bool> refusalOf(const BoxText& box) {
    // Compares the keys themselves, not the translated texts: a caption passed as plain text, such
    // as "No", does not count as a refusal.
    const auto refuses = [](std::string_view caption) {
        return caption == "Text_Cancel" || caption == "Text_No" || caption == "Text_Close" || caption == "Text_Ignore";
    };
    if (box.onlyOk) return false;
    if (box.refuse.empty() || refuses(box.refuse)) return true; // a button without a caption says "Cancel"
    // With "Text_Retry" as `refuse` and "Text_Close" as `confirm`, the back key presses the
    // confirming button. With "Text_Retry" and "Text_Yes" it does nothing.
    return refuses(box.confirm) ? std::optional(false) : std::nullopt;
}

Task<bool> MessageBox::WaitForSelect(BoxText box, Callback<bool> onSelected, bool whenTimeIsOver) {
    {
        waitCount++;
        waiting.push_back(this);
        // The guard also runs if the task is stopped because the box is destroyed. Otherwise a
        // dead box would stay last in `waiting` and keep the keys from the boxes below it.
        Guard answered([this] { // runs before onSelected, which may open the next box
            waitCount--;
            std::erase(waiting, this);
            hideCards(false);
        });
        isQuestion = !box.onlyOk;
        isOk = bSelected = false;
        // The loop below sees an answer only through bSelected, whether it comes from a click, a
        // key, the timer or a script.
        SetSelectAction([this](bool ok) {
            isOk = ok;
            bSelected = true;
        });
        const std::optional<bool> refusal = refusalOf(box);
        // The box closes by itself after waitSeconds of real time, which also pass while a battle is paused.
        double left = box.waitSeconds, last = realTime();
        // Without this wait, the key press that opened the box could also answer it in the same
        // frame.
        co_await nextFrame();
        while (true) {
            // A notice is confirmed whatever the script returns, but the script is still asked.
            // The checks from here on test bSelected again, so that the first answer of a frame
            // wins.
            if (script && !script->keepsOpen && !bSelected) script->confirms(box) || box.onlyOk ? OnQuit() : OnRetry();
            if (refusal && !bSelected && hearsKey(*this, Key::Back)) *refusal ? OnRetry() : OnQuit();
            if (box.onlyOk && !bSelected && hearsKey(*this, Key::Enter)) OnQuit();
            // For Show, whenTimeIsOver is false and the time confirms. Confirm passes the answer
            // that suits the captions.
            if (box.waitSeconds >= 0 && left <= clockRounding && !bSelected) whenTimeIsOver ? OnRetry() : OnQuit();
            // The time is taken off after the check, so a box closes on the frame after its time
            // has run out. With waitSeconds 1 and frames of 0.4 s, the checks see 1, 0.6, 0.2 and
            // -0.2, and the fourth one closes the box.
            left -= realTime() - std::exchange(last, realTime());
            if (bSelected) break;
            co_await nextFrame();
        }
    }
    using KEY = UISoundManager::UISOUNDKEY;
    // isOk is true for a refusal, hence the sound of the cancel button.
    UISoundManager::PlaySound(isOk ? KEY::UI_CancelBtTouch : KEY::UI_OkBtTouch);
    onSelected(isOk);
    object().destroy();
    co_return isOk;
}

void MessageBox::OnRetry() {
    // Later presses are ignored, so retryAction runs once per box. It sets bSelected at once, but
    // the box stays until WaitForSelect gets its next turn; until then the buttons are disabled.
    if (!bSelected) retryAction(true);
    SetAllButtonDisable();
}
void MessageBox::OnQuit() {
    if (!bSelected) retryAction(false);
    SetAllButtonDisable();
}
void MessageBox::SetAllButtonDisable() {
    for (auto& button : {retryButton, quitButton})
        if (button) engine::setEnabled(button->component<Button>(), false);
}

// ---- Showing ----

static MessageBox& makeBox(int depth) {
    Object* parent = UtilFunctions::GetModalParent();
    Object* prefab = parent ? loadTemplate("MessagePopup") : nullptr;
    // This box has no labels or buttons. SetMessage and SetAllButtonDisable therefore have to cope
    // with empty references.
    if (!prefab)
        return World::make("MessagePopup").add<MessageBox>(); // invisible: only a timer or a BoxScript answers it
    Object& object = clone(*prefab, *parent);
    object.setName(prefab->name());
    // Under the UI root the copy keeps the layers of its template; under another parent it has to
    // follow that parent's layer.
    if (parent != UtilFunctions::GetUIRoot()) object.setLayerBelow(parent->layer());
    MessageBox::hideCards(true);
    if (Panel* panel = object.component<Panel>()) panel->depth = depth;
    return object.need<MessageBox>();
}

Running<bool> MessageBox::Open(BoxText box, Callback<bool> onSelected, bool whenTimeIsOver) {
    // Counted as soon as the notice opens, not when it is answered, because FailureNotice compares
    // this number.
    if (box.onlyOk) noticeCount++;
    if (script) script->shown.push_back(box);
    log::info("[MessageBox] {0}", box.text);
    MessageBox& component = makeBox(box.depth);
    component.SetMessage(box.text, box.confirm, box.refuse, box.bNoLocalization, box.iconPath, box.iconName, box.bHero);
    if (box.onlyOk) component.SetQuitMode();
    if (auto* time = component.object().component<ReadingTime>(); time && box.onlyOk)
        time->reaction = 0; // a notice asks nothing, so even a very early tap closes it
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_PopUpOn);
    // `box` is moved only here, since all the steps above still read it.
    return component.start(component.WaitForSelect(std::move(box), std::move(onSelected), whenTimeIsOver));
}
Running<bool> MessageBox::Show(BoxText box, Callback<bool> onSelected) {
    return Open(std::move(box), std::move(onSelected), false);
}

static void caption(const Ref<Object>& button, const std::string& key) {
    // An empty key leaves the caption that the template already has. The search includes hidden
    // objects, as the button may not be visible yet.
    Localized* text = button && !key.empty() ? button->below<Localized>(Hidden::Include) : nullptr;
    if (!text) return;
    text->key = key;
    text->OnLocalize();
}

void MessageBox::SetMessage(const std::string& messageKey, const std::string& noText, const std::string& yesText,
                            bool bNoLocalization, const std::string& icon_path, const std::string& icon_name,
                            bool bHero) {
    const std::string key = bNoLocalization ? messageKey : UtilFunctions::RefusalKey(messageKey);
    const bool hasIcon = !icon_path.empty(), isKey = Localization::has(key);
    // Plain text goes straight into the label; a key with an entry goes through Localized, so that
    // it follows a change of language.
    const bool plain = bNoLocalization || !isKey;
    setShown(messageLabel, !hasIcon);
    setShown(iconModeObject, hasIcon);
    with(hasIcon ? iconModeMessage : messageLabel, [&](Object& object) {
        if (Localized* text = object.component<Localized>()) {
            // Localized is switched off for plain text, or it could later overwrite the label.
            text->setEnabled(!plain);
            text->key = plain ? "" : key;
            if (!plain) text->OnLocalize();
        }
        // Here isKey can only be true together with bNoLocalization: the caller then wants the key
        // itself, unchanged. Text without an entry first passes through ConvertPostposition.
        if (plain) setText(object.component<Label>(), isKey ? key : KoreanConvertUtil::ConvertPostposition(key));
    });
    caption(quitButton, noText);
    caption(retryButton, yesText);
    this->icon_path = icon_path;
    this->bHero = bHero;
    with(iconModeIconName, [&](Object& object) { setText(object.component<Label>(), icon_name); });
    ShowIcon();
}

void MessageBox::SetQuitMode() {
    setShown(retryButton, false);
    setShown(quitButton, true);
}

void MessageBox::ShowIcon() {
    // Runs every frame through onFrame, so it returns early for the boxes without a picture.
    if (icon_path.empty() || !icon) return;
    auto* pictures = UtilFunctions::GetTextureLoader();
    setTexture(icon->component<TextureWidget>(), bHero ? pictures->GetFace(icon_path) : pictures->GetIcon(icon_path));
}

void MessageBox::onFrame() { ShowIcon(); } // the icon may still be loading when the box opens

Task<bool> MessageBox::Confirm(BoxText box, Callback<bool> onAnswer) {
    // When the time is over, the box presses the button that the back key would press, or the
    // refusing one if the back key presses none. This must be worked out before `box` is moved.
    // For a notice it is false, so Confirm returns true.
    const bool unanswered = refusalOf(box).value_or(true);
    // Open returns true for a refusal, so the result is reversed here.
    const bool confirmed = !co_await Open(std::move(box), {}, unanswered);
    onAnswer(confirmed);
    co_return confirmed;
}
Task<bool> MessageBox::Confirm(std::string text, std::string confirm, std::string refuse) {
    return Confirm({.text = std::move(text), .confirm = std::move(confirm), .refuse = std::move(refuse)});
}
Running<> MessageBox::Tell(std::string text, std::string button, int depth) {
    return Show({.text = std::move(text), .confirm = std::move(button), .depth = depth, .onlyOk = true});
}

// A notice that opened since then makes the numbers differ, for example 5 instead of 4, and
// nothing is shown. The number is passed by value, so the task does not depend on the life of the
// FailureNotice.
static Task<> tellUnlessTold(int noticesBefore, std::string text, std::string button, int depth) {
    if (MessageBox::noticeCount == noticesBefore) co_await MessageBox::Tell(std::move(text), std::move(button), depth);
}
Task<> FailureNotice::Tell(std::string text, std::string button, int depth) const {
    return tellUnlessTold(noticesBefore, std::move(text), std::move(button), depth);
}

// AssetBundleManager and KakaoPlatform show boxes through these functions, because their folders must not include
// client/ui.
static Task<bool> askForBundles(std::string text, std::string confirm, std::string refuse) {
    // Without a caption for refusing, the question becomes a notice, whose answer is true.
    const bool onlyOk = refuse.empty();
    return MessageBox::Confirm(
        {.text = std::move(text), .confirm = std::move(confirm), .refuse = std::move(refuse), .onlyOk = onlyOk});
}
static Task<> tellForPlatform(std::string text, int depth) {
    co_await MessageBox::Tell(std::move(text), "Text_OK", depth);
}
// These constants exist for their initialisation, which connects the functions when the program
// starts.
static const bool answersBundles = AssetBundleManager::ask.always(askForBundles);
static const bool answersPlatform = KakaoPlatform::tell.always(tellForPlatform);
static const bool showsBusy = AssetBundleManager::showBusy.always([] { return UtilFunctions::GetLoadingProgress(); });

REGISTER(MessageBox, Component) {
    FIELDS(messageLabel, retryButton, quitButton, iconModeObject, iconModeMessage, iconModeIconName, icon);
    OPERATIONS(OnRetry, OnQuit);
}

} // namespace game
