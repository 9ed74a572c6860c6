#include "client/heroes/HeroCostumeScript.h"

#include <algorithm>

#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/NameList.h"
#include "client/data/Shop.h"
#include "client/heroes/HeroCostumeSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

bool HeroCostumeScript::CHANGE_COSTUME() const {
    return std::ranges::any_of(looks, [](auto& look) {
        const auto hero = ownHero(look.first);
        return hero && hero->FACE() != look.second;
    });
}

void HeroCostumeScript::Initialize(const Shared<CharacterInformation>& charInfo) {
    if (!charInfo) return;
    currentHero = charInfo->id;
    if (!looks.contains(currentHero)) looks.set(currentHero, charInfo->FACE());
    SetCostumeStateToggle(*charInfo);
    ShowCostumes(*charInfo);
}

// ---- Costumes ----

// Returns the names of all heroes for whom the shop sells costumes.
static std::string customers() {
    auto& tables = GameDataTable::Instance();
    std::vector<std::string> names;
    for (auto& offer : tables.GetShopCostumeDatas())
        if (const auto hero = tables.GetHeroInfo(offer->HeroVnum))
            if (const std::string name = localized(hero->NAME()); std::ranges::count(names, name) == 0)
                names.push_back(name);
    return nameList(names);
}

void HeroCostumeScript::ShowCostumes(const CharacterInformation& hero) {
    std::vector<int> owned;
    if (const auto& all = user().costumeInfos)
        for (auto& costume : *all) owned.push_back(costume->cnum);
    lastOwned = owned.size();
    const auto ownedIndex = [&](int id) { return std::ranges::find(owned, id) - owned.begin(); };
    auto costumes = GameDataTable::Instance().GetHeroCostumeDatas(hero.proto()->Prop, hero.proto()->Name);
    std::erase_if(costumes, [](auto& row) { return !ownsCostume(user(), row->id) && !isCostumeSold(row->id); });
    std::ranges::stable_sort(costumes, {}, [&](auto& row) { return ownedIndex(row->id); });
    setEnabled(nothingElse, costumes.empty());
    if (costumes.empty()) setText(nothingElse, localized("Text_Costume_NothingElse", customers()));
    costumes.insert(costumes.begin(), nullptr); // the first row: the basic look, without a costume

    slots.clear();
    fillGrid(elementViewScript, costumeSlot, costumes, [&](HeroCostumeSlot& slot, auto& row) {
        slot.Initialize(hero, row);
        slot.LockSlot(row && ownedIndex(row->id) == static_cast<std::ptrdiff_t>(owned.size()));
        slots.emplace_back(slot);
    });
    ShowWorn(hero);
    ScrollView* list = elementViewScript ? elementViewScript->object().above<ScrollView>() : nullptr;
    if (list) list->ResetPosition();
}

void HeroCostumeScript::ShowWorn(const CharacterInformation& hero) {
    for (auto& slot : slots)
        if (slot) slot->OnSelected(slot->costumeID() == hero.cnum);
}

void HeroCostumeScript::OnEquipCostume(HeroCostumeSlot* slot) {
    const auto hero = ownHero(currentHero);
    if (hero && hero->cnum != slot->costumeID() && !isChanging) start(ProcessEquipCostume(slot->costumeID()));
}

Task<> HeroCostumeScript::ProcessEquipCostume(int costume) {
    const During changing(isChanging);
    BusySign busy;
    const int64_t id = currentHero;
    co_await user().heroes().RequestEquipCostume(id, costume);
    if (const auto hero = ownHero(id); hero && id == currentHero) ShowWorn(*hero);
    if (invScript) invScript->HeroChanged(id, id);
}

// ---- The look ----

void HeroCostumeScript::SetCostumeStateToggle(const CharacterInformation& hero) {
    using enum CostumeState;
    const auto show = [&](const Ref<Toggle>& toggle, CostumeState state, bool exists) {
        if (!toggle) return;
        toggle->object().show(exists);
        toggle->setQuietly(hero.show_style == state);
    };
    const bool isTranscended = hero.trans_level > 0;
    show(hideCostumeToggle, NONE, true);
    show(awaken0CostumeToggle, AWAKEN_0, hero.proto()->Awaken > 0 || isTranscended);
    show(awaken1CostumeToggle, AWAKEN_1, hero.proto()->Awaken > 1 || isTranscended);
}

void HeroCostumeScript::OnHideCostume(Toggle* toggle) {
    start(ProcessChangeCostumeState(toggle->isOn() ? CostumeState::NONE : CostumeState::COSTUME));
}
void HeroCostumeScript::OnSelectAwaken0Costume(Toggle* toggle) {
    start(ProcessChangeCostumeState(toggle->isOn() ? CostumeState::AWAKEN_0 : CostumeState::COSTUME));
}
void HeroCostumeScript::OnSelectAwaken1Costume(Toggle* toggle) {
    start(ProcessChangeCostumeState(toggle->isOn() ? CostumeState::AWAKEN_1 : CostumeState::COSTUME));
}

Task<> HeroCostumeScript::ProcessChangeCostumeState(CostumeState state) {
    const int64_t id = currentHero;
    auto hero = ownHero(id);
    if (!hero || hero->show_style == state) co_return;
    if (isChanging) co_return SetCostumeStateToggle(*hero);
    const During changing(isChanging);
    BusySign busy;
    co_await user().heroes().RequestChangeCostumeState(id, state);
    hero = ownHero(id);
    if (hero && id == currentHero) SetCostumeStateToggle(*hero); // moves the toggle back if the server has refused
    if (invScript) invScript->HeroChanged(id, id);
}

void HeroCostumeScript::OnClose() { object().hide(); }
void HeroCostumeScript::OnTopAgain() {
    const auto& owned = user().costumeInfos;
    if (owned && owned->size() != lastOwned) Initialize(ownHero(currentHero));
}

REGISTER(HeroCostumeScript, Component) {
    FIELDS(costumeSlot, elementViewScript, hideCostumeToggle, awaken0CostumeToggle, awaken1CostumeToggle, invScript,
           nothingElse);
    OPERATIONS(OnEquipCostume, OnHideCostume, OnSelectAwaken0Costume, OnSelectAwaken1Costume, OnClose, OnTopAgain);
}

} // namespace game
