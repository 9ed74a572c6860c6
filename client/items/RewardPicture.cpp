#include "client/items/RewardPicture.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/UtilRewards.h"
#include "client/items/RewardIcon.h"
#include "client/records/RewardInfo.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

// The sprite can only show pictures of an atlas. Icons are in no atlas, so a child with this name shows them.
static constexpr const char* iconName = "RewardIcon";

void showPicture(const Ref<Sprite>& sprite, const RewardInfo& reward, int size) {
    if (!sprite) return;
    const std::string atlas = sprite->atlas ? sprite->atlas->name() : "";
    sprite->name = UtilFunctions::GetRewardSpriteName(reward.reward, reward.value0, reward.value1, atlas).value_or("");
    const Vector2 natural = sprite->naturalSize();
    const bool isTall = natural.y > natural.x;
    sprite->width = isTall ? 0 : size; // 0: calculated from the other side
    sprite->height = isTall ? size : 0;

    Object* icon = sprite->object().findPath(iconName);
    if (icon) icon->show(sprite->name.empty());
    if (!sprite->name.empty()) return;
    if (!icon) {
        icon = &sprite->object().addChild(iconName);
        icon->add<TextureWidget>();
    }
    TextureWidget& picture = *icon->component<TextureWidget>();
    picture.texture = LoadFaceIcons().GetIcon(RewardIcon(reward.reward, reward.value0, reward.value1));
    picture.width = size;
}

} // namespace game
