#include "client/records/CharacterStatInfo.h"

#include "engine/core/Class.h"

namespace game {

RECORD(CharacterStatInfo) {
    FIELDS(No, Id, Description, Type, Job, Kinship, prefab_path, face_path, LEVEL, EXP, NAME, STAR_RATE, TRANSCE, Cnum,
           ATK, DEF, HP, HPMaximum, CriRate, CriDmgRate, AccuracyRate, ResistRate, AtkSpeed, MoveSpeed, RecoveryRate,
           AtkCount, AtkRange, ignoreDefRate, stunRate, stunSeconds, addPropValue1, decPropValue2,
           firstSkillCoolTimeDownRate, secondSkillCoolTimeDownRate, reflectionRate, bloodsuckingRate, AIPattern,
           PLACE_INDEX, xdata, xdata_count, xdata_2, xdata2_count, xdata_sample, xdata_3, xdata3_count, xdata_4,
           xdata4_count, bRevive, scenarioHero, friendHero, OwenrReportID, partyIndex);
}
RECORD(CharacterSpecialRuneStatInfo) {
    FIELDS(SkillLevelUp, CoolTimeDownRate1, CoolTimeDownRate2, ReflectionRate, BloodsuckingRate, KeyDropRate,
           CashDropRate, ItemUpgradeRate);
}

} // namespace game
