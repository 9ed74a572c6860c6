/*
 * Writes text from tables into the registered fields of a skill component, which it finds by name
 * through the component's class info. setFields applies the cells of a level row first and the
 * extra pairs afterwards, so the extras win. Both paths lead to setField, which converts the text,
 * while setCell handles empty cells itself. Unreadable values go to TableFaults while it has a
 * current check, and to the log otherwise.
 */
#include "client/battle/statuses/SkillFields.h"

#include "client/data/Heroes.h"
#include "client/data/TableFaults.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"

namespace game {

void reportField(const Component& skill, std::string_view name, std::string_view value, const char* error) {
    if (TableFaults::current()) TableFaults::tell(format("{0}: {1}", name, error));
    else log::error("{0}: {1} = '{2}' Casting error. {3}", skill.object().name(), name, value, error);
}

int flagsFromText(std::string_view text) {
    const auto parts = split(text, ':');
    if (parts.size() < 5) throw IndexError("Five flags are needed");
    // Part i sets bit i, so "1:0:0:1:0" gives 1 + 8 = 9.
    int flags = 0;
    for (size_t i = 0; i < 5; i++)
        if (parts[i] == "1") flags |= 1 << i;
    // Such a text is reported but still used: a part other than "1" counts as 0, and parts after
    // the fifth are ignored.
    if (parts.size() > 5 || std::ranges::any_of(parts, [](auto& part) { return part != "0" && part != "1"; }))
        TableFaults::tell(format("\"{0}\" is no list of five flags such as 1:0:0:1:0", text));
    return flags;
}

static const Field* fieldOf(const Component& skill, std::string_view name) {
    const ClassInfo* kind = skill.kind().info;
    return kind ? kind->field(Name(name)) : nullptr;
}

bool setField(Component& skill, std::string_view name, std::string_view value) {
    const Field* field = fieldOf(skill, name);
    if (!field) return false;
    const bool isName = field->type->kind == Type::Kind::Enum;
    if (isName && !field->type->members().ignoringCase(trimmed(value)))
        TableFaults::tell(format("{0} \"{1}\" is no {2}", name, value, namesFor(field->type->members(), value)));
    try {
        setFromText(*field->type, field->in(&skill), value);
    } catch (const std::exception& error) {
        // During a check, an unknown enum name was already reported above, with the names that
        // would fit, so it isn't reported twice.
        if (!isName || !TableFaults::current()) reportField(skill, name, value, error.what());
    }
    // True means only that the field exists, even if its value could not be read.
    return true;
}

bool setCell(Component& skill, std::string_view column, std::string_view cell) {
    const Field* field = cell.empty() ? fieldOf(skill, column) : nullptr;
    if (!field) return setField(skill, column, cell);
    // The old value has to be destroyed before a new one is constructed in the same place, or
    // whatever it owns would leak.
    field->type->destroy(field->in(&skill));
    field->type->construct(field->in(&skill));
    return true;
}

void setFields(Component& skill, const CHeroSkillLevelData& row, const ExtraFields& extra) {
    row.Params.each([&](auto name, auto value) { return setCell(skill, name, value); });
    if (const ClassInfo* kind = skill.kind().info; kind && TableFaults::current())
        for (auto& field : kind->fields())
            // The row notes this look-up, so the check of the tables can suggest the name for a misspelt column.
            row.Params.has(field.name.text());
    for (auto& [name, value] : extra)
        if (!setField(skill, name, value)) TableFaults::tell(format("{0} has no {1}", skill.className(), name));
}

} // namespace game
