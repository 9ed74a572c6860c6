#include "client/heroes/older/HeroScript.h"

#include <cmath>

#include "client/heroes/HeroInformationScript.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/StatLines.h"
#include "client/items/ItemSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

HeroSlot& HeroScript::Card() const { return object().need<HeroSlot>(); }

void HeroScript::Initialize() { OpenHeroPanel(user().userinfo->leaderHeroID); }

void HeroScript::OpenHeroPanel(int64_t id) {
    Card().Initialize(Shared<BaseInformation>(ownHero(id)));
    Toggle* information = menus.empty() ? nullptr : menus.front().get();
    if (!information) return;
    information->choose();
}

void HeroScript::TellInformation() {
    auto* panel = InfoPanel ? InfoPanel->component<HeroInformationScript>() : nullptr;
    if (panel) panel->ShowInformation(Card().UID);
}

void HeroScript::ShowInformation(Toggle* toggle) {
    if (!toggle->isOn()) return;
    setShown(InfoPanel, true);
    TellInformation();
}
void HeroScript::ShowEnvolve(Toggle* toggle) { setShown(EvolvePanel, toggle->isOn()); }
void HeroScript::ShowAwake(Toggle* toggle) { setShown(AwakePanel, toggle->isOn()); }
void HeroScript::ShowFusion(Toggle* toggle) {
    setShown(FusionPanel, toggle->isOn());
    if (toggle->isOn() && FusionPanel) FusionPanel->send("Initialize", Card(), Receiver::Optional);
}

// ---- The preview of an item ----

void HeroScript::ShowEquip() {
    setShown(EquipPanel, true);
    EquipPreview(0, nullptr);
    std::vector<Shared<BaseInformation>> things;
    for (auto& [id, item] : *user().newItemInfo) things.push_back(item);
    with(items, [&](RowList& cards) { cards.show<ItemSlot>(std::move(things)); });
}
void HeroScript::OnItem(ItemSlot* card) {
    if (const auto item = card->CurrentInfo()) EquipPreview(item->SLOT_IDX(), card);
}
void HeroScript::HideEquip() {
    setShown(EquipPanel, false);
    TellInformation();
}

void HeroScript::EquipPreview(int slotIdx, ItemSlot* itemSlot) {
    if (!EquipPanel || !EquipPanel->isShown()) return;
    const auto hero = Card().GetCharacterInformation();
    const auto item = itemSlot ? itemSlot->CurrentInfo() : nullptr;
    if (!hero || !item || slotIdx < 0 || slotIdx >= 6) {
        TellInformation();
        for (const char* stat : {"HP", "ATK", "ATK_SPEED", "DEF", "SPEED", "CONCENTRATE"})
            SetEquipPreviewValue(stat, 0);
        return;
    }
    std::array<int64_t, 6> items;
    std::array<int64_t, 2> runes = {hero->runeSlot0, hero->runeSlot1};
    for (size_t i = 0; i < items.size(); i++) items[i] = *hero->itemSlots()[i];
    items[static_cast<size_t>(slotIdx)] = item->id;
    const auto now = hero->STAT(), next = hero->GetStat(items, runes);
    SetEquipPreviewValue("HP", next->HPMaximum - now->HPMaximum);
    SetEquipPreviewValue("ATK", next->ATK - now->ATK);
    SetEquipPreviewValue("ATK_SPEED", next->AtkSpeed - now->AtkSpeed);
    SetEquipPreviewValue("DEF", shownDefence(*next) - shownDefence(*now));
    SetEquipPreviewValue("SPEED", next->MoveSpeed - now->MoveSpeed);
    SetEquipPreviewValue("CONCENTRATE", next->CriRate - now->CriRate);
    if (auto* panel = InfoPanel ? InfoPanel->component<HeroInformationScript>() : nullptr)
        panel->ShowInformation(*next);
}

void HeroScript::SetEquipPreviewValue(const std::string& id, double value) {
    Object* row = EquipPanel ? EquipPanel->find(id) : nullptr;
    Object* part = row ? row->find("Value") : nullptr;
    const Ref<Label> name = row ? row->component<Label>() : nullptr;
    const Ref<Label> number = part ? part->component<Label>() : nullptr;
    setText(number, statNumber(std::abs(value)));
    setText(name, localized(value > 0 ? "Text_Up" : "Text_Down"));
    for (auto& label : {name, number}) {
        setColor(label, value > 0 ? Color{0, 0, 1, 1} : Color{1, 0, 0, 1});
        setEnabled(label, value != 0);
    }
}

void HeroScript::OnGrow(Button* button) {
    OnClose();
    TellLobby(Name(button->object().name()));
}
void HeroScript::OnClose() { CloseScreen(object()); }

REGISTER(HeroScript, Component) {
    FIELDS(menus, InfoPanel, EvolvePanel, AwakePanel, FusionPanel, EquipPanel, items);
    OPERATIONS(Initialize, OpenHeroPanel, ShowInformation, ShowEnvolve, ShowAwake, ShowFusion, ShowEquip, OnItem,
               HideEquip, OnGrow, OnClose);
}

} // namespace game
