#pragma once

#include <string>

#include "client/Game.h"

namespace game {

// The moments at which the game reports to an analytics service. This edition has no service, so nothing is sent.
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
