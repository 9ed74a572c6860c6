#include "client/battle_ui/DamageMetorSlotScript.h"

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Sprite.h"

namespace game {

REGISTER(DamageMetorSlotScript, Component) {
    FIELDS(Herotype, Slider, NameLabel, CountLabel, GraySprite, BlackSprite, LightSprite, RedSpirte, BlueSpirte,
           GreenSpirte);
}

} // namespace game
