#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Object.h"

namespace engine {

// An object tree that was read from a text file; docs/templates.md describes the format. The tree itself is never part
// of a scene. Clone it, or read its values.
class Template : public Asset {
public:
    static constexpr const char* kind = "template";

    // A parameter of the template: the text "width=$size" declares the parameter "size". Templates that use this
    // template can then write "size=30".
    struct Parameter {
        std::string name;
        std::vector<int> path; // leads to the object: the index of the child on each level, from the root down
        int component; // index among the components of that object
        const Field* field;
    };

    Template(std::string name, Object& root) : Asset(std::move(name)), root(root) {}
    ~Template() override;

    Object& root;
    std::vector<Parameter> parameters;
};

// Returns the root of the template, or null with an error in the log if it is missing. Faults in its text are logged;
// the values that they affect keep their defaults.
Object* loadTemplate(const std::string& name);

// Reads a template over several frames, so that a large one does not hold up a frame. Then loadTemplate takes no time.
Task<void> readAhead(std::string name);

// Deletes templates of closed bundles. A template stays if an object of the scene, or another template in use, refers
// to it. Only references in registered fields count.
void deleteUnusedTemplates();
// Deletes loaded templates that refer to something deleted, such as a picture of a closed bundle. They are read again
// when needed, with the content of the open bundles. Templates to which the scene refers stay as they are.
void deleteBrokenTemplates();

// Reads the objects of a template or scene. Throws a single FormatError for all faults, with a line for each:
// "MessagePopup:7: Label has no field \"txt\"".
std::vector<Object*> readObjects(std::string text, std::string file);

// Returns a value of the theme by its name. The file theme.txt defines one in each line, for example "ink = 3B2A1E".
// Templates can write the name in place of a colour, number or vector: "color=ink".
const std::string* themeValue(std::string_view name); // null if it is unknown
Color themeColor(std::string_view name); // white with an error in the log if it is unknown

} // namespace engine
