#include "client/items/RewardPicture.h"

#include <algorithm>

#include "client/assets/LoadFaceIcons.h"
#include "client/data/UtilRewards.h"
#include "client/items/RewardIcon.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr const char* iconName = "RewardIcon"; // an object below the sprite: icons are in no atlas

void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward, Vector2 size) {
    if (!sprite) return;
    const std::string atlas = sprite->atlas ? sprite->atlas->name() : "";
    sprite->name = UtilFunctions::GetRewardSpriteName(reward.reward, reward.value0, reward.value1, atlas).value_or("");
    sprite->width = roundToInt(size.x);
    sprite->height = roundToInt(size.y);

    Object* icon = sprite->object().findPath(iconName);
    if (icon) icon->show(sprite->name.empty());
    if (!sprite->name.empty()) return;
    if (!icon) {
        icon = &sprite->object().addChild(iconName);
        icon->add<TextureWidget>();
    }
    TextureWidget& picture = *icon->component<TextureWidget>();
    picture.texture = LoadFaceIcons().GetIcon(RewardIcon(reward.reward, reward.value0, reward.value1));
    picture.width = picture.height = roundToInt(size.y > 0 ? std::min(size.x, size.y) : size.x);
}

// Pictures whose shape needs a size of its own. The others are 54 wide.
static Vector2 sizeInRow(const std::string& picture, const Sprite& sprite) {
    static constexpr struct {
        std::string_view begin;
        Vector2 size;
    } sizes[] = {{"SKILLCHIC", {44, 60}},   {"MAXCHIC", {44, 60}},   {"NARSEER", {54, 54}},
                 {"GRINDER", {62, 62}},     {"GOLD0", {56, 50}},     {"CRYSTAL", {72, 50}},
                 {"SOULCOIN", {54, 54}},    {"KEY0", {62, 67}},      {"RARESCROLL", {36, 54}},
                 {"EVENTSCROLL", {36, 54}}, {"JOBSCROLL", {36, 54}}, {"SELECTSCROLL", {36, 54}}};
    for (auto& row : sizes)
        if (picture.starts_with(row.begin)) return row.size;
    const Vector2 natural = sprite.naturalSize();
    return natural.x > 0 ? UtilFunctions::GetSpriteResize(natural, 54) : Vector2{54, 54};
}

void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward) {
    showPicture(sprite, reward, {54, 54});
    if (!sprite || sprite->name.empty()) return;
    const Vector2 size = sizeInRow(sprite->name, *sprite);
    sprite->width = roundToInt(size.x);
    sprite->height = roundToInt(size.y);
}

} // namespace game
