/*
 * Plays the sound KEY on a click if this component and a button or toggle beside it are enabled.
 * Play skips that check.
 */
#include "client/ui/parts/UIButtonClickSound.h"

#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Toggle.h"

namespace game {

bool UIButtonClickSound::canPlay() const {
    const Button* button = object().component<Button>();
    const Toggle* toggle = object().component<Toggle>();
    // One enabled control is enough; with neither on the object, OnClick stays silent.
    return isEnabled() && ((button && button->isEnabled()) || (toggle && toggle->isEnabled()));
}

void UIButtonClickSound::Play() { UISoundManager::PlaySound(KEY, Volume); }

void UIButtonClickSound::OnClick() {
    if (canPlay()) Play();
}

REGISTER(UIButtonClickSound, Component) {
    FIELDS(KEY, Volume);
    OPERATIONS(Play, OnClick);
}

} // namespace game
