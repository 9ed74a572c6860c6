#include "client/shop/MileageScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Quests.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/UserInfo.h"
#include "client/shop/MileageRewardSlotScript.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static REWARD_GRADE reachedGrade() { return user().userinfo->MILEAGE_GRADE(); }

void MileageScript::Initialize() {
    if (!user().userinfo) return;
    GageCheck();
    const bool isReached = reachedGrade() != REWARD_GRADE::NONE;
    setShown(RewardBtn, isReached);
    setShown(RewardOffBtn, !isReached);
}

void MileageScript::GageCheck() {
    const int points = user().userinfo->MileagePoint;
    const auto maximum = static_cast<float>(Constants::USER_MILEAGEMAX);
    with(MileageGage, [&](ProgressBar& bar) { bar.set(std::clamp(static_cast<float>(points) / maximum, 0.0f, 1.0f)); });
    setText(PointProgress, format("{0:N0} / {1:N0}", points, Constants::USER_MILEAGEMAX));
}

// ---- Collecting ----

void MileageScript::OnReward() {
    if (!IsRewwardProcessing) start(ClaimProcess());
}

Task<> MileageScript::ClaimProcess() {
    const During receiving(IsRewwardProcessing);
    const REWARD_GRADE grade = reachedGrade();
    if (grade == REWARD_GRADE::NONE) {
        co_await MessageBox::Tell("Mileage Not Enough", "Text_OK");
        co_return;
    }
    const std::string name = memberText<"Text_Mileage_">(grade);
    const BoxText question{.text = localized("Text_Mileage_YesNo", name),
                           .confirm = "Text_OK",
                           .refuse = "Text_Close",
                           .bNoLocalization = true};
    if (!co_await MessageBox::Confirm(question)) co_return;
    bool isGiven = false;
    {
        BusySign busy;
        isGiven = co_await user().shop().MileageGoodGet();
    }
    co_await MessageBox::Tell(isGiven ? localized("Text_Mileage_RewardGood", name) : "MileageGood Getting Fail",
                              "Text_OK");
}

// ---- The list of possible gifts ----

void MileageScript::ListPanelOpen() {
    RewardListCost();
    setShown(ListPanel, true);
}
void MileageScript::ListPanelClose() { setShown(ListPanel, false); }

void MileageScript::RewardListCost() {
    if (RewardGradeCosts.size() != 3) return;
    for (size_t i = 0; auto grade : {REWARD_GRADE::RARE, REWARD_GRADE::HERO, REWARD_GRADE::LEGEND})
        setText(RewardGradeCosts[i++], format("({0:N0})", GameDataTable::Instance().GetMileageGradeCost(grade)));
}

void MileageScript::RewardListClick(Toggle* toggle) {
    const auto grade = tryEnum<REWARD_GRADE>(toggle->object().name());
    if (!toggle->isOn() || !grade) return;
    RewardListCost();
    GridInit(GameDataTable::Instance().GetMileageDataReward(*grade));
}

void MileageScript::GridInit(const Rows<MileageData>& gifts) {
    for (auto* listed : {&Rare_HeroVnum, &Hero_HeroVnum, &Legend_HeroVnum}) listed->clear();
    clearSlots(Rewardlist);
    if (!elementGrid) return;
    elementGrid->Initialize();
    Rows<MileageData> shown;
    for (auto& gift : gifts)
        if (gift->reward_0_type != REWARD_TYPE::HERO || HeroVnumFristCheck(gift->Grade, gift->reward_0_value_0))
            shown.push_back(gift);
    fillSlots(Rewardlist, ListBase, shown, [](MileageRewardSlotScript& row, auto& gift) { row.Initialize(gift); });
    elementGrid->Reposition();
    with(elementGrid->scrollView, [](ScrollView& view) { view.ResetPosition(); });
}

bool MileageScript::HeroVnumFristCheck(REWARD_GRADE grade, const std::string& vnum) {
    switch (grade) {
        case REWARD_GRADE::NONE: return false;
        case REWARD_GRADE::HERO: return Hero_HeroVnum.insert(vnum).second;
        case REWARD_GRADE::LEGEND: return Legend_HeroVnum.insert(vnum).second;
        case REWARD_GRADE::RARE: break;
    }
    // These are the same gift in five elements, so the list shows only the first of them.
    const bool isOneListed =
        std::ranges::any_of(std::initializer_list<const char*>{"080100", "080200", "080300", "080400", "080500"},
                            [&](const char* form) { return Rare_HeroVnum.contains(form); });
    return Rare_HeroVnum.insert(vnum).second && !isOneListed;
}

REGISTER(MileageScript, Component) {
    FIELDS(MileageGage, PointProgress, RewardBtn, RewardOffBtn, ListPanel, elementGrid, ListBase, RewardGradeCosts);
    OPERATIONS(Initialize, OnReward, ListPanelOpen, ListPanelClose, RewardListClick);
}

} // namespace game
