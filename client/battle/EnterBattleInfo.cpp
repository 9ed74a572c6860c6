#include "client/battle/EnterBattleInfo.h"

#include "client/data/Heroes.h"
#include "client/settings/KVGlobalGO.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"

namespace game {

// "1:0:0:0:1", a digit for each flag.
static int flagsOf(std::string_view text) {
    const auto parts = split(text, ':');
    if (parts.size() < 5) throw IndexError("Five flags are needed");
    int flags = 0;
    for (size_t i = 0; i < 5; i++)
        if (parts[i] == "1") flags |= 1 << i;
    return flags;
}

void EnterBattleInfo::Read(PartyBuffInfo& buff, std::string_view key, std::string_view value) {
    try {
        if (key == "JobFlags") buff.JobFlags = flagsOf(value);
        else if (key == "PropertyFlags") buff.PropertyFlags = flagsOf(value);
        else if (key == "Amount") buff.Amount = toFloat(value);
        else if (key == "Type") buff.Type = toEnum<LeaderType>(value);
    } catch (const Error& error) {
        log::error("{0}: {1} = '{2}' Casting error. {3}", object().name(), key, value, error.what());
    }
}

void EnterBattleInfo::ApplyLeaderBuff(const CHeroSkillLevelData& row, int partyIndex) {
    PartyBuffInfo buff;
    for (auto [key, value] : row.Params) Read(buff, key, value);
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
    KVGlobalGO* known = KVGlobalGO::Instance();
    if (!known) return nullptr;
    Object* object = known->GetGlobalGO(EnterBattleInfo::objectName);
    if (!object && (object = findObject(EnterBattleInfo::objectName)))
        known->SetGlobalGO(EnterBattleInfo::objectName, object);
    return object ? object->component<EnterBattleInfo>() : nullptr;
}

REGISTER(EnterBattleInfo, Component) {}

} // namespace game
