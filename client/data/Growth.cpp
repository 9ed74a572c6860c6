#include "client/data/Growth.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_StarLevel() { throw NotImplementedError("GameDataTable::Initialize_StarLevel"); }
void GameDataTable::Initialize_HeroExpTable() { throw NotImplementedError("GameDataTable::Initialize_HeroExpTable"); }
void GameDataTable::Initialize_HeroFusionExpTable() { throw NotImplementedError("GameDataTable::Initialize_HeroFusionExpTable"); }
void GameDataTable::Initialize_HeroSellPrice() { throw NotImplementedError("GameDataTable::Initialize_HeroSellPrice"); }
void GameDataTable::Initialize_HeroTranscendenceDataTable() { throw NotImplementedError("GameDataTable::Initialize_HeroTranscendenceDataTable"); }
int GameDataTable::GetMinLevel(int star) const { throw NotImplementedError("GameDataTable::GetMinLevel"); }
int GameDataTable::GetMaxLevel(int star) const { throw NotImplementedError("GameDataTable::GetMaxLevel"); }
int GameDataTable::GetStar(int level) const { throw NotImplementedError("GameDataTable::GetStar"); }
int GameDataTable::ConvertLevelToRealLevel(int star, int level) const { throw NotImplementedError("GameDataTable::ConvertLevelToRealLevel"); }
void GameDataTable::ConvertRealLevelToStarLevel(int realLevel, int& star, int& level) const { throw NotImplementedError("GameDataTable::ConvertRealLevelToStarLevel"); }
int GameDataTable::GetStarMaxLevel(int star, int transcendence) const { throw NotImplementedError("GameDataTable::GetStarMaxLevel"); }
int GameDataTable::GetMaxExp(int star, int level) const { throw NotImplementedError("GameDataTable::GetMaxExp"); }
int GameDataTable::GetNextLevel(int star, int level, int exp, int& remain_exp) const { throw NotImplementedError("GameDataTable::GetNextLevel"); }
int GameDataTable::GetFusionCost(int star) const { throw NotImplementedError("GameDataTable::GetFusionCost"); }
int GameDataTable::GetPromoteCost(int star) const { throw NotImplementedError("GameDataTable::GetPromoteCost"); }
int GameDataTable::GetFusionExp(int star, int level) const { throw NotImplementedError("GameDataTable::GetFusionExp"); }
int GameDataTable::GetSellPrice(int star, int awake) const { throw NotImplementedError("GameDataTable::GetSellPrice"); }
Rows<CHeroTranscendenceData> GameDataTable::GetHeroTranscendenceAllDatas() const { throw NotImplementedError("GameDataTable::GetHeroTranscendenceAllDatas"); }
Rows<CHeroTranscendenceData> GameDataTable::GetHeroTranscendence(int vnum) const { throw NotImplementedError("GameDataTable::GetHeroTranscendence"); }
Rows<CHeroTranscendenceData> GameDataTable::GetHeroTranscendenceDatas(int vnum, int transcendence) const { throw NotImplementedError("GameDataTable::GetHeroTranscendenceDatas"); }
Row<CHeroTranscendenceData> GameDataTable::GetHeroTranscendenceData(int vnum, int transcendence) const { throw NotImplementedError("GameDataTable::GetHeroTranscendenceData"); }

} // namespace game
