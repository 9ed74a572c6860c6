#include "client/items/crafting/EffectSoulStonesExtract.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/heroes/HeroSlot.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void EffectSoulStonesExtract::Initialize(const Shared<CharacterInformation>& hero) {
    if (heroSlot) heroSlot->Initialize(Shared<BaseInformation>(hero));
    const int element = std::max(0, static_cast<int>(hero->proto()->Prop) - 1);
    for (int i = 0; auto& effect : extractEffectsForProp) setShown(effect, i++ == element);
    restartTweens(object());
}

REGISTER(EffectSoulStonesExtract, Component) { FIELDS(heroSlot, extractEffectsForProp); }

} // namespace game
