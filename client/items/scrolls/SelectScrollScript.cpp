/*
 * Runs the use of a mailed scroll and leaves to the subclasses what differs between scrolls. A
 * subclass must call Open first, because UseScroll reads the stored mail without a check.
 * OnConfirm then starts UseScroll, which asks for a missing choice or goes on to the question, the
 * request and the check of the reward.
 */
#include "client/items/scrolls/SelectScrollScript.h"

#include "client/items/ItemSetInfoSlot.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

std::string chosenName(const Ref<Object>& list) {
    if (list)
        for (Toggle* toggle : list->allBelow<Toggle>())
            if (toggle->isOn()) return std::string(toggle->object().name());
    return {};
}

void SelectScrollScript::Open(const Shared<MailInformation>& mail, const std::string& title) {
    mailInfo = mail;
    setText(ScrollTitle, title);
    if (!SetSelection) return;
    for (Toggle* toggle : SetSelection->allBelow<Toggle>()) {
        toggle->setQuietly(false);
        // The toggle's name says which set it stands for. Toggles with other names are switched
        // off too, but get no set information.
        const auto set = tryEnum<ITEM_SET>(toggle->object().name());
        if (auto* info = toggle->object().component<ItemSetInfoSlot>(); info && set) info->Initialize(*set);
    }
}

std::optional<ITEM_SET> SelectScrollScript::SelectedSet() const { return tryEnum<ITEM_SET>(chosenName(SetSelection)); }

void SelectScrollScript::OnConfirm() {
    if (!useSelectScrollProcessing) start(UseScroll());
}

Task<> SelectScrollScript::UseScroll() {
    // Holds the flag that OnConfirm tests until the task ends, on every way out, so a second tap
    // cannot start another request.
    const During claiming(useSelectScrollProcessing);
    if (const std::string why = WhatIsMissing(); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    // Question returns finished text, while WhatIsMissing returns a key.
    if (!co_await MessageBox::Confirm(BoxText{.text = Question(), .bNoLocalization = true})) co_return;
    std::vector<std::string> values;
    for (auto& line : *mailInfo->rewards) {
        auto choice = ValuesFor(*line);
        // A reward without a choice still takes one empty value, which keeps the values in the
        // order of the rewards. A plain reward followed by an equipment scroll gives three values:
        // empty, set, stat.
        if (choice.empty()) choice.emplace_back();
        values.insert(values.end(), choice.begin(), choice.end());
    }
    const FailureNotice failure;
    Shared<RewardInformation> reward;
    {
        BusySign busy;
        co_await user().social().GetMailReward(mailInfo->id, tiedToTask([&](auto got) { reward = got; }), values);
    }
    if (!reward || !HasArrived(*reward)) co_await failure.Tell("Text_Error_Select_Scroll");
    OnClose();
}

void SelectScrollScript::OnClose() { CloseScreen(object()); }

REGISTER(SelectScrollScript, Component) {
    FIELDS(ScrollTitle, SetSelection);
    OPERATIONS(OnConfirm, OnClose);
}

} // namespace game
