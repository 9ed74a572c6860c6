#pragma once

#include <vector>

#include "client/battle_ui/result/ResultScript.h"

namespace game {

class HeroDamageSlot;

// The result of a fight against the world boss: the score, which counts up from 0, and the damage of each hero.
// ResultScript shows this screen and calls Initialize.
class WorldBossResultScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> heroBaseSlot; // copied for each hero; also has a HeroDamageSlot, which shows the damage
    Ref<Object> HeroGrid;
    Ref<Label> PlayTimeLabel, GuildScoreLabel, WorldBossScore;
    Ref<Object> GuildScore;
    Ref<Localized> battleSceneName;
    float CoinLengthT = 1; // seconds in which the numbers count up to the result

    void Initialize(const ResultScript::Outcome& outcome);
    Task<> InitProcess(Shared<UserPlayData> playData);
    void RefreshHeroSlot();

    std::vector<Ref<HeroDamageSlot>> HeroSlots; // the hero with the most damage first
    Shared<ResultPendingInfo> ResultInfo;
    int64_t worldbossDamage = 0; // damage of all heroes together

private:
    void ShowNumbers(int64_t score, int guildScore, float share);
    void ShowHero(const ResultPendingInfo::PLAYER_INFO& hero);
};

} // namespace game
