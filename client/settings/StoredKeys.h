#pragma once

#include <string>

#include "client/data/Enumerations.h"

// Keys of PlayerPrefsScript that several screens share.
namespace game::StoredKeys {

// When a screen was last opened, or an offer was last shown. The game shows each offer only once a day.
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
std::string ChapterReward(int64_t reward); // stores whether the player has seen this mission's rewards
std::string Saw(std::string_view feature); // stores whether the player has seen a hint, for example "TARGET"

// Returns the key of the party last used for this type, or an empty text if the game does not store this party.
std::string ActivePartyIndex(PARTY_TYPE type, int act);

constexpr const char* KakaoInvites = "KakaoInvites"; // JSON: when each friend was invited
constexpr const char* Played_IntroWorld_ACT = "Played_IntroWorld_ACT";
constexpr const char* OpeningStage = "OpeningStage"; // next stage of the introduction (act 0) for a new player
constexpr const char* OpenedNews = "OpenedNews"; // localisation keys of unread notices about new features
constexpr const char* SHOW_HEROMIX_INFO = "SHOW_HEROMIX_INFO";
constexpr const char* LastPlayer = "LastPlayer"; // pzguid of the last player; absent before the first login

} // namespace game::StoredKeys
