#include "client/items/RewardETCSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/items/RewardIcon.h"
#include "client/records/RewardInfo.h"
#include "client/ui/InfoPopup.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void RewardETCSlot::Initialize(REWARD_TYPE rewardType, const std::string& value0, const std::string& value1) {
    type = rewardType;
    value = value0;
    icon_path = RewardIcon(type, value0, value1);
    const bool isGem = enumText(type).starts_with("GEM_"); // the first value of a gem is its grade
    setShown(amount, !value0.empty() && type != REWARD_TYPE::GRINDER);
    setText(amount, isGem ? value1 : value0);
    setTexture(icon, nullptr);
    UpdateTexture();
    setShown(BonusByRune, false);
}

void RewardETCSlot::UpdateTexture() {
    if (icon && !icon->texture && !icon_path.empty()) icon->texture = LoadFaceIcons().GetIcon(icon_path);
}

void RewardETCSlot::onFrame() { UpdateTexture(); }
void RewardETCSlot::GetBonusByRune() { setShown(BonusByRune, true); }

void RewardETCSlot::OpenInfo() {
    if (Object* popup = InfoPopup::Open(etcPopupPrefab)) popup->send("Initialize", RewardInfo{type, value, ""});
}

REGISTER(RewardETCSlot, Component) {
    FIELDS(icon, amount, BonusByRune, etcPopupPrefab);
    OPERATIONS(OpenInfo);
}

} // namespace game
