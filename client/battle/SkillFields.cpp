#include "client/battle/SkillFields.h"

#include "client/data/Heroes.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"

namespace game {

void reportField(const Component& skill, std::string_view name, std::string_view value, const char* error) {
    log::error("{0}: {1} = '{2}' Casting error. {3}", skill.object().name(), name, value, error);
}

int flagsFromText(std::string_view text) {
    const auto parts = split(text, ':');
    if (parts.size() < 5) throw IndexError("Five flags are needed");
    int flags = 0;
    for (size_t i = 0; i < 5; i++)
        if (parts[i] == "1") flags |= 1 << i;
    return flags;
}

void setField(Component& skill, std::string_view name, std::string_view value) {
    const ClassInfo* kind = skill.kind().info;
    const Field* field = kind ? kind->field(Name(name)) : nullptr;
    if (!field) return;
    try {
        setFromText(*field->type, field->in(&skill), value);
    } catch (const std::exception& error) {
        reportField(skill, name, value, error.what());
    }
}

void setFields(Component& skill, const CHeroSkillLevelData& row, const ExtraFields& extra) {
    for (auto [name, value] : row.Params) setField(skill, name, value);
    for (auto& [name, value] : extra) setField(skill, name, value);
}

} // namespace game
