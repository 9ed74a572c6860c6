#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "engine/store/Content.h"

namespace game {

// Looks in the files of templates and scenes for objects by their path in the running game, such as
// "PartySetupPanel/Main/Top/Back/".
class TemplatePaths {
public:
    explicit TemplatePaths(const ContentSource& content);

    // Whether an object can exist at this path. A name in the path that ends with a digit or begins with "*" matches
    // every child.
    bool has(const std::string& path) const;

private:
    struct Node {
        std::string name, use;
        std::vector<const Node*> children;
    };
    using Nodes = std::vector<const Node*>;

    void read(const std::string& file, const std::string& text);
    Nodes withTemplates(const Nodes& nodes) const; // adds the root objects of the templates that `nodes` use
    Nodes childrenOf(const Nodes& nodes, const std::string& name) const;

    std::vector<std::unique_ptr<Node>> all;
    // Root objects of templates, by full names such as "boxes/Selection" and by their last parts.
    std::map<std::string, const Node*, std::less<>> templates;
    Nodes roots;
};

} // namespace game
