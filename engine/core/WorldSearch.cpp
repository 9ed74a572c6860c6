// How objects and components are found: by name, tag, path or class.
#include <utility>

#include "engine/core/WorldState.h"

namespace engine {

using namespace inner;

void Object::setName(std::string name) {
    if (name == name_) return;
    if (named_) {
        removeSorted(state().named[name_], *this);
        named_ = false;
        state().unnamed.push_back(this);
    }
    name_ = std::move(name);
}

void Object::setTag(Name tag) {
    if (tag == tag_) return;
    if (!inert_) {
        if (!tag_.empty()) removeSorted(*state().tagged[tag_.hash()], *this);
        if (!tag.empty()) {
            auto& list = state().tagged[tag.hash()];
            if (!list) list = std::make_unique<ObjectList>();
            addSorted(*list, *this);
        }
    }
    tag_ = tag;
}

AgeWalk<Object> objectsWithTag(Name tag) {
    auto at = state().tagged.find(tag.hash());
    return AgeWalk<Object>(at == state().tagged.end() ? nullptr : at->second.get());
}

const std::vector<Component*>& detail::listOfClass(bool (*isOfClass)(Component&)) {
    ClassList& list = *classLists().emplace_back(std::make_unique<ClassList>());
    list.isOfClass = isOfClass;
    auto search = [&](auto& self, Object& object) -> void {
        for (Component& component : object.components())
            if (isOfClass(component)) addSorted(list.components, component);
        for (Object& child : object.children()) self(self, child);
    };
    for (Object* root : state().roots) search(search, *root);
    return list.components;
}

std::string World::holderOf(const void* address) {
    std::string holder;
    ObjectList all = state().roots;
    all.insert(all.end(), state().dead.begin(), state().dead.end());
    auto search = [&](auto& self, const Object& object) -> void {
        for (Component* component : object.components_) {
            auto offset = static_cast<const char*>(address) - reinterpret_cast<const char*>(component);
            if (offset < 0 || offset >= static_cast<std::ptrdiff_t>(component->kind().size)) continue;
            holder = component->className();
            if (const ClassInfo* info = component->kind().info)
                for (const Field& field : info->fields())
                    if (offset >= field.offset && offset < field.offset + field.type->size)
                        holder += "." + std::string(field.name.text());
            holder += " on \"" + object.path() + "\"";
        }
        for (const Object* child : object.children_) self(self, *child);
    };
    for (const Object* object : all) search(search, *object);
    return holder;
}

Object* objectWithTag(Name tag) {
    for (Object& object : objectsWithTag(tag)) return &object;
    return nullptr;
}

const std::vector<Object*>& World::objectsNamed(std::string_view name) {
    State& s = state();
    for (Object* object : std::exchange(s.unnamed, {})) {
        object->named_ = true;
        addSorted(s.named[object->name_], *object);
    }
    static const ObjectList none;
    auto at = s.named.find(std::string(name));
    return at == s.named.end() ? none : at->second;
}

void World::addRoot(Object& object) { state().roots.push_back(&object); }
void World::removeRoot(Object& object) { std::erase(state().roots, &object); }

Object* findObject(std::string_view name, const Object* except) {
    for (Object* object : World::objectsNamed(name))
        if (object->isActive() && object != except) return object;
    return nullptr;
}

std::vector<Object*> findObjects(std::string_view name) {
    ObjectList found;
    for (Object* object : World::objectsNamed(name))
        if (object->isActive()) found.push_back(object);
    return found;
}

Object* findPath(std::string_view path) {
    while (path.ends_with('/')) path.remove_suffix(1);
    size_t end = path.find('/');
    Object* first = findObject(path.substr(0, end));
    return first && end != std::string_view::npos ? first->findPath(path.substr(end + 1)) : first;
}

std::vector<Object*> rootObjects() {
    ObjectList roots;
    for (bool kept : {false, true})
        for (Object* root : state().roots)
            if (root->isKept() == kept && !root->isGone()) roots.push_back(root);
    return roots;
}

std::vector<Object*> activeObjects() {
    ObjectList all;
    auto add = [&](auto& self, Object& object) -> void {
        all.push_back(&object);
        for (Object& child : object.children())
            if (child.isActive()) self(self, child);
    };
    for (Object* root : rootObjects())
        if (root->isActive()) add(add, *root);
    return all;
}

static std::vector<std::string>& layers() {
    static std::vector<std::string> names{"Default"};
    return names;
}

int layerNumber(std::string_view name) {
    auto& names = layers();
    auto at = std::find(names.begin(), names.end(), name);
    if (at != names.end()) return static_cast<int>(at - names.begin());
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

std::string layerName(int layer) {
    auto& names = layers();
    return layer >= 0 && layer < static_cast<int>(names.size()) ? names[static_cast<size_t>(layer)] : std::string();
}

} // namespace engine
