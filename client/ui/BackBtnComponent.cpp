#include "client/ui/BackBtnComponent.h"

#include <algorithm>
#include <vector>

#include "client/model/Tutorial.h"
#include "client/ui/LoadingProgressScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Touches.h"

namespace game {

static std::vector<BackBtnComponent*> backBtns; // in the order in which they were enabled

// Whether a touch would reach the button. A window that covers the button, such as an opened letter or a question, also
// blocks the back key.
static bool isInReach(const BackBtnComponent& button) {
    const Area* area = button.object().component<Area>();
    const Object* touched = area ? Touches::at(Touches::screenRect(*area).centre()) : nullptr;
    return !touched || touched->isBelow(button.object());
}

static const BackBtnComponent* lastInReach() {
    const auto found =
        std::find_if(backBtns.rbegin(), backBtns.rend(), [](auto* button) { return isInReach(*button); });
    return found == backBtns.rend() ? nullptr : *found;
}

int BackBtnComponent::BackBtnsCount() { return static_cast<int>(backBtns.size()); }

void BackBtnComponent::onEnabled() {
    Again();
    std::erase(backBtns, this);
    backBtns.push_back(this);
}

void BackBtnComponent::onDisabled() {
    std::erase(backBtns, this);
    if (!backBtns.empty()) backBtns.back()->Again();
}

void BackBtnComponent::BtnSoundPlay() { UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BackBtTouch); }

bool BackBtnComponent::HearsBackKey() const {
    return Input::wentDown(Key::Back) && MessageBox::waitCount == 0 && !isCovered() && !Tutorial::IsPlayingTutorial();
}

void BackBtnComponent::onFrame() {
    if (realTime() < pausesUntil || !HearsBackKey() || LoadingProgressScript::LoadingCount > 0 || lastInReach() != this)
        return;
    Button* button = object().component<Button>();
    if (!button || !button->isEnabled()) return;
    Input::use(Key::Back); // otherwise the button of the panel below would react, too
    pausesUntil = realTime() + 1;
    object().send("OnClick");
    Touches::dropAll(); // a finger that is still down must not press what appears when the panel closes
}

REGISTER(BackBtnComponent, Component) { OPERATIONS(BtnSoundPlay); }

} // namespace game
