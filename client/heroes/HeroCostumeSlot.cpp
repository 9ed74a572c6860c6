#include "client/heroes/HeroCostumeSlot.h"

#include <cmath>

#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/StatLines.h"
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

    const auto add = [this](const char* name, double value) {
        if (value != 0) AddStat(name, statNumber(value));
    };
    const auto addShare = [this](const char* name, double share) {
        if (share != 0) AddStat(name, format("{0}%", static_cast<int>(std::nearbyint(share * 100))));
    };
    add("ATK", costumeData->ATK);
    add("DEF", costumeData->DEF);
    add("HP", costumeData->HP);
    add("ATK_SPEED", costumeData->AtkSpeed);
    add("MOVE_SPEED", costumeData->MoveSpeed);
    addShare("CRI", costumeData->CriRate);
    addShare("CRIDMG", costumeData->CriDmgRate);
    add("ACCURACY", costumeData->AccuracyRate);
    add("RESIST", costumeData->ResistRate);
    addShare("RECOVERY", costumeData->RecoveryRate);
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

void HeroCostumeSlot::AddStat(const std::string& Name, const std::string& value) {
    if (!grid || !statBase) return;
    Object& line = grid->addChild(*statBase);
    line.show();
    auto write = [&](std::string_view label, const std::string& text) {
        if (Object* found = line.find(label)) setText(Ref<Label>(found->component<Label>()), text);
    };
    write("StatName", localized("Text_Inv_CostumeStat_" + Name));
    write("StatValue", "+" + value);
    statBase->hide();
}

REGISTER(HeroCostumeSlot, Component) { FIELDS(heroSlot, selected, lockObj, costumeName, grid, statBase); }

} // namespace game
