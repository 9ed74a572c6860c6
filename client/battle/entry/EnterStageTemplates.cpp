// Loads the templates that a battle needs, before its scene.
#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"

namespace game {

using Templates = EnterStageScript::Templates;

// Loads those templates that are not yet in `known`, all at once.
static Task<> load(Ref<EnterBattleInfo> info, Templates EnterBattleInfo::* known, std::vector<std::string> names,
                   bool noCache, std::string fault) {
    std::vector<std::string> needed;
    for (auto& name : names)
        if (!((*info).*known).contains(name) && std::ranges::find(needed, name) == needed.end()) needed.push_back(name);
    if (needed.empty()) co_return;
    const auto loaded = co_await AssetBundleManager::Instance().LoadHeros(needed, noCache);
    for (size_t i = 0; info && i < needed.size(); i++) {
        if (i >= loaded.size() || !loaded[i]) throw MissingReferenceError(fault + needed[i]);
        ((*info).*known).set(needed[i], loaded[i]);
    }
}

std::vector<std::string> EnterStageScript::PartyTemplates(const Party& party, const Guests& guests,
                                                          const HeroInfos& heroInfos) {
    std::vector<std::string> names;
    const auto ids = party.GetPartySlotArr();
    for (size_t i = 0; i < ids.size(); i++) {
        Shared<CharacterInformation> hero = i < guests.size() ? guests[i] : nullptr;
        if (!hero && ids[i] == 0) continue;
        if (!hero) hero = heroInfos.valueOr(ids[i], nullptr);
        if (!hero) throw MissingKeyError(format("[LoadCharacterPrefabs]Not found hero id: {0}", ids[i]));
        for (auto& name : TemplatesOf(*hero)) names.push_back(name);
    }
    return names;
}

std::vector<std::string> EnterStageScript::MobTemplates(WORLD_TYPE world, int act, int stage,
                                                        DUNGEON_DIFFICULTY difficulty) {
    std::vector<std::string> names;
    const GameDataTable& tables = GameDataTable::Instance();
    for (auto& wave : tables.GetStageData(world, act, stage, difficulty))
        for (auto& monster : tables.GetMonsterInfos(wave->waveNo)) {
            if (!monster) continue;
            const auto stats = tables.GetCharacterInfo(0, monster->No, monster->Level, false);
            if (!stats)
                throw MissingKeyError(
                    format("[LoadMobInfos]Not found mob info\n\tVnum : {0}\tWorld:{1} Act:{2} Stage:{3}"
                           " Zone:{4} Wave:{5}",
                           monster->No, enumText(world), act, stage, wave->Zone, wave->waveRound));
            names.push_back(stats->prefab_path);
        }
    return names;
}

Task<> EnterStageScript::LoadCharacterPrefabs(Ref<EnterBattleInfo> enterInfo, Shared<Party> party, Guests guests,
                                              HeroInfos heroInfos, bool bNoCache, Templates cachePrefabs) {
    const std::vector<std::string> names = PartyTemplates(*party, guests, heroInfos);
    for (auto& name : names) {
        const Ref<Object>* known = cachePrefabs.find(name);
        if (known && *known && !enterInfo->LoadedPrefabs.contains(name)) enterInfo->LoadedPrefabs.set(name, *known);
    }
    co_await load(enterInfo, &EnterBattleInfo::LoadedPrefabs, names, bNoCache,
                  "[LoadCharacterPrefabs]Prefab load error path:");
}

Task<> EnterStageScript::LoadFriendPrefabs(Ref<EnterBattleInfo> enterInfo, Shared<FriendInformation> friendInfo) {
    if (!friendInfo || !friendInfo->leaderInfo) co_return;
    co_await load(enterInfo, &EnterBattleInfo::LoadedPrefabs, TemplatesOf(*friendInfo->leaderInfo), true,
                  "[LoadMobInfos]Prefab load error path:");
}

Task<> EnterStageScript::LoadMobPrefabs(Ref<EnterBattleInfo> enterInfo) {
    const std::vector<std::string> names =
        MobTemplates(enterInfo->TableWorld(), enterInfo->Act, enterInfo->Stage, enterInfo->difficult);
    co_await load(enterInfo, &EnterBattleInfo::LoadedMobPrefabs, names, false, "[LoadMobInfos]Prefab load error path:");
}

REGISTER(EnterStageScript, Component) { FIELDS(scenarioPrefab); }

} // namespace game
