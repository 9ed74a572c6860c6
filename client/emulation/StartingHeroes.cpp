// The heroes of the account that has some of everything (RichAccount): some for each way to improve heroes.
#include "client/data/GameDataTable.h"
#include "client/data/Mixing.h"
#include "client/data/Shop.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"

namespace game {
namespace {

struct Kind {
    int vnum, star_rate, level;
};

void learnAll(CharacterInformation& hero) {
    hero.skill_level_0 = hero.skill_max_level_0;
    hero.skill_level_1 = hero.skill_max_level_1;
    hero.skill_level_2 = hero.skill_max_level_2;
}

} // namespace

void UserDataManagerStandalone::CreateMixHeroes() {
    for (auto& recipe : GameDataTable::Instance().GetHeroMixDatas()) {
        if (recipe->bSpecial()) continue;
        for (auto& material : recipe->materialList) {
            if (material.type != CHeroMixMaterial::HeroType::ID) continue; // the recipe needs no particular hero
            auto hero = CreateCharacter(material.Vnum(), material.star, material.LEVEL());
            hero->skill_level_0 = material.firstSkill;
            hero->skill_level_1 = material.secondSkill;
            charInfo->set(hero->id, hero);
        }
    }

    static constexpr Kind kinds[] = {{80100, 4, 30}, {80101, 5, 30}, {80102, 6, 40}, {80200, 4, 30}, {80201, 5, 30},
                                     {80202, 6, 30}, {80300, 4, 30}, {80301, 5, 30}, {80302, 6, 30}, {80400, 4, 30},
                                     {80401, 5, 30}, {80402, 6, 30}, {80500, 4, 30}, {80501, 5, 30}, {80502, 6, 30}};
    for (auto& kind : kinds) {
        auto hero = CreateCharacter(kind.vnum, kind.star_rate, kind.level);
        hero->skill_level_0 = hero->skill_max_level_0;
        hero->skill_level_1 = hero->skill_max_level_1;
        charInfo->set(hero->id, hero);
    }
    auto hero = CreateCharacter(73200, 4, 30);
    charInfo->set(hero->id, hero);
}

void UserDataManagerStandalone::CreateTranscendenceHero() {
    static constexpr Kind kinds[] = {{87403, 6, 40}, {90102, 6, 40}, {95503, 6, 40}, {95503, 6, 40},
                                     {92502, 6, 40}, {92502, 5, 22}, {89202, 6, 40}, {105202, 5, 22},
                                     {54200, 3, 1},  {73202, 6, 40}, {39502, 6, 40}};
    const int beginnerVnum = 54200, secondTwinIndex = 3;
    for (int i = 0; auto& kind : kinds) {
        auto hero = CreateCharacter(kind.vnum, kind.star_rate, kind.level);
        if (kind.vnum != beginnerVnum) learnAll(*hero);
        if (i++ == secondTwinIndex) hero->skill_level_0 = hero->skill_level_1 = 1;
        charInfo->set(hero->id, hero);
    }
}

void UserDataManagerStandalone::CreateTranscendenceMon() {
    CreateHero(815500, 4);
    CreateHero(816500, 5);
}

void UserDataManagerStandalone::CreateHeroCostumeTest() {
    const auto costumes = GameDataTable::Instance().GetShopCostumeDatas();
    for (int pass = 0; pass < 3; pass++)
        for (auto& costume : costumes) {
            auto hero = CreateCharacter(costume->HeroVnum, 6, 40);
            charInfo->set(hero->id, hero);
        }
}

} // namespace game
