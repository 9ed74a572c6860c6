/*
 * Turns the indented "[name]" lines of template and scene files into trees of nodes, and tells
 * whether a path of names could lead through them. The constructor reads the files once, and the
 * later queries change nothing. has() carries a set of candidate nodes from one name of the path
 * to the next. For each step childrenOf() first adds the templates that the candidates use, then
 * looks among the children.
 */
#include "client/check/TemplatePaths.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/base/Text.h"

namespace game {

TemplatePaths::TemplatePaths(const ContentSource& content) {
    for (const std::string& file : content.paths())
        if (file.ends_with(".txt") && (file.starts_with("templates/") || file.starts_with("scenes/")))
            read(file, content.read(file).value_or(""));
}

void TemplatePaths::read(const std::string& file, const std::string& text) {
    std::vector<std::pair<size_t, Node*>> ancestors; // ancestors of the present line, each with its indentation
    for (const std::string& line : split(text, '\n')) {
        const size_t indent = line.find_first_not_of(' ');
        if (indent == std::string::npos || line[indent] != '[') continue;
        const size_t end = line.find(']', indent);
        if (end == std::string::npos) continue;
        // Each node has its own allocation, so its address stays the same while `all` grows. The
        // raw pointers in `ancestors`, `children`, `roots` and `templates` rely on this.
        Node& node = *all.emplace_back(std::make_unique<Node>());
        node.name = line.substr(indent + 1, end - indent - 1);
        // If no space follows the value, find() returns npos, the length stays huge and substr()
        // takes the rest of the line.
        if (const size_t use = line.find(" use=", end); use != std::string::npos)
            node.use = line.substr(use + 5, line.find(' ', use + 5) - use - 5);
        while (!ancestors.empty() && ancestors.back().first >= indent) ancestors.pop_back();
        // The last ancestor left is indented less than this line, so it is the parent. With
        // indentations 0, 2, 4, 2 the fourth line drops the entries 4 and 2 and joins the node at
        // 0.
        if (!ancestors.empty()) {
            ancestors.back().second->children.push_back(&node);
        } else {
            roots.push_back(&node);
            // "templates/boxes/Selection.txt" gives "boxes/Selection".
            const std::string full = file.substr(file.find('/') + 1, file.rfind('.') - file.find('/') - 1);
            if (file.starts_with("templates/")) {
                templates.emplace(full, &node);
                // emplace() keeps an existing entry: if two templates share their last part, the
                // short name belongs to the one read first.
                templates.emplace(full.substr(full.rfind('/') + 1), &node);
            }
        }
        ancestors.emplace_back(indent, &node);
    }
}

TemplatePaths::Nodes TemplatePaths::withTemplates(const Nodes& nodes) const {
    Nodes found = nodes;
    // The list grows during the loop, so templates used by templates are followed too. The search
    // for duplicates ends circular uses, and an index stays valid when push_back() moves the
    // elements.
    for (size_t i = 0; i < found.size(); i++) {
        const auto used = templates.find(found[i]->use);
        if (used != templates.end() && std::ranges::find(found, used->second) == found.end())
            found.push_back(used->second);
    }
    return found;
}

TemplatePaths::Nodes TemplatePaths::childrenOf(const Nodes& nodes, const std::string& name) const {
    // back() needs a name that is not empty; has() skips empty ones.
    const bool isMade = name[0] == '*' || std::isdigit(static_cast<unsigned char>(name.back()));
    Nodes found;
    for (const Node* node : withTemplates(nodes))
        for (const Node* child : node->children)
            if (isMade || child->name == name) found.push_back(child);
    // If no child has this name, the path may continue in another template, such as a screen that opens here.
    if (found.empty())
        std::ranges::copy_if(roots, std::back_inserter(found), [&](auto* root) { return root->name == name; });
    return found;
}

bool TemplatePaths::has(const std::string& path) const {
    Nodes found;
    bool isFirst = true;
    for (std::string name : split(path, '/')) {
        if (name.ends_with("(Clone)")) name.resize(name.size() - 7);
        if (name.empty()) continue;
        // The first name may match a node at any depth, so a path need not begin at a root.
        if (std::exchange(isFirst, false)) {
            for (auto& node : all)
                if (node->name == name) found.push_back(node.get());
        } else found = childrenOf(found, name);
        if (found.empty()) return false;
    }
    // A path without names, such as "/", exists nowhere.
    return !isFirst;
}

} // namespace game
