#include "client/items/CommonEtcPopup.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/RewardKind.h"
#include "client/items/RewardIcon.h"
#include "engine/widgets/Set.h"

namespace game {

void CommonEtcPopup::Initialize(const RewardInfo& reward) {
    const RewardKind& kind = RewardKind::of(reward.reward);
    setText(title, kind.Name(reward));
    setText(content, kind.Content(reward));
    setText(amount, kind.AmountText(reward));
    setTexture(iconTexture, LoadFaceIcons().GetIcon(RewardIcon(reward.reward, reward.value0, reward.value1)));
    PlayTweens();
}

REGISTER(CommonEtcPopup, InfoPopup) {
    FIELDS(iconTexture, title, content, amount);
    OPERATIONS(Initialize);
}

} // namespace game
