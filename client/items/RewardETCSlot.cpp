/*
 * Fills a small reward slot from a type and two values, whose meaning depends on the type.
 * Initialize stores them, since the pop-up needs them later, and works out icon path and amount
 * text. The picture itself is fetched by UpdateTexture, at once and then in each frame until there
 * is one.
 */
#include "client/items/RewardETCSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/RewardKind.h"
#include "client/items/RewardIcon.h"
#include "client/records/RewardInfo.h"
#include "client/ui/InfoPopup.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void RewardETCSlot::Initialize(REWARD_TYPE rewardType, const std::string& firstValue, const std::string& secondValue) {
    type = rewardType;
    value0 = firstValue;
    value1 = secondValue;
    icon_path = RewardIcon(type, value0, value1);
    const std::string count = RewardKind::of(type).AmountText({type, value0, value1});
    setShown(amount, !count.empty());
    setText(amount, count);
    // UpdateTexture loads only into an empty icon, so a reused slot would otherwise keep its old
    // picture.
    setTexture(icon, nullptr);
    UpdateTexture();
    // Hides the mark again on reuse, so GetBonusByRune has to be called after Initialize.
    setShown(BonusByRune, false);
}

void RewardETCSlot::UpdateTexture() {
    if (icon && !icon->texture && !icon_path.empty()) icon->texture = LoadFaceIcons().GetIcon(icon_path);
}

void RewardETCSlot::onFrame() { UpdateTexture(); }
void RewardETCSlot::GetBonusByRune() { setShown(BonusByRune, true); }

void RewardETCSlot::OpenInfo() {
    if (Object* popup = InfoPopup::Open(etcPopupPrefab)) popup->send("Initialize", RewardInfo{type, value0, value1});
}

REGISTER(RewardETCSlot, Component) {
    FIELDS(icon, amount, BonusByRune, etcPopupPrefab);
    OPERATIONS(OpenInfo);
}

} // namespace game
