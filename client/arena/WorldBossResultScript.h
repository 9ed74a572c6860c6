#pragma once

#include <vector>

#include "client/battle_ui/result/ResultScript.h"

namespace game {

class HeroDamageSlot;

// The result of a fight against the world boss: the score, which counts up, and what each hero did for it. ResultScript
// shows it and calls Initialize.
class WorldBossResultScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> heroBaseSlot; // copied for each hero; its object has a HeroDamageSlot too
    Ref<Object> HeroGrid; // the parent of the copies
    Ref<Label> PlayTimeLabel, GuildScoreLabel, WorldBossScore;
    Ref<Object> GuildScore;
    Ref<Localized> battleSceneName;
    float CoinLengthT = 1; // seconds for which the numbers count

    void Initialize(const ResultScript::Outcome& outcome);
    Task<> InitProcess(Shared<UserPlayData> playData);
    void RefreshHeroSlot();

    std::vector<Ref<HeroDamageSlot>> HeroSlots; // by damage
    Shared<ResultPendingInfo> ResultInfo;
    int64_t worldbossDamage = 0; // that the boss has taken

private:
    void ShowNumbers(int64_t score, int guildScore, float share);
    void ShowHero(const ResultPendingInfo::PLAYER_INFO& hero);
};

} // namespace game
