#include "client/events/QuestRewardPopupSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/items/RewardIcon.h"
#include "engine/widgets/Set.h"

namespace game {

void QuestRewardPopupSlot::Initialize(REWARD_TYPE type, const std::string& value0, const std::string& value1) {
    rewardType = type;
    iconPath = RewardIcon(type, value0, value1);
    TextureUpdate();
}

void QuestRewardPopupSlot::TextureUpdate() {
    const LoadFaceIcons icons;
    setTexture(rewardTex, rewardType == REWARD_TYPE::HERO ? icons.GetFace(iconPath) : icons.GetIcon(iconPath));
}

REGISTER(QuestRewardPopupSlot, Component) { FIELDS(rewardTex); }

} // namespace game
