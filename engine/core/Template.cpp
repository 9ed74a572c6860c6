/*
 * Hands out templates, deletes those that are unused or have lost something they refer to, and
 * looks up values of the theme. Both deletions work like a garbage collector: TemplateUse starts
 * at the root objects of the scene, follows the references in registered fields from tree to tree
 * and marks the candidates that it reaches. A callback then tells ContentSource which assets stay.
 * Candidates have to be entered before the search, since use() ignores other trees. The theme is
 * parsed again when the content has changed.
 */
#include "engine/core/Template.h"

#include <unordered_map>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/TemplateReader.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"

namespace engine {

Template::~Template() { root.destroy(); }

Object* loadTemplate(const std::string& name) {
    auto found = loadAsset<Template>(name);
    return found ? &found->root : nullptr;
}

// ---- Templates in use ----

namespace {

// Calls the function with each reference in the registered fields of a tree.
template <class F>
struct ReferencesOf {
    F f;

    void search(const Object& tree) {
        for (Component& component : tree.components())
            if (const ClassInfo* info = component.kind().info) searchFields(*info, &component);
        for (Object& child : tree.children()) search(child);
    }
    void searchFields(const ClassInfo& info, void* owner) {
        for (auto* field : info.referenceFields()) searchValue(*field->type, field->in(owner));
    }
    // Containers are searched down to their elements, so a list of records with references is
    // covered, too. Of a map it looks at the values, not at the keys.
    void searchValue(const Type& type, void* value) {
        switch (type.kind) {
            case Type::Kind::Reference: return f(*static_cast<AnyRef*>(value));
            case Type::Kind::Event:
                for (auto& binding : static_cast<Event*>(value)->bindings) f(binding.argument);
                return;
            case Type::Kind::Optional:
                if (void* content = type.content(value)) searchValue(type.element(), content);
                return;
            case Type::Kind::List:
            case Type::Kind::Map:
                for (size_t i = 0, count = type.count(value); i < count; i++)
                    searchValue(type.element(), type.item(value, i));
                return;
            case Type::Kind::Record:
                if (const ClassInfo* info = type.record()) searchFields(*info, value);
                return;
            default: return;
        }
    }
};
template <class F>
void eachReference(const Object& tree, F f) {
    ReferencesOf<F>{f}.search(tree);
}

struct TemplateUse {
    std::unordered_map<const Object*, const Asset*> candidates; // templates that may be deleted, by their root object
    std::unordered_set<const Asset*> used;
    std::vector<const Object*> toSearch;

    void search() {
        while (!toSearch.empty()) {
            const Object* tree = toSearch.back();
            toSearch.pop_back();
            eachReference(*tree, [this](const AnyRef& reference) { use(reference.target()); });
        }
    }
    // A reference can point to a component, an object or the template asset itself; the first two
    // lead up to the root of their tree. A null target or a tree of the scene is not among the
    // candidates and ends here. The insertion succeeds once per template, so templates that refer
    // to each other do not keep the search running.
    void use(Tracked* target) {
        const auto* component = dynamic_cast<Component*>(target);
        const Object* object = component ? &component->object() : dynamic_cast<Object*>(target);
        while (object && object->parent()) object = object->parent();
        if (const auto* whole = dynamic_cast<Template*>(target)) object = &whole->root;
        const auto found = candidates.find(object);
        if (found != candidates.end() && used.insert(found->second).second) toSearch.push_back(object);
    }
};

bool isBroken(const Object& tree) {
    bool isBroken = false;
    // An id without a target means that the reference was set and its target is gone. A reference
    // that was never set has the id 0 and is not broken.
    eachReference(tree, [&](const AnyRef& reference) { isBroken |= reference.id() != 0 && !reference; });
    return isBroken;
}

} // namespace

void deleteUnusedTemplates() {
    TemplateUse search;
    // This first pass deletes nothing: it returns true for each asset and just collects the
    // candidates.
    ContentSource::deleteLeftovers([&](const Asset& asset) {
        if (auto* found = dynamic_cast<const Template*>(&asset)) search.candidates.emplace(&found->root, found);
        return true;
    });
    for (Object* root : rootObjects()) search.toSearch.push_back(root);
    for (const Asset* asset : content::loaded())
        if (auto* found = dynamic_cast<const Template*>(asset)) search.toSearch.push_back(&found->root);
    search.search();
    ContentSource::deleteLeftovers(
        [&](const Asset& asset) { return !dynamic_cast<const Template*>(&asset) || search.used.contains(&asset); });
}

void deleteBrokenTemplates() {
    TemplateUse search;
    for (const Asset* asset : content::loaded())
        if (auto* found = dynamic_cast<const Template*>(asset)) search.candidates.emplace(&found->root, found);
    for (Object* root : rootObjects()) search.toSearch.push_back(root);
    search.search();
    for (bool isAnyLeft = true; isAnyLeft;) { // repeated, since deleting a template can break other templates
        isAnyLeft = false;
        ContentSource::deleteLoaded([&](const Asset& asset) {
            const auto* found = dynamic_cast<const Template*>(&asset);
            // If A refers to a deleted picture and B to A, then B's reference breaks when A goes,
            // and B follows in the same round or the next. A round that selects nothing ends the
            // loop.
            const bool goes = found && !search.used.contains(found) && isBroken(found->root);
            isAnyLeft |= goes;
            return !goes;
        });
    }
}

std::vector<Object*> readObjects(std::string text, std::string file) {
    TemplateReader reader(std::move(text), std::move(file));
    reader.read();
    // After a fault the reader still owns the objects, and its destructor destroys them. Otherwise
    // take() hands them to the caller.
    if (!reader.faults().empty()) throw FormatError(joined(reader.faults(), "\n"));
    return reader.take();
}

// ---- The theme ----

namespace {

using Values = std::unordered_map<std::string, std::string>;

const Values& themeValues() {
    static auto* values = new Values;
    static uint32_t readAt = 0;
    if (readAt == content::changes()) return *values;
    readAt = content::changes();
    values->clear();
    for (std::string_view text : split(content::read("theme.txt").value_or(""), '\n')) {
        text = text.substr(0, text.find("# ")); // a comment; the "#" of a colour has no blank behind it
        size_t sign = text.find('=');
        // Splits at the first "=", so a value may contain more of them. If a name is defined
        // twice, the first line counts.
        if (sign != text.npos) values->emplace(trimmed(text.substr(0, sign)), trimmed(text.substr(sign + 1)));
    }
    return *values;
}

} // namespace

// The pointer leads into the cached map, which is cleared when the content changes, so use it at
// once and do not store it.
const std::string* themeValue(std::string_view name) {
    const auto at = themeValues().find(std::string(name));
    return at == themeValues().end() ? nullptr : &at->second;
}

Color themeColor(std::string_view name) {
    Color color;
    try {
        const std::string* value = themeValue(name);
        if (!value) throw FormatError("it is missing");
        setFromText(typeOf<Color>(), &color, *value);
    } catch (const Error& error) {
        log::error("The theme has no colour \"{0}\": {1}", name, error.what());
    }
    return color;
}

} // namespace engine
