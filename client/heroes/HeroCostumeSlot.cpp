#include "client/heroes/HeroCostumeSlot.h"

#include <cmath>

#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/heroes/HeroSlot.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroCostumeSlot::Initialize(const CharacterInformation& charInfo, const Row<CHeroCostumeData>& costumeData) {
    costumeDataID = costumeData ? costumeData->id : 0;
    auto look = make<CharacterInformation>();
    look->vnum = charInfo.vnum;
    look->level = charInfo.level;
    look->star_rate = charInfo.star_rate;
    look->trans_level = charInfo.trans_level;
    look->bHideCostume = charInfo.bHideCostume;
    look->cnum = costumeDataID;
    if (heroSlot) heroSlot->Initialize(Shared<BaseInformation>(look));
    const auto icon = costumeData ? GameDataTable::Instance().GetShopCostumeIconName(costumeDataID) : std::nullopt;
    setText(costumeName, localized("Text_" + icon.value_or(costumeData ? "Costume_NotSold" : "Costume_Basic_00")));
    if (!costumeData) return;

    auto share = [](float rate) { return static_cast<int>(std::nearbyint(rate * 100)); };
    const CHeroCostumeData& gains = *costumeData;
    const std::pair<const char*, int> stats[] = {{"ATK", gains.ATK},
                                                 {"DEF", gains.DEF},
                                                 {"HP", gains.HP},
                                                 {"ATK_SPEED", share(gains.AtkSpeed)},
                                                 {"MOVE_SPEED", share(gains.MoveSpeed)},
                                                 {"CRI", share(gains.CriRate)},
                                                 {"CRIDMG", share(gains.CriDmgRate)},
                                                 {"ACCURACY", gains.AccuracyRate},
                                                 {"RESIST", gains.ResistRate},
                                                 {"RECOVERY", share(gains.RecoveryRate)}};
    for (auto& [name, value] : stats)
        if (value != 0) AddStat(name, value);
    if (grid) grid->RepositionLater();
}

void HeroCostumeSlot::OnSelected(bool bSelected) const {
    setShown(selected, bSelected);
    if (Widget* row = object().component<Widget>()) row->touchable = !bSelected;
}

void HeroCostumeSlot::LockSlot(bool bLock) {
    setShown(lockObj, bLock);
    if (Button* button = object().component<Button>()) button->setEnabled(!bLock);
}

void HeroCostumeSlot::AddStat(const std::string& Name, int value) {
    if (!grid || !statBase) return;
    Object& line = grid->addChild(*statBase);
    line.show();
    auto write = [&](std::string_view label, const std::string& text) {
        if (Object* found = line.find(label)) setText(Ref<Label>(found->component<Label>()), text);
    };
    write("StatName", localized("Text_Inv_CostumeStat_" + Name));
    write("StatValue", format("+{0}", value));
    statBase->hide();
}

REGISTER(HeroCostumeSlot, Component) { FIELDS(heroSlot, selected, lockObj, costumeName, grid, statBase); }

} // namespace game
