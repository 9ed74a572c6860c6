/*
 * Plays the chosen sound on a click if the object has an enabled button or toggle.
 */
#include "client/ui/UIButtonClickSound.h"

#include "client/ui/UISoundManager.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Toggle.h"

namespace game {

void UIButtonClickSound::OnClick() {
    Button* button = object().component<Button>();
    Toggle* toggle = object().component<Toggle>();
    // One enabled component is enough; without either, the click stays silent.
    if ((button && button->isEnabled()) || (toggle && toggle->isEnabled())) UISoundManager::PlaySound(KEY, Volume);
}

REGISTER(UIButtonClickSound, Component) {
    FIELDS(KEY, Volume);
    OPERATIONS(OnClick);
}

} // namespace game
