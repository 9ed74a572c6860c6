#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Object.h"

namespace engine {

// An object tree from a text file. docs/templates.md tells how it is written. The tree is never part of a
// scene: read from it, or clone it.
class Template : public Asset {
public:
    static constexpr const char* kind = "template";

    Template(std::string name, Object& root) : Asset(std::move(name)), root(root) {}
    ~Template() override;

    Object& root;
};

// None, and a line in the log, when it is missing. Faults in it are logged and cost only the values they
// stand in.
Object* loadTemplate(const std::string& name);

// Reads the objects of a template or scene. What is wrong raises one FormatError with a line for each fault:
// "MessagePopup:7: Label has no field \"txt\"".
std::vector<Object*> readObjects(std::string text, std::string file);

// Values of the theme by name, written bare wherever a colour, number or vector is wanted: "color=ink". They
// stand in theme.txt of the content, a line each: "ink = 3B2A1E"; those that code adds come first.
void addThemeValue(const std::string& name, const std::string& value);
const std::string* themeValue(std::string_view name);

} // namespace engine
