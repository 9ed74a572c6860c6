#include "client/items/runes/HeroRuneBatchSellScript.h"

#include "client/data/UtilTexts.h"
#include "client/items/runes/HeroRuneScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/RuneInformation.h"
#include "client/ui/MessageBox.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void HeroRuneBatchSellScript::Initialize() {
    for (auto& toggle : Grades) with(toggle, [](Toggle& grade) { grade.setQuietly(false); });
    OnSelectedGradeChanged(nullptr);
}

std::vector<int64_t> HeroRuneBatchSellScript::Chosen() const {
    std::vector<int64_t> ids;
    for (size_t i = 0; i < Grades.size(); i++)
        if (Grades[i] && Grades[i]->isOn())
            for (auto& [id, rune] : *user().runeInfo)
                if (static_cast<size_t>(rune->grade) == i + 1 && rune->equip_char_id == 0 && !rune->is_lock)
                    ids.push_back(id);
    return ids;
}

void HeroRuneBatchSellScript::OnSelectedGradeChanged(Toggle*) {
    const auto ids = Chosen();
    int price = 0;
    for (int64_t id : ids) price += user().runeInfo->at(id)->SELL_PRICE();
    setText(SelectedCount, std::to_string(ids.size()));
    setText(TotalPrice, UtilFunctions::GetMoneyUnit(price));
}

void HeroRuneBatchSellScript::OnSell() {
    if (!isSelling && RuneScript) start(SellProcess());
}

Task<> HeroRuneBatchSellScript::SellProcess() {
    const During selling(isSelling);
    const auto ids = Chosen();
    if (ids.empty()) {
        co_await MessageBox::Tell("Text_Rune_NoRuneToSell");
        co_return;
    }
    if (!co_await RuneScript->Sell(ids, true)) co_return;
    RuneScript->RefreshInventory(false);
    Initialize();
}

void HeroRuneBatchSellScript::OnClose() { object().hide(); }

REGISTER(HeroRuneBatchSellScript, Component) {
    FIELDS(Grades, SelectedCount, TotalPrice, RuneScript);
    OPERATIONS(OnSelectedGradeChanged, OnSell, OnClose);
}

} // namespace game
