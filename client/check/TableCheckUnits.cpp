// Checks the templates of heroes, monsters and costumes.
#include "client/assets/AssetBundleManager.h"
#include "client/battle/PlayerController.h"
#include "client/check/TableCheck.h"
#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "engine/core/Template.h"

namespace game {

static std::string pathOf(const std::string& model) {
    return format("heroes/{0}/{1}", AssetBundleManager::HeroShadKey(model), model);
}
std::string TableCheck::fileOf(const std::string& model) { return format("templates/{0}.txt", pathOf(model)); }

const Object* TableCheck::templateOf(const std::string& model) const {
    // checkPictures() reports missing files.
    return files.contains(fileOf(model)) ? loadTemplate(pathOf(model)) : nullptr;
}

// Reports templates without a PlayerController: battles would begin without the unit.
void TableCheck::checkUnits() {
    const auto check = [&](const std::string& model) {
        const Object* figure = templateOf(model);
        if (figure && !figure->component<PlayerController>())
            faults.insert({fileOf(model), 0, "is no unit: it lacks a PlayerController"});
    };
    for (auto& hero : GameDataTable::Instance().GetHeroInfos()) check(hero->MODEL());
    for (auto& costume : GameDataTable::Instance().GetHeroCostumeAllData()) check(costume->FACE());
}

} // namespace game
