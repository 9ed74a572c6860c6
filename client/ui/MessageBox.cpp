#include "client/ui/MessageBox.h"

#include "engine/base/Log.h"
#include "engine/core/World.h"

namespace game {

int MessageBox::waitCount = 0;

static BoxScript* script = nullptr;
BoxScript::BoxScript(std::function<bool(const BoxText&)> answer) : answer(std::move(answer)) {
    script = this;
}
BoxScript::~BoxScript() {
    script = nullptr;
}

Running<bool> MessageBox::ShowOk(std::string localizeKey, Callback<bool> onSelected, std::string okText,
                                 int depth, bool bNoLocalization, std::string iconPath, std::string iconName,
                                 bool bHero) {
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

Running<bool> MessageBox::ShowYesNoWithTimer(std::string localizeKey, Callback<bool> onSelected,
                                             float waitSeconds, std::string noText, std::string yesText,
                                             bool bNoLocalization, std::string iconPath, std::string iconName,
                                             bool bHero, int depth) {
    return Show({std::move(localizeKey), std::move(noText), std::move(yesText), depth, bNoLocalization,
                 std::move(iconPath), std::move(iconName), bHero, waitSeconds},
                std::move(onSelected));
}

// The seconds run while a battle is paused too: a client that nobody watches has to go on by itself.
Task<bool> MessageBox::WaitForSelect(BoxText box, Callback<bool> onSelected) {
    waitCount++;
    Guard answered([] { waitCount--; });
    double end = realTimeExact() + box.waitSeconds;
    co_await nextFrame();
    while (!bSelected) {
        if (box.waitSeconds >= 0 && realTimeExact() >= end)
            OnQuit();
        else if (script && !script->keepsOpen)
            script->answer(box) ? OnRetry() : OnQuit();
        else
            co_await nextFrame();
    }
    onSelected(isOk);
    object().destroy();
    co_return isOk;
}

void MessageBox::OnRetry() {
    if (bSelected) return;
    isOk = bSelected = true;
}

void MessageBox::OnQuit() {
    bSelected = true;
}

Running<bool> MessageBox::Show(BoxText box, Callback<bool> onSelected) {
    if (script) script->shown.push_back(box);
    MessageBox& component = World::make("MessagePopup").add<MessageBox>();
    component.Fill(box);
    return component.start(component.WaitForSelect(std::move(box), std::move(onSelected)));
}

void MessageBox::Fill(const BoxText& box) {
    log::info("[MessageBox] {0}", box.text);
}

REGISTER(MessageBox, Component) {
    FIELDS(messageLabel, retryButton, quitButton, iconModeObject, iconModeMessage, iconModeIconName, icon);
    OPERATIONS(OnRetry, OnQuit);
}

} // namespace game
