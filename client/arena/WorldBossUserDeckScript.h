#pragma once

#include <vector>

#include "client/records/Callback.h"
#include "client/records/Party.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextureWidget;
class Toggle;
} // namespace engine

namespace game {

class HeroSlot;
struct WorldBossInfo;

// The parties with which another player has fought the world boss.
class WorldBossUserDeckScript : public Component {
public:
    // Set by the template.
    std::vector<Ref<Toggle>> Toggles; // a tab for each party; the name of its object is the party's number, from 1
    std::vector<Ref<HeroSlot>> Slots; // one for each of a party's six heroes
    Ref<Object> leaderContainer;
    Ref<TextureWidget> leaderSkillIcon;
    Ref<Label> leaderSkillName, leaderSkillDesc;

    void Initialize(int64_t player, bool isPrevious, const Shared<WorldBossInfo>& boss);
    Task<> InitProcess(int64_t player);
    void RefreshSlots(int party); // `party`: the number of the party, from 1
    void OnToggle(Toggle* toggle);
    void OnClose();

private:
    Shared<CharacterInformation> GetSelectCharInfo(int slot, const Party& party) const;
    void UpdateLeaderSkillDisplay(const CharacterInformation* leader);

    std::vector<Shared<Party>> partyList; // always three; a missing party is a Party without heroes
    ById<CharacterInformation> characterDic;
    bool PrevRank = false;
    Shared<WorldBossInfo> BossInfo;
    bool IsDataInit = false; // true once the parties are loaded
    Running<> loading;
};

} // namespace game
