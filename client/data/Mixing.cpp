#include "client/data/Mixing.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/data/Tables.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Text.h"

namespace game {

// ---- Recipes ----

static int baseOf(int vnum) { return vnum / 10 * 10; }

void GameDataTable::Initialize_MixHeroDataTable() {
    announceLoad(__func__);
    auto csv = needTable("heroMixData");
    eachRecord<CHeroMixData>(*csv, [&](auto recipe, int row) {
        recipe->canOverlapMaterial = csv->GetDataInt(row, "MaterialHeroOverlap") != 0;
        for (int i = 1; i <= 5; i++) {
            std::string column = "MaterialHero0" + std::to_string(i);
            CHeroMixMaterial material;
            material.index = csv->GetData(row, column + "ID");
            if (material.index.empty()) break;
            material.type = csv->GetDataEnum<CHeroMixMaterial::HeroType>(row, column + "Type");
            material.starType = csv->GetDataEnum<CHeroMixMaterial::StarType>(row, column + "StarType");
            material.star = csv->GetDataInt(row, column + "Star");
            material.levelStr = csv->GetData(row, column + "Level");
            material.firstSkill = csv->GetDataInt(row, column + "FirstSkill");
            material.secondSkill = csv->GetDataInt(row, column + "SecondSkill");
            if (!recipe->bSpecial() && material.type == CHeroMixMaterial::HeroType::ID) {
                int base = baseOf(material.Vnum());
                auto& recipes = tables->lookupMixDataByMaterial[base];
                if (std::find(recipes.begin(), recipes.end(), recipe->id) == recipes.end())
                    recipes.push_back(recipe->id);
            }
            recipe->materialList.push_back(std::move(material));
        }
        addFirst(tables->MixHeroDatas, recipe->id, recipe,
                 "[Initialize_MixHeroDataTable] Duplicate key (MixHeroData vnum:{0})");
    });
    log::info("[lookupMixDataByMaterial] Size: {0}", tables->lookupMixDataByMaterial.size());
}

Rows<CHeroMixData> GameDataTable::GetHeroMixDatas() const { return rowsOf(tables->MixHeroDatas); }

Row<CHeroMixData> GameDataTable::GetHeroMixData(int id) const {
    auto* recipe = tables->MixHeroDatas.find(id);
    return recipe ? *recipe : make<CHeroMixData>();
}

Row<CHeroMixData> GameDataTable::GetHeroMixData(const std::string& mixVnum, int star, int level) const {
    for (auto& [id, recipe] : tables->MixHeroDatas)
        if (recipe->mixHeroVnum == mixVnum && recipe->StarRate() == star && recipe->mixHeroLevel == level)
            return recipe;
    return make<CHeroMixData>();
}

Row<CHeroMixData> GameDataTable::GetSpecialMixData() const {
    for (auto& [id, recipe] : tables->MixHeroDatas)
        if (recipe->bSpecial()) return recipe;
    return make<CHeroMixData>();
}

std::vector<CHeroMixMaterial> GameDataTable::GetHeroMixMaterialDatas(const std::string& mixVnum, int star,
                                                                     int level) const {
    return GetHeroMixData(mixVnum, star, level)->materialList;
}

bool GameDataTable::FindHeroMixDataByMaterial(int mtlVnum, Rows<CHeroMixData>& outData) const {
    outData.clear();
    int base = baseOf(mtlVnum);
    log::info("FindHeroMixDataByMaterial: base - {0}, mtlVnum - {1}", base, mtlVnum);
    if (auto* recipes = tables->lookupMixDataByMaterial.find(base))
        for (int id : *recipes) {
            if (auto* recipe = tables->MixHeroDatas.find(id)) outData.push_back(*recipe);
            else log::warning("Failed to find hero mix data by idx = {0}", id);
        }
    return !outData.empty();
}

int CHeroMixData::StarRate() const { return bSpecial() ? 0 : toInt(mixHeroStar); }
int CHeroMixData::HeroVnum() const { return bSpecial() ? 0 : toInt(mixHeroVnum); }

// ---- Matching ----

int CHeroMixMaterial::Vnum() const { return index == "ALL" ? 1 : toInt(index); }
std::string CHeroMixMaterial::TextKey() const {
    const bool isAny = type == HeroType::ALL || type == HeroType::ALL_1 || type == HeroType::ALL_2;
    return isAny ? format("Text_HeroMix_{0}_{1}_{2}", enumText(type), enumText(starType), star)
                 : format("Text_HeroMix_{0}_{1}_{2}_{3}", enumText(type), Vnum(), enumText(starType), star);
}
int CHeroMixMaterial::LEVEL() const {
    return levelStr == "MAX" ? GameDataTable::Instance().GetStarMaxLevel(star, 0) : toInt(levelStr);
}

bool CHeroMixMaterial::MATCH(const Shared<CharacterInformation>& ci, MATCH_INFO& info) const {
    info = {};
    if (!ci) return false;
    auto& tables = GameDataTable::Instance();
    auto proto = ci->proto();
    int wanted = toIntOr(index, 0), level = LEVEL();
    bool transcended = ci->trans_level > 0;

    bool kindFits = false;
    switch (type) {
        case HeroType::ID: {
            info.bMatchBaseVnum = ci->vnum / 10 == wanted / 10;
            kindFits = info.bMatchBaseVnum && ci->vnum >= wanted;
            auto hero = tables.GetHeroInfo(wanted);
            info.bOverAwaken = hero && proto->Awaken > hero->Awaken;
            info.bOverTrans = transcended && ci->vnum > wanted;
            break;
        }
        case HeroType::KIND:
            kindFits = proto->Kind == wanted;
            info.bOverAwaken = proto->Awaken > tables.GetHeroKindInfo(wanted)->Awaken;
            break;
        case HeroType::ALL:
            kindFits = true;
            info.bOverAwaken = proto->Awaken > 0;
            break;
        case HeroType::ALL_1:
            kindFits = proto->Awaken >= 1 || transcended;
            info.bOverAwaken = proto->Awaken >= 2 || transcended;
            break;
        case HeroType::ALL_2:
            kindFits = proto->Awaken >= 2 || transcended;
            info.bOverAwaken = proto->Awaken >= 3 || transcended;
            break;
    }
    info.bOverStar = ci->star_rate > star;
    info.bOverLevel = ci->level > level;
    info.bOverSkillLevel0 = ci->skill_level_0 > firstSkill;
    info.bOverSkillLevel1 = ci->skill_level_1 > secondSkill;

    bool starFits = (starType == StarType::GROW ? ci->star_rate : proto->StartStarRate) >= star;
    // With more stars than needed, any level fits: levels start at 1 again in each star rank.
    bool levelFits = info.bOverStar || ci->level >= level;
    bool skillsFit = transcended || (ci->skill_level_0 >= firstSkill && ci->skill_level_1 >= secondSkill);
    return kindFits && starFits && levelFits && skillsFit;
}

// ---- Selectable heroes ----

void GameDataTable::Initialize_SelectHeroDataTable() {
    announceLoad(__func__);
    eachRecord<CSelectHeroData>(*needTable("heroesSelectData"), [&](auto hero) {
        addFirst(tables->SelectHeroDatas, hero->vnum, hero,
                 "[Initialize_SelectHeroDataTable] Duplicate key (SelectHeroData vnum:{0})");
    });
}

Rows<CSelectHeroData> GameDataTable::GetSelectHeroData(int star_rate) const {
    return GetSelectHeroData_Job(star_rate, JOB_TYPE::None);
}

Rows<CSelectHeroData> GameDataTable::GetSelectHeroData_Job(int star_rate, JOB_TYPE jobType) const {
    Rows<CSelectHeroData> heroes;
    for (auto& [vnum, hero] : tables->SelectHeroDatas)
        if (hero->Visible && hero->StartStarRate == star_rate && (jobType == JOB_TYPE::None || hero->Job == jobType))
            heroes.push_back(hero);
    return heroes;
}

RECORD(CHeroMixData) { FIELDS(id, mixGold, mixHeroVnum, mixHeroStar, mixHeroLevel); }
RECORD(CSelectHeroData) { FIELDS(vnum, Grade, Name, Job, Prop, StartStarRate, Visible); }

} // namespace game
