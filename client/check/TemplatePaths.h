#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "engine/store/Content.h"

namespace game {

// Finds objects in the texts of templates and scenes by their path in the running game, "PartySetupPanel/Main/Top/Back/".
class TemplatePaths {
public:
    explicit TemplatePaths(const ContentSource& content);

    // Whether there may be such an object. Names that consist of or end with digits are given by code to copies,
    // and those that begin with "*" stand for a row of a list.
    bool has(const std::string& path) const;

private:
    struct Node {
        std::string name, use;
        std::vector<const Node*> children;
    };
    using Nodes = std::vector<const Node*>; // what several files say of the same object

    void read(const std::string& file, const std::string& text);
    Nodes with(const Nodes& nodes) const; // and the templates that they use
    Nodes next(const Nodes& nodes, const std::string& name) const;

    std::vector<std::unique_ptr<Node>> all;
    std::map<std::string, const Node*, std::less<>> templates; // their roots, by full and by short name
    Nodes roots;
};

} // namespace game
