#include "client/heroes/HeroCatalogueTitleSlot.h"

#include <string>

#include "engine/core/Object.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroCatalogueTitleSlot::Initialize(int star_rate) {
    int missing = 0;
    for (int i = 0; auto& star : stars) {
        const bool isShown = i++ < star_rate;
        setShown(star, isShown);
        if (star && !isShown) missing++;
    }
    if (!title) return;
    title->key = star_rate == 0 ? "Text_NamedHeroes" : "Text_Catalogue_Star_" + std::to_string(star_rate);
    title->OnLocalize();
    Transform& place = title->transform();
    place.setLocalPosition(place.localPosition() - Vector3{34.0f * static_cast<float>(missing), 0, 0});
}

void HeroCatalogueTitleSlot::SetBGHeight(int height) {
    if (bgWidget) bgWidget->height = height + height_padding;
}

REGISTER(HeroCatalogueTitleSlot, Component) { FIELDS(title, stars, bgWidget, height_padding); }

} // namespace game
