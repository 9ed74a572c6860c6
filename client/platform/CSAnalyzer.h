#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// Called where the game would report to an analytics service. This edition has no such service, so the functions do
// nothing.
struct CSAnalyzer {
    static void Initialize() {}
    static void SetUserId(const std::string& id) {}
    static void SetAge(int age) {}
    static void SetGender(int gender) {}
    static void FirstTimeExperience(const std::string& name) {}
    static void FirstTimeExperienceWithParam(const std::string& name, const std::string& parameter) {}
    static void Retention(const std::string& name) {}
    static void RetentionWithParam(const std::string& name, const std::string& parameter) {}
};

} // namespace game
