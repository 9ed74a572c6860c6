#include "client/shop/summon/SummonCard_ContinueDrawing.h"

#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/data/UtilTexts.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"
#include "client/shop/ProductRules.h"
#include "client/shop/summon/CriticalSummonScript.h"
#include "client/shop/summon/SummonCardScript.h"
#include "client/shop/summon/Summoning.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/Set.h"

namespace game {

// Returns the price of the next summon. Summons with soul stones are products, whose price can grow with each purchase.
static Price priceOfNext(SUMMON_TYPE type) {
    if (const SummonWay* way = summonWay(type)) return way->price;
    const auto product = tryEnum<PRODUCT_TYPE>(enumText(type));
    for (auto& row : GameDataTable::Instance().GetProductDatas(SHOP_TYPE::SOULSTONE))
        if (product && row->productType == *product) return nextPrice(*row);
    return {};
}

void SummonCard_ContinueDrawing::Initialize(SUMMON_TYPE type, SummonCardScript* card, CriticalSummonScript* entrance) {
    if (!summonCardScript) summonCardScript = card;
    if (!criticalSummonScript) criticalSummonScript = entrance;
    summonType = type;
    ShowStock();
    setShown(ErroBox, false);
    ButtonActive(false);
}

void SummonCard_ContinueDrawing::ShowStock() {
    using enum SUMMON_TYPE;
    const std::pair<SUMMON_TYPE, const Ref<Object>*> icons[] = {
        {NORMAL_SCROLL, &NormalCard},       {RARE_SCROLL, &RareCard},         {CRYSTAL_SCROLL, &Crystal},
        {SOULSTONE_SCROLL_1, &RedStone},    {SOULSTONE_SCROLL_2, &BlueStone}, {SOULSTONE_SCROLL_3, &GreenStone},
        {SOULSTONE_SCROLL_4, &YellowStone}, {SOULSTONE_SCROLL_5, &GrayStone}};
    const Price cost = priceOfNext(summonType);
    for (auto& [type, icon] : icons) {
        if (std::ranges::none_of(icons, [&](auto& each) { return each.first == summonType; })) break;
        setShown(*icon, type == summonType);
    }
    if (cost.empty()) return;
    auto& player = user();
    setText(CardCount, UtilFunctions::GetMoneyUnit(owned(player, cost[0].currency)));
    showPrice(price, cost);
    if (Localized* text = price && price->caption ? price->caption->object().component<Localized>() : nullptr) {
        text->key = summonType == CRYSTAL_SCROLL ? "Text_Invite_ForCrystals" : "Text_Invite_OnceMore";
        text->OnLocalize();
    }
}

void SummonCard_ContinueDrawing::ButtonActive(bool on) {
    const bool works = on && canPay(user(), priceOfNext(summonType));
    setEnabled(button, works);
    bButtonProcess = !works;
    // Restarts the ReadingTime, which ignores touches for a moment: a double click must not pay for another hero.
    setEnabled(Ref<ReadingTime>(object().component<ReadingTime>()), on);
}

void SummonCard_ContinueDrawing::OnButton() {
    if (bButtonProcess) return;
    if (user().HasHeroFull()) {
        start(ShowError("Text_HeroFull_Message"));
        return;
    }
    bButtonProcess = true;
    start(ProcessSummonHero());
}

Task<Summoned> SummonCard_ContinueDrawing::Draw() {
    isDrawing = true;
    Guard done([this] {
        isDrawing = false;
        bButtonProcess = false; // after a refusal or a lost answer the player can try again
    });
    BusySign busy;
    co_return co_await payAndSummon(summonType, false);
}

// True while the player must still agree to pay with crystals, since his scrolls are used up.
static bool asksForCrystals = false;
static const SessionState forgets(asksForCrystals);

Task<bool> SummonCard_ContinueDrawing::MayPay() {
    if (summonType != SUMMON_TYPE::CRYSTAL_SCROLL || !asksForCrystals) co_return true;
    const Price cost = priceOfNext(summonType);
    asksForCrystals = !co_await MessageBox::Confirm(localized("Text_Invite_LastUsed", cost[0].amount));
    co_return !asksForCrystals;
}

Task<> SummonCard_ContinueDrawing::ProcessSummonHero() {
    if (!co_await MayPay()) {
        bButtonProcess = false;
        co_return;
    }
    const Summoned summoned = co_await Draw();
    if (summoned.isLost) start(ShowError("Erro_NetworkUnknown"));
    if (summoned.heroes.empty()) {
        ShowStock();
        co_return;
    }
    const SUMMON_TYPE cameBy = summonType;
    const auto& scrolls = user().userSummonResourceInformation;
    if (summonType == SUMMON_TYPE::RARE_SCROLL && scrolls && scrolls->rare_scroll < 1) {
        summonType = SUMMON_TYPE::CRYSTAL_SCROLL;
        asksForCrystals = true;
    }

    const SummonedHeroes next{summoned.heroes, summonType, cameBy};
    const Ref<CriticalSummonScript> entrance = criticalSummonScript;
    Object* root = UtilFunctions::GetUIRoot();
    if (!summonCardScript && SummonCardObj && root)
        summonCardScript = clone(*SummonCardObj, *root).component<SummonCardScript>();
    using enum UISoundManager::UISOUNDKEY;
    UISoundManager::PlaySound(next.heroes[0]->star_rate < 4 ? UI_NomalSummon : UI_RareSummon);
    if (const Ref<SummonCardScript> card = summonCardScript) {
        card->object().show();
        card->Initialize(next); // can destroy this component: use no members below
    }
    if (entrance) entrance->Close();
}

Task<> SummonCard_ContinueDrawing::ShowError(std::string key) {
    if (!ErroBox || ErroBox->isShown()) co_return;
    setText(ErroBoxLabel, localized(key));
    ErroBox->show();
    Guard hide([box = ErroBox] { setShown(box, false); });
    co_await seconds(2.4f);
}

REGISTER(SummonCard_ContinueDrawing, Component) {
    FIELDS(NormalCard, RareCard, Crystal, RedStone, BlueStone, GreenStone, YellowStone, GrayStone, CardCount, button,
           price, ErroBox, ErroBoxLabel, SummonCardObj);
    OPERATIONS(OnButton);
}

} // namespace game
