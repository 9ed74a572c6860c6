#include "client/items/CommonEtcPopup.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/items/RewardIcon.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void CommonEtcPopup::Initialize(const RewardInfo& reward) {
    std::string key = "TextCommonEtc_" + enumText(reward.reward);
    if (enumText(reward.reward).starts_with("GEM_")) key += "_" + reward.value0; // the grade
    if (reward.reward == REWARD_TYPE::RUNE) key = "Text_Rune_" + reward.value0;
    if (reward.reward == REWARD_TYPE::GRINDER) {
        setText(title, GameDataTable::Instance().GrinderName_Id(toIntOr(reward.value0, 0)).value_or(""));
        setText(content, localized("Text_Grinder_PopupMain"));
    } else {
        setText(title, localized(key));
        setText(content, localized(key + "_Content"));
    }
    setTexture(iconTexture, LoadFaceIcons().GetIcon(RewardIcon(reward.reward, reward.value0, reward.value1)));
    PlayTweens();
}

REGISTER(CommonEtcPopup, InfoPopup) {
    FIELDS(iconTexture, title, content);
    OPERATIONS(Initialize);
}

} // namespace game
