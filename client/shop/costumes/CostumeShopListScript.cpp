#include "client/shop/costumes/CostumeShopListScript.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/ShownFigure.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/shop/costumes/CostumeShopBuyPopupScript.h"
#include "client/shop/costumes/CostumeShopListSlotScript.h"
#include "client/shop/costumes/StatusLabelScript.h"
#include "client/ui/Backdrop.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- The list ----

Shared<CharacterInformation> bestWearer(PROPERTY_TYPE prop, const std::string& name) {
    Shared<CharacterInformation> best;
    for (auto& hero : ownHeroes()) {
        const auto kind = hero->proto();
        const bool fits = kind && kind->Prop == prop && kind->Name == name;
        if (fits && (!best || hero->REAL_LEVEL() > best->REAL_LEVEL())) best = hero;
    }
    return best;
}

void CostumeShopListScript::Initialize(HeroSlot* slot) {
    const auto hero = slot->GetCharacterInformation();
    const auto kind = hero->proto();
    const auto own = kind ? bestWearer(kind->Prop, kind->Name) : nullptr;
    with(heroSlot, [&](HeroSlot& shown) { shown.Initialize(own ? own : hero); });
    SelectHeroVnum = hero->vnum;
    with(stage, [](Backdrop& backdrop) { backdrop.Centre("Both"); });
    GoodsRefresh();
}

static bool isOwned(int costume) { return ownsCostume(user(), costume); }

void CostumeShopListScript::GoodsRefresh(int chosen) {
    with(elementViewGrid, [](CSUIElementViewGrid& list) { list.Initialize(); });
    clearSlots(slotList);
    lastSlot = nullptr;
    setText(soulCoinAmount, UtilFunctions::GetMoneyUnit(user().userinfo->soulcoin));

    Rows<CShopCostumeData> costumes{nullptr}; // null: the hero's own look, which comes first
    for (auto& costume : GameDataTable::Instance().GetHeroVnumCostum(SelectHeroVnum))
        if (isOwned(costume->id) || isCostumeSold(costume->id)) costumes.push_back(costume);
    Ref<CostumeShopListSlotScript> worn;
    fillSlots(slotList, slotbase, costumes, [&](CostumeShopListSlotScript& slot, auto& costume) {
        if (!costume) slot.Initialize(SelectHeroVnum);
        else slot.Initialize(costume, isOwned(costume->id));
        const bool isFirst = slot.ISHAVE() && worn && worn->isBase;
        if (!costume || isFirst || costume->id == chosen) worn = slot;
    });
    AssetBundleManager::Instance().ReleaseCommonResourceAssetBundle();
    with(elementViewGrid, [chosen](CSUIElementViewGrid& list) {
        list.Reposition();
        if (chosen == 0) with(list.scrollView, [](ScrollView& view) { view.ResetPosition(); });
    });
    if (worn) OnSlotSelect(worn.get());
}

void CostumeShopListScript::OnTopAgain() {
    setText(soulCoinAmount, UtilFunctions::GetMoneyUnit(user().userinfo->soulcoin));
    for (CostumeShopListSlotScript* slot : object().allBelow<CostumeShopListSlotScript>())
        if (!slot->ISHAVE() && isOwned(slot->CostumeID())) return GoodsRefresh(lastSlot ? lastSlot->CostumeID() : 0);
}

void CostumeShopListScript::OnSlotSelect(CostumeShopListSlotScript* slot) {
    if (lastSlot == slot) return;
    if (lastSlot) lastSlot->Mark(false);
    slot->Mark(true);
    lastSlot = slot;
    InitHero(slot->HeroVnum(), slot->CostumeID());
    ShowStat(slot->CostumeID());
}

void CostumeShopListScript::OnBuy(CostumeShopListSlotScript* slot) {
    if (slot->ISHAVE() || !BuyPopupScript) return;
    BuyPopupScript->object().show();
    BuyPopupScript->Initialize(slot);
}

void CostumeShopListScript::ToClose() {
    with(previewModelInst, [](Object& figure) { figure.destroy(); });
    wanted = {};
    object().hide();
}

// ---- The hero ----

void CostumeShopListScript::InitHero(int vnum, int costume) {
    wanted = {vnum, costume};
    if (!bHeorLoading) start(LoadLook());
}

// Loads and shows the look `wanted`. If the player has chosen another one meanwhile, loads that one, too.
Task<> CostumeShopListScript::LoadLook() {
    const During loading(bHeorLoading);
    BusySign busy;
    Look look;
    do {
        look = wanted;
        CharacterInformation hero;
        hero.vnum = look.vnum;
        hero.cnum = look.costume;
        hero.show_style = look.costume == 0 ? CostumeState::NONE : CostumeState::COSTUME;
        const std::string name = EnterStageScript::TemplatesOf(hero).back();
        const Ref<Object> source = co_await AssetBundleManager::Instance().LoadHero(name, true);
        if (source) co_await warmUpAll({source});
        if (look != wanted) continue;
        with(previewModelInst, [](Object& figure) { figure.destroy(); });
        Object* anchor = stage ? UtilFunctions::FindChild(stage->Place(), "Anchor") : nullptr;
        if (source && anchor) previewModelInst = showFigure(*source, *anchor, changeEffect);
        else log::warning("[InitHero]{0} is not found", name);
    } while (look != wanted);
}

void CostumeShopListScript::OnDrag(Vector2 delta) {
    if (previewModelInst && !bHeorLoading) previewModelInst->transform().turn(Vector3::up(), -delta.x);
}
void CostumeShopListScript::OnTouchAnim() {
    if (previewModelInst) previewModelInst->send("Initialize");
}

// ---- What the costume adds ----

void CostumeShopListScript::ShowStat(int id) {
    for (auto& line : StatusLabelArr) setShown(line, false);
    setShown(addsNothing, true);
    if (id == 0) return;
    const auto costume = GameDataTable::Instance().GetHeroCostumeData(id);
    if (!costume) return log::warning("[CostumeShopListScript] HeroCostumeData Null");
    const double values[] = {static_cast<double>(costume->ATK),
                             static_cast<double>(costume->DEF),
                             static_cast<double>(costume->HP),
                             costume->AtkSpeed,
                             costume->MoveSpeed,
                             costume->AtkRange,
                             static_cast<double>(costume->AtkCount),
                             costume->CriRate,
                             costume->CriDmgRate,
                             static_cast<double>(costume->AccuracyRate),
                             static_cast<double>(costume->ResistRate),
                             costume->RecoveryRate};
    size_t shown = 0;
    for (size_t i = 0; i < std::size(values) && shown < StatusLabelArr.size(); i++) {
        const auto type = static_cast<StatusLabelScript::STATTYPE>(i);
        const bool hasText =
            type != StatusLabelScript::STATTYPE::ATKRANGE && type != StatusLabelScript::STATTYPE::ATKCOUNT;
        if (values[i] == 0 || !hasText) continue;
        auto& line = StatusLabelArr[shown++];
        setShown(line, true);
        setShown(addsNothing, false);
        if (!line) continue;
        line->Initialize(type, values[i]);
        if (Grid* lines = line->object().above<Grid>()) lines->RepositionLater();
    }
}

REGISTER(CostumeShopListScript, Component) {
    FIELDS(heroSlot, slotbase, elementViewGrid, soulCoinAmount, BuyPopupScript, stage, changeEffect, StatusLabelArr,
           addsNothing);
    OPERATIONS(OnTopAgain, OnSlotSelect, OnBuy, OnDrag, OnTouchAnim);
}

} // namespace game
