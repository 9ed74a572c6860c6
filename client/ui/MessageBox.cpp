#include "client/ui/MessageBox.h"

#include "client/assets/AssetBundleManager.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/model/KoreanConvertUtil.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

int MessageBox::waitCount = 0;

static BoxScript* script = nullptr;
BoxScript::BoxScript(std::function<bool(const BoxText&)> answer) : answer(std::move(answer)) { script = this; }
BoxScript::~BoxScript() { script = nullptr; }

Running<bool> MessageBox::ShowOk(std::string localizeKey, Callback<bool> onSelected, std::string okText, int depth,
                                 bool bNoLocalization, std::string iconPath, std::string iconName, bool bHero) {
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
    return Show({std::move(localizeKey), std::move(noText), std::move(yesText), depth, bNoLocalization,
                 std::move(iconPath), std::move(iconName), bHero},
                std::move(onSelected));
}

Running<bool> MessageBox::ShowYesNoWithTimer(std::string localizeKey, Callback<bool> onSelected, float waitSeconds,
                                             std::string noText, std::string yesText, bool bNoLocalization,
                                             std::string iconPath, std::string iconName, bool bHero, int depth) {
    return Show({std::move(localizeKey), std::move(noText), std::move(yesText), depth, bNoLocalization,
                 std::move(iconPath), std::move(iconName), bHero, waitSeconds},
                std::move(onSelected));
}

// The seconds run while a battle is paused too: a client that nobody watches has to go on by itself.
Task<bool> MessageBox::WaitForSelect(BoxText box, Callback<bool> onSelected) {
    {
        waitCount++;
        Guard answered([this] { // before the caller hears it: he may open the next box
            waitCount--;
            if (Object* parent = object().parent()) parent->sendUp("UnhideCards");
        });
        double end = realTimeExact() + box.waitSeconds;
        co_await nextFrame();
        while (!bSelected) {
            if (box.waitSeconds >= 0 && realTimeExact() >= end) OnQuit();
            else if (script && !script->keepsOpen) script->answer(box) ? OnRetry() : OnQuit();
            else co_await nextFrame();
        }
    }
    using KEY = UISoundManager::UISOUNDKEY;
    UISoundManager::PlaySound(isOk ? KEY::UI_CancelBtTouch : KEY::UI_OkBtTouch);
    onSelected(isOk);
    object().destroy();
    co_return isOk;
}

void MessageBox::OnRetry() { Answer(true); }
void MessageBox::OnQuit() { Answer(false); }

void MessageBox::Answer(bool ok) {
    if (std::exchange(bSelected, true)) return;
    isOk = ok;
    for (auto& button : {retryButton, quitButton})
        if (button) engine::setEnabled(button->component<Button>(), false);
}

// ---- Showing ----

static MessageBox& makeBox(int depth) {
    Object* parent = UtilFunctions::GetModalParent();
    Object* prefab = parent ? loadTemplate("MessagePopup") : nullptr;
    if (!prefab) return World::make("MessagePopup").add<MessageBox>(); // no screen: only tests and timers answer
    Object& object = clone(*prefab, *parent);
    object.setName(prefab->name());
    if (parent != UtilFunctions::GetUIRoot()) object.setLayerBelow(parent->layer());
    parent->sendUp("HideCards"); // those of a summon would stand in front
    if (Panel* panel = object.component<Panel>()) panel->depth = depth;
    return object.need<MessageBox>();
}

Running<bool> MessageBox::Show(BoxText box, Callback<bool> onSelected) {
    if (script) script->shown.push_back(box);
    log::info("[MessageBox] {0}", box.text);
    MessageBox& component = makeBox(box.depth);
    component.Fill(box);
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_PopUpOn);
    return component.start(component.WaitForSelect(std::move(box), std::move(onSelected)));
}

static void caption(const Ref<Object>& button, const std::string& key) {
    Localized* text = button && !key.empty() ? button->below<Localized>(Hidden::Include) : nullptr;
    if (!text) return;
    text->key = key;
    text->OnLocalize();
}

void MessageBox::Fill(const BoxText& box) {
    const bool hasIcon = !box.iconPath.empty();
    setShown(messageLabel, !hasIcon);
    setShown(iconModeObject, hasIcon);
    const Ref<Object>& place = hasIcon ? iconModeMessage : messageLabel;
    const bool plain = box.bNoLocalization || !Localization::has(box.text);
    with(place, [&](Object& object) {
        if (Localized* key = object.component<Localized>()) {
            key->setEnabled(!plain);
            key->key = plain ? "" : box.text;
            if (!plain) key->OnLocalize();
        }
        if (Label* label = object.component<Label>(); label && plain)
            label->text = box.bNoLocalization ? box.text : KoreanConvertUtil::ConvertPostposition(box.text);
    });
    caption(quitButton, box.noText);
    caption(retryButton, box.yesText);
    if (box.onlyOk) setShown(retryButton, false);
    if (!hasIcon) return;
    with(iconModeIconName, [&](Object& object) { setText(object.component<Label>(), box.iconName); });
    auto* pictures = UtilFunctions::GetTextureLoader();
    with(icon, [&](Object& object) {
        setTexture(object.component<TextureWidget>(),
                   box.bHero ? pictures->GetFace(box.iconPath) : pictures->GetIcon(box.iconPath));
    });
}

Task<bool> MessageBox::Confirm(BoxText box, Callback<bool> onAnswer) {
    const bool confirmed = !co_await Show(std::move(box));
    onAnswer(confirmed);
    co_return confirmed;
}
Task<bool> MessageBox::Confirm(std::string text, std::string confirm, std::string refuse) {
    return Confirm({.text = std::move(text), .noText = std::move(confirm), .yesText = std::move(refuse)});
}

// Bundles are loaded below this folder, but ask the player too.
static Task<bool> askForBundles(std::string text, std::string confirm, std::string refuse) {
    const bool onlyOk = refuse.empty();
    return MessageBox::Confirm(
        {.text = std::move(text), .noText = std::move(confirm), .yesText = std::move(refuse), .onlyOk = onlyOk});
}
static const bool answersBundles = AssetBundleManager::ask.always(askForBundles);
static const bool showsBusy = AssetBundleManager::showBusy.always([] { return UtilFunctions::GetLoadingProgress(); });

REGISTER(MessageBox, Component) {
    FIELDS(messageLabel, retryButton, quitButton, iconModeObject, iconModeMessage, iconModeIconName, icon);
    OPERATIONS(OnRetry, OnQuit);
}

} // namespace game
