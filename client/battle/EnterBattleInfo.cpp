/*
 * Keeps the facts of the running battle and tallies its party buffs. ApplyLeaderBuff fills a fresh
 * record from the text parameters of a skill row, and ApplyPassiveBuff then adds heroes to it one
 * by one. GetBattleInfo finds the component by its object's name.
 */
#include "client/battle/EnterBattleInfo.h"

#include "client/battle/statuses/SkillFields.h"
#include "client/data/Heroes.h"
#include "client/model/BattleKind.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"

namespace game {

WORLD_TYPE EnterBattleInfo::TableWorld() const { return kindOf(world).stages(); }

// A value whose conversion throws is reported and leaves its field as it was. Unknown keys are
// skipped silently.
void EnterBattleInfo::Read(PartyBuffInfo& buff, std::string_view key, std::string_view value) {
    try {
        if (key == "JobFlags") buff.JobFlags = flagsFromText(value);
        else if (key == "PropertyFlags") buff.PropertyFlags = flagsFromText(value);
        else if (key == "Amount") buff.Amount = toFloat(value);
        else if (key == "Type") buff.Type = toEnum<LeaderType>(value);
    } catch (const Error& error) {
        reportField(*this, key, value, error.what());
    }
}

void EnterBattleInfo::ApplyLeaderBuff(const CHeroSkillLevelData& row, int partyIndex) {
    PartyBuffInfo buff;
    for (auto [key, value] : row.Params) Read(buff, key, value);
    // The new record has no passiveInfo, so a repeated call also drops the heroes counted so far.
    partyBuffInfo.remove(partyIndex);
    partyBuffInfo.set(partyIndex, buff);
}

void EnterBattleInfo::ApplyPassiveBuff(const CHeroData& hero, int index) {
    PartyBuffInfo* buff = partyBuffInfo.find(index);
    if (!buff) return;
    if (!buff->passiveInfo) buff->passiveInfo = make<PartyPassiveInfo>();
    buff->passiveInfo->dicProp[hero.Prop]++;
    buff->passiveInfo->dicJob[hero.Job]++;
    buff->passiveInfo->dicKinship[hero.Kinship]++;
}

EnterBattleInfo* UtilFunctions::GetBattleInfo() {
    static constinit Ref<EnterBattleInfo> current; // cached, since units call this function in every physics step
    if (EnterBattleInfo* known = current.get()) return known;
    // Without such an object nothing is cached, and the next call searches again.
    if (Object* object = findObject(EnterBattleInfo::objectName)) current = object->component<EnterBattleInfo>();
    return current.get();
}

REGISTER(EnterBattleInfo, Component) {}

} // namespace game
