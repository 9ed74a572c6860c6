/*
 * Collects the soils of all tables in one list. A SOIL value is an index into it, so names and
 * lookups follow the order in which the tables registered.
 */
#include "client/places/Soil.h"

#include <string>
#include <vector>

namespace game {

static std::vector<Soil>& allSoils() {
    // Created at first use, so tables in other source files can register whatever the order of
    // static initialisation.
    static std::vector<Soil> all;
    return all;
}

Soils::Soils(std::initializer_list<Soil> soils) { allSoils().insert(allSoils().end(), soils.begin(), soils.end()); }

const char* enumMembers(SOIL) {
    static const std::string names = [] {
        std::string text;
        for (auto& soil : allSoils()) text += (text.empty() ? "" : ", ") + std::string(soil.name);
        return text;
    }();
    return names.c_str();
}

const Soil& soilOf(SOIL soil) { return allSoils().at(static_cast<size_t>(soil)); }

} // namespace game
