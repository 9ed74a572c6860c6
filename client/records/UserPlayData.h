#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Class.h"

namespace game {

// The report of a finished battle.
struct UserPlayData {
    struct UserPlayCharacter {
        int64_t owner = 0; // pzguid of the player; 0 for opponents
        std::string id;
        int vnum = 0;
        int star = 0;
        int level = 0;
        int atk = 0;
        int def = 0;
        int hp = 0;
        int hp_maximum = 0;
        double cri_rate = 0;
        double cri_dmgrate = 0;
        double accuracy_rate = 0;
        double resist_rate = 0;
        double atk_speed = 0;
        double move_speed = 0;
        double recovery_rate = 0;
        int damage_deals = 0;
        int damage_count = 0;
        int damage_deals_normal = 0;
        int damage_count_normal = 0;
        int damage_hp = 0;
        int damage_count_hp = 0;
        int damage_hp_normal = 0;
        int damage_count_hp_normal = 0;
        std::optional<std::string> damage_info;
        bool bRevive = false;
        bool bScenarioHero = false;
        bool bFriend = false;
        std::optional<std::string> type;
        std::optional<std::string> itemInfo0;
        std::optional<std::string> itemInfo1;
        std::optional<std::string> itemInfo2;
        std::optional<std::string> itemInfo3;
        std::optional<std::string> itemInfo4;
        std::optional<std::string> itemInfo5;
        std::optional<std::string> runeInfo0;
        std::optional<std::string> runeInfo1;
    };

    int dungeon_id = 0;
    int play_time = 0; // whole seconds
    int clear_zone = 0;
    int zone_count = 0;
    bool cat_died = false;
    std::vector<Shared<UserPlayCharacter>> characters;
    std::vector<Shared<UserPlayCharacter>> opponents;
    std::vector<int> Kills; // ids of the killed monsters, in the order of their deaths
    // Damage dealt to the boss and to each elite of a guild raid.
    int BOSS = 0;
    int ELITE_1 = 0;
    int ELITE_2 = 0;
    int ELITE_3 = 0;
    int ELITE_4 = 0;
    int remainMyHeroCount = 0;
    int remainOpponentHeroCount = 0;
    int64_t WorldBossScore = 0;
};

} // namespace game
