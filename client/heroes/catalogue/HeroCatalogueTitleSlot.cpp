/*
 * Sets up the heading of one group in the hero catalogue: stars, text and the ground, whose height
 * follows once the group's rows are placed.
 */
#include "client/heroes/catalogue/HeroCatalogueTitleSlot.h"

#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr float starWidth = 34;

void HeroCatalogueTitleSlot::Initialize(int star_rate) {
    int hidden = 0;
    for (size_t i = 0; i < stars.size(); i++) {
        if (!stars[i]) continue;
        const bool isShown = static_cast<int>(i) < star_rate;
        stars[i]->show(isShown);
        hidden += !isShown;
    }
    if (!title) return;
    title->key = star_rate > 0 ? "Text_Catalogue_Star_" + std::to_string(star_rate) : "Text_NamedHeroes";
    title->object().send("OnLocalize", Receiver::Optional);
    Transform& place = title->transform();
    // Closes the gap of the hidden stars: three of five shown means a shift of 68 to the left. The
    // shift starts from the current position, so a second call would move the title further.
    place.setLocalPosition(place.localPosition() - Vector3(starWidth * static_cast<float>(hidden), 0, 0));
}

void HeroCatalogueTitleSlot::SetBGHeight(int height) {
    if (bgWidget) bgWidget->height = height + height_padding;
}

REGISTER(HeroCatalogueTitleSlot, Component) { FIELDS(title, stars, bgWidget, height_padding); }

} // namespace game
