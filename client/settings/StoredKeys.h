#pragma once

#include <string>

#include "client/data/Enumerations.h"

// Keys of PlayerPrefsScript that several screens share.
namespace game::StoredKeys {

// Days on which something last happened, for CheckAnotherDay. An offer is shown once a day.
constexpr const char* LastGuildRaidOpen = "LastGuildRaidOpen";
constexpr const char* LastGuildWarOpen = "LastGuildWarOpen";
constexpr const char* LastCheckedAttendancePackagePurchase = "LastCheckedAttendancePackagePurchase";
constexpr const char* LastCheckedCostumePackagePurchase = "LastCheckedCostumePackagePurchase";
constexpr const char* LastCheckedEquipmentPackagePurchase = "LastCheckedEquipmentPackagePurchase";
constexpr const char* LastCheckedEventPackagePurchase = "LastCheckedEventPackagePurchase";
constexpr const char* LastCheckedEventPackageThreePurchase = "LastCheckedEventPackageThreePurchase";
constexpr const char* LastCheckedSeason3PackagePurchase = "LastCheckedSeason3PackagePurchase";
constexpr const char* LastCheckedSequentialPackagePurchase = "LastCheckedSequentialPackagePurchase";
constexpr const char* LastCheckedStarterPackagePurchase = "LastCheckedStarterPackagePurchase";
std::string AttendancePackageEffect(PRODUCT_TYPE package);

std::string AutoSkill(WORLD_TYPE world);
std::string SpeedMode(WORLD_TYPE world);
std::string ChapterReward(int64_t reward); // 1: its panel was seen; 2: it waits for the next victory
std::string Saw(std::string_view feature); // the tutorial has shown it

// The party last used. The act is that of the stage to enter. Empty for parties that are not remembered.
std::string ActivePartyIndex(PARTY_TYPE type, int act);

constexpr const char* KakaoInvites = "KakaoInvites"; // JSON: when each friend was invited
constexpr const char* Played_IntroWorld_ACT = "Played_IntroWorld_ACT";
constexpr const char* OpeningStage = "OpeningStage"; // of the story before the first stage; absent after it
constexpr const char* OpenedNews = "OpenedNews"; // what the town has not told yet
constexpr const char* SHOW_HEROMIX_INFO = "SHOW_HEROMIX_INFO";
constexpr const char* LastPlayer = "LastPlayer"; // who has logged in last; absent before the first login

} // namespace game::StoredKeys
