#include "client/items/crafting/SoulExtractionSelectScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/heroes/AskBeforeUse.h"
#include "client/heroes/HeroCell.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/crafting/EffectSoulStonesExtract.h"
#include "client/items/crafting/SoulStoneScript.h"
#include "client/model/Belongings.h"
#include "client/model/SoulStones.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

static std::vector<Shared<CharacterInformation>> heroesOf(const std::vector<int64_t>& ids) {
    std::vector<Shared<CharacterInformation>> heroes;
    for (int64_t id : ids)
        if (auto hero = ownHero(id)) heroes.push_back(hero);
    return heroes;
}

// ---- The numbered slots ----

void SoulExtractionSelectScript::onCreated() {
    if (!HeroGrid) return;
    HeroGrid->fill = tied([this](int index, Object& row) {
        HeroCell* cell = row.component<HeroCell>();
        if (!cell || !cell->heroSlot || !cell->emptyBase) return;
        const auto hero = ownHero(heroSlots[static_cast<size_t>(index)]);
        cell->Show(hero ? &cell->heroSlot->object() : cell->emptyBase.get());
        if (hero) cell->heroSlot->Initialize(Shared<BaseInformation>(hero));
        Object* number = cell->emptyBase->find("mtlNo", Hidden::Include);
        if (number) setText(Ref<Label>(number->component<Label>()), std::to_string(index + 1));
    });
}

std::vector<int64_t> SoulExtractionSelectScript::Chosen() const {
    auto ids = heroSlots;
    std::erase(ids, 0);
    return ids;
}
int SoulExtractionSelectScript::SlotOf(int64_t id) const {
    const auto place = std::ranges::find(heroSlots, id);
    return place == heroSlots.end() ? -1 : static_cast<int>(place - heroSlots.begin());
}
int SoulExtractionSelectScript::FindEmptySlotIndex() const { return SlotOf(0); }

void SoulExtractionSelectScript::MarkChosen() {
    for (int64_t id : Chosen())
        if (SoulStoneScript && SoulStoneScript->HeroContainer)
            SoulStoneScript->HeroContainer->SetSelectHeroStatus(id, true, true);
}

void SoulExtractionSelectScript::Initialize() {
    setShown(SoulStoneEffect, false);
    Clear();
    if (HeroGrid) HeroGrid->scrollToStart();
}

void SoulExtractionSelectScript::Clear() {
    std::ranges::fill(heroSlots, 0);
    setText(CurrentHeroName, "");
    if (HeroGrid) HeroGrid->setCount(static_cast<int>(places));
    SetLabels();
}

void SoulExtractionSelectScript::SetLabels() {
    if (HeroGrid) HeroGrid->refresh();
    const auto heroes = heroesOf(Chosen());
    const SoulYield yield = soulYieldOf(heroes);
    setText(SelectedCount, localized("Text_SelectSell_HeroCount", static_cast<int>(heroes.size())));
    showPrice(Cost, {{REWARD_TYPE::GOLD, yield.gold}});
    if (Cost) setEnabled(Cost->object().component<Button>(), !heroes.empty());
    for (size_t i = 0; auto& label : {RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount}) {
        const int amount = yield.stones[i++];
        setText(label, amount > 0 ? format("(+{0})", amount) : "");
        setColor(label, Color{1, 214 / 255.0f, 23 / 255.0f, 1});
    }
}

// ---- Choosing ----

void SoulExtractionSelectScript::OnHeroSlot(HeroSlot* card) {
    const auto hero = heroOn(card);
    if (card && !hero) return;
    if (hero && (!givesSoulStones(*hero) || std::ranges::count(Constants::CANNOT_SOUL_EXTRACTION_VNUMS, hero->vnum))) {
        MessageBox::Tell("Text_SoulExtraction_Barred");
        return;
    }
    if (isExtracting) return;
    if (!object().isShown()) {
        object().show();
        Initialize();
    }
    if (hero) start(Toggle(hero->id));
}

void SoulExtractionSelectScript::ShowChange(int64_t id, const std::string& name) {
    if (SoulStoneScript && SoulStoneScript->HeroContainer)
        SoulStoneScript->HeroContainer->SetSelectHeroStatus(id, SlotOf(id) >= 0, true);
    setText(CurrentHeroName, name);
    SetLabels();
}

Task<> SoulExtractionSelectScript::Toggle(int64_t id) {
    if (const int place = SlotOf(id); place >= 0) {
        heroSlots[static_cast<size_t>(place)] = 0;
        co_return ShowChange(id, "");
    }
    if (FindEmptySlotIndex() < 0) co_return;
    if (const std::string why = HeroUse::SoulExtraction.WhyNot(id); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    const bool isAgreed = co_await askBeforeUse(id, HeroUse::SoulExtraction, Chosen());
    auto hero = ownHero(id);
    if (!isAgreed || !hero) co_return;
    const auto& resources = user().userSummonResourceInformation;
    const auto stone = soulStoneOf(hero->proto()->Prop);
    const bool isFull = stone && resources && *stone < resources->soul_stones.size() &&
                        resources->soul_stones[*stone] >= Constants::MAX_SOULSTONE_COUNT;
    if (isFull && !co_await MessageBox::Confirm("Text_SoulExtraction_MaxSoulStoneConfirm")) co_return;

    // While the questions were open, the player may have chosen other heroes.
    hero = ownHero(id);
    const int place = FindEmptySlotIndex();
    if (!hero || place < 0 || SlotOf(id) >= 0) co_return;
    heroSlots[static_cast<size_t>(place)] = id;
    ShowChange(id, localized(hero->proto()->NAME()));
}

// ---- The extraction ----

void SoulExtractionSelectScript::OnExtract() {
    if (!isExtracting) start(ExtractProcess());
}

Task<> SoulExtractionSelectScript::ExtractProcess() {
    const During extracting(isExtracting);
    auto& player = user();
    const auto heroes = heroesOf(Chosen());
    if (heroes.empty()) co_return;
    if (player.userinfo->gold < soulYieldOf(heroes).gold) {
        co_await MessageBox::Tell("Text_SoulExtraction_NotEnoughtMoney");
        co_return;
    }
    const std::string names = preciousAmong(Chosen());
    const std::string question =
        names.empty() ? localized("Text_SoulExtraction_Confirm2") : localized("Text_SoulExtraction_Confirm1", names);
    if (!co_await askAbout(Chosen(), questionBeforeFarewell(Chosen(), question))) co_return;
    bool accepted = false;
    {
        BusySign busy;
        co_await player.heroes().ExtractSoulStone(Chosen(), tiedToTask([&](bool answer) { accepted = answer; }));
    }
    if (!accepted) co_return;
    Clear();
    if (SoulStoneScript) SoulStoneScript->ResetSoulStonesAndHeroes();
    start(ShowExtraction(heroes)); // not awaited, so that the player can already choose the next heroes
}

// Shows how the heroes turn into soul stones, one after the other. At most 15 are shown, to save the player's time.
Task<> SoulExtractionSelectScript::ShowExtraction(std::vector<Shared<CharacterInformation>> heroes) {
    if (!SoulStoneEffect) co_return;
    Guard done([this] { setShown(SoulStoneEffect, false); });
    const size_t shown = std::min<size_t>(heroes.size(), 15);
    for (size_t i = 0; i < shown; i++) {
        setShown(SoulStoneEffect, false);
        setShown(SoulStoneEffect, true);
        SoulStoneEffect->Initialize(heroes[i]);
        co_await seconds(i + 1 < shown ? 0.15f : 0.5f);
    }
}

void SoulExtractionSelectScript::OnClose() {
    for (int64_t id : Chosen())
        if (SoulStoneScript && SoulStoneScript->HeroContainer)
            SoulStoneScript->HeroContainer->SetSelectHeroStatus(id, false);
    std::ranges::fill(heroSlots, 0);
    object().hide();
}

REGISTER(SoulExtractionSelectScript, Component) {
    FIELDS(CurrentHeroName, HeroGrid, SelectedCount, RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount, Cost,
           SoulStoneScript, SoulStoneEffect);
    OPERATIONS(OnHeroSlot, OnExtract, OnClose);
}

} // namespace game
