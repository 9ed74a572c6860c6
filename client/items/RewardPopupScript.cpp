/*
 * Fills and shows a pop-up of rewards. The template's own entry serves the first reward and is the
 * pattern for the others, whose copies are kept in a list so that the next filling can remove
 * them. The short Initialize changes two texts only and relies on an earlier filling for the rest.
 */
#include "client/items/RewardPopupScript.h"

#include "client/items/RewardSlot.h"
#include "client/ui/Screens.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

void RewardPopupScript::Initialize(const std::string& BottomMsg, const std::string& rewardCount) {
    setText(BottomText, BottomMsg);
    setText(RewardCount, rewardCount);
    object().show();
}

void RewardPopupScript::Initialize(const std::string& titleText, const std::string& topMsg,
                                   const std::string& bottomMsg, const std::vector<RewardData>& RewardArr) {
    // Removes the copies of the previous filling first; otherwise old rewards would stay beside
    // the new ones.
    clearSlots(RewardList);
    setText(title, titleText);
    setText(TopText, topMsg);
    setText(BottomText, bottomMsg);
    setShown(RewardBase, !RewardArr.empty());
    for (size_t i = 0; i < RewardArr.size(); i++) {
        Object& entry = i == 0 ? *RewardBase : RewardGrid->addChild(*RewardBase);
        // Only copies are listed, so clearing never touches RewardBase. Three rewards give one
        // base and two copies.
        if (i > 0) RewardList.emplace_back(entry);
        entry.setName(format("Reward : {0}", i));
        // The count travels as the first value, for example "300", and the slot reads its amount
        // back from there.
        entry.below<RewardSlot>(Hidden::Include)->Initialize(RewardArr[i].type, std::to_string(RewardArr[i].count), "");
    }
    // Has to follow the loop, so that the new copies are arranged too.
    with(RewardGrid, [](Grid& grid) { grid.Reposition(); });
    object().show();
}

void RewardPopupScript::OnConfirm() { CloseScreen(object()); }

REGISTER(RewardPopupScript, Component) {
    FIELDS(title, TopText, BottomText, RewardCount, RewardGrid, RewardBase);
    OPERATIONS(OnConfirm);
}

} // namespace game
