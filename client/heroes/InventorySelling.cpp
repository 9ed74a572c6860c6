// Selling the chosen hero, or several that the player picks from the list.
#include <algorithm>

#include "client/heroes/AskBeforeUse.h"
#include "client/heroes/HeroCostumeScript.h"
#include "client/heroes/HeroInformationScript.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSelectSellScript.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/model/HeroGrowth.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/party/HeroPartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr size_t fewHeroes = 4; // the player is warned before a sale if he has no more heroes than this

void WorldInventoryScript::OnSell() {
    if (isSelling || LobbyMenu::bVisitOtherUserMode) return;
    if (SelectSellMode) start(SelectedSellProcess());
    else start(SellProcess());
}

// ---- The chosen hero ----

Task<> WorldInventoryScript::SellProcess() {
    const During selling(isSelling);
    auto& player = user();
    const auto hero = SELECTED_CHARINFO();
    if (!hero) co_return;
    if (player.charInfo->size() <= fewHeroes &&
        !co_await MessageBox::Confirm("Text_Inventory_HeroSell_Warning", "Text_OK", "Text_Cancel"))
        co_return;
    if (const std::string why = HeroUse::Sale.WhyNot(hero->id); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    if (const std::string why = whyNotCarry(player, REWARD_TYPE::GOLD, sellPrice(*hero)); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    const int64_t id = hero->id;
    const std::string note = IsHeroWarn(id) ? localized("Text_HeroIsPrecious") + "\n" : "";
    const std::string question =
        questionBeforeFarewell({&id, 1}, note + localized("Text_AskSellHero", sellPrice(*hero)));
    if (!co_await askAbout(*hero, question)) co_return;

    {
        BusySign busy;
        co_await player.parties().GetPartyInfo(); // the defending parties may have changed on another device
    }
    if (const std::string why = HeroUse::Sale.WhyNot(hero->id); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    const FailureNotice failure;
    {
        BusySign busy;
        co_await player.heroes().SellHero({hero->id});
    }
    const bool isRefused = player.charInfo->contains(hero->id);
    HeroChanged(isRefused ? hero->id : 0, hero->id);
    if (isRefused) co_await failure.Tell("Error_Refused");
}

// ---- Several heroes ----

void WorldInventoryScript::OnSelectSell() {
    if (SelectSellMode || LobbyMenu::bVisitOtherUserMode) return;
    if (bHeroPartyMode) ToHeroInformation(); // leaves the party menu, which saves the edited parties
    setShown(heroSelectSellScript, true);
    with(heroSelectSellScript, [](HeroSelectSellScript& panel) { panel.Initialize(); });
    for (auto& part : {heroStatInfo, heroInfoButtons}) setShown(part, false); // otherwise visible behind the panel
    with(heroInformationScript, [](HeroInformationScript& panel) { panel.OnCloseDetailStatInfo(); });
    setShown(heroCostumeScript, false);
    SelectSellMode = true;
    ShowStage();
    SelectSellHeroUIDs.clear();
    SelectedSellHeorPrice = 0;
    heroInventory->ClearSelectedInfo();
}

void WorldInventoryScript::OffSelectSell(bool bIsExitInv) {
    if (!SelectSellMode) return;
    SelectSellMode = false;
    ShowStage();
    setShown(heroSelectSellScript, false);
    for (auto& part : {heroStatInfo, heroInfoButtons}) setShown(part, true);
    SelectSellHeroUIDs.clear();
    SelectedSellHeorPrice = 0;
    if (!SELECTED_CHARINFO()) SelectedCharacterID = 0;
    heroInventory->ClearSelectedInfo();
    if (!bIsExitInv) RefreshAllHeroes(true, false, true);
}

Task<> WorldInventoryScript::ChooseForSale(Shared<CharacterInformation> hero) {
    const int64_t id = hero->id;
    const bool isAdded = std::ranges::count(SelectSellHeroUIDs, id) == 0;
    if (isAdded && (!co_await MayBeUsed(id, HeroUse::SelectSale, SelectSellHeroUIDs) || !SelectSellMode)) co_return;
    const int price = sellPrice(*hero);
    if (isAdded) SelectSellHeroUIDs.push_back(id);
    else std::erase(SelectSellHeroUIDs, id);
    SelectedSellHeorPrice += isAdded ? price : -price;
    heroInventory->SetSelectHeroStatus(id, isAdded, true);
    with(heroSelectSellScript, [&](HeroSelectSellScript& panel) {
        panel.DataInput(hero, SelectedSellHeorPrice, static_cast<int>(SelectSellHeroUIDs.size()));
    });
}

Task<> WorldInventoryScript::SelectedSellProcess() {
    if (SelectSellHeroUIDs.empty()) co_return log::warning("[SelectedSellProcess]SelectSellHeroUIDs Count 0 !!");
    const During selling(isSelling);
    auto& player = user();
    if (const std::string names = preciousAmong(SelectSellHeroUIDs);
        !names.empty() && !co_await MessageBox::Confirm(localized("Text_SelectSell_Hero_SpecialCheck", names)))
        co_return;
    if (player.charInfo->size() <= fewHeroes &&
        !co_await MessageBox::Confirm("Text_Inventory_HeroSell_Warning", "Text_OK", "Text_Cancel"))
        co_return;
    const std::string question =
        questionBeforeFarewell(SelectSellHeroUIDs, localized("Text_SelectSell_Hero_Confirm", SelectedSellHeorPrice,
                                                             SelectSellHeroUIDs.size()));
    if (!co_await askAbout(SelectSellHeroUIDs, question)) co_return;

    const FailureNotice failure;
    {
        BusySign busy;
        co_await player.heroes().SellHero(SelectSellHeroUIDs);
    }
    if (std::ranges::any_of(SelectSellHeroUIDs, [&](int64_t id) { return player.charInfo->contains(id); }))
        co_return co_await failure.Tell("Error_Refused"); // the selection stays
    SelectSellHeroUIDs.clear();
    SelectedSellHeorPrice = 0;
    with(heroSelectSellScript, [](HeroSelectSellScript& panel) { panel.Initialize(); });
    RefreshAllHeroes(true, false, true); // the list keeps its scroll position
}

} // namespace game
