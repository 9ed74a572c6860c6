#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class CharacterInformationScenario;
class EnterBattleInfo;
class Party;
class PlayerController;
struct FriendInformation;

// Prepares a battle: it loads the templates of all who fight, and makes units of heroes.
class EnterStageScript : public Component {
public:
    using Heroes = std::array<Shared<CharacterInformation>, 8>; // by party slot; null: nobody
    using HeroInfos = OrderedMap<int64_t, Shared<CharacterInformation>>; // by id
    using Templates = OrderedMap<std::string, Ref<Object>>;              // by name
    using Guests = std::vector<Shared<CharacterInformationScenario>>;    // of a story stage, by party slot

    // ---- Templates (EnterStageTemplates.cpp). A template that is there is not loaded again; a missing one throws. ----

    static Task<> LoadCharacterPrefabs(Ref<EnterBattleInfo> enterInfo, Shared<Party> party, Guests scenarioHeroes,
                                       HeroInfos heroInfos, bool bNoCache, Templates cachePrefabs);
    static Task<> LoadMobPrefabs(Ref<EnterBattleInfo> enterInfo);
    static Task<> LoadFriendPrefabs(Ref<EnterBattleInfo> enterInfo, Shared<FriendInformation> friendInfo);

    // ---- Units (EnterStageHeroes.cpp) ----

    static Heroes BuildCharacterPartyArray(const Party& party, const HeroInfos& infos);
    static std::vector<Ref<Object>> BuildHeroes(const Templates& templates, const Heroes& heroes, int leaderIDX);
    static Object* BuildHero(const Templates& templates, const Shared<CharacterInformation>& info, bool bLeader,
                             int place_Index, int party_Index);
    static Object* InstantiateHero(const Templates& templates, const CharacterInformation& info);
    static void ApplyStat(PlayerController& unit, CharacterInformation& info, int place_Index, int party_Index = 0);
    static void ApplySkills(const CharacterInformation& info, Object& unit);
    static void ApplyCostume(const Object& model, Object& costume); // the unit's abilities move to another look
    static std::vector<std::string> TemplatesOf(const CharacterInformation& info); // its model, and that of its look
};

} // namespace game
