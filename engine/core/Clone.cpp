/*
 * Copies trees of objects in three steps. copyTree creates the objects and components and notes
 * each copy in the `copy_` of its source; bind then uses these notes to turn references within the
 * tree towards the copies; at last the notes are cleared and the copy is woken, which may run
 * hooks that clone again. The counters shared by all Cloners limit such nested cloning. The clone
 * functions at the end differ in what they set before waking and in the parent they pass.
 */
#include "engine/base/Log.h"
#include "engine/core/Event.h"
#include "engine/core/StartPass.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

// Copies trees of objects. Hooks are called only after the whole tree has been copied.
struct Cloner {
    // Only these need the second pass with bind.
    std::vector<Component*> copiesWithReferences;
    // Together with sourceComponents, the list of those whose `copy_` has to be cleared.
    std::vector<const Object*> sources;
    std::vector<Component*> sourceComponents;

    // If a component clones its own object in onCreated or onStarted, each copy clones itself again, without end. These
    // limits stop this with an error; real content never reaches them. maxDepth is the longest chain of copies in which
    // each copy is made by a hook of the previous one.
    static constexpr int maxDepth = 100;
    static constexpr size_t maxObjects = 20'000; // objects cloned in one frame by hooks of new objects
    static inline int nested = 0;
    static inline uint32_t frame = 0;
    static inline size_t objects = 0;

    static bool isMadeByHook() { return nested + startPass > 0; }
    static void checkLimit(const Object& source) {
        if (!isMadeByHook()) return;
        if (frame != frameNumber()) {
            frame = frameNumber();
            objects = 0;
        }
        if (nested + startPass > maxDepth) objects = maxObjects; // refuses this and all further copies in this frame
        // Checked before copying, so the last tree may exceed the limit: at 19'999 objects a tree
        // of 500 is still copied, and the next is refused.
        if (objects >= maxObjects)
            throw Error(format("\"{0}\" is cloned without end: a component clones its own object", source.name_));
    }
    template <class... Parent>
    static void wake(Object& copy, Parent... parent) {
        // The destructor lowers the count even if a hook throws; otherwise later clones would
        // count as made by hooks.
        struct Level {
            Level() { nested++; }
            ~Level() { nested--; }
        } level;
        World::wake(copy, parent...);
    }

    // Copies registered fields only; other members keep what the constructor gave them. References
    // still point to the source's targets afterwards, until bind changes them.
    static void copyFields(const ClassInfo& info, const void* from, void* to) {
        for (auto& run : info.plainRuns())
            __builtin_memcpy(static_cast<char*>(to) + run.offset, static_cast<const char*>(from) + run.offset,
                             run.size);
        for (auto* field : info.valueFields()) field->type->copy(field->in(to), field->in(from));
        for (auto* field : info.referenceFields()) field->type->copy(field->in(to), field->in(from));
    }

    Object& copyTree(const Object& from, Object* parent) {
        auto* to = new Object(from.name_);
        to->inert_ = true;
        to->tag_ = from.tag_;
        to->layer_ = from.layer_;
        to->shown_ = from.shown_;
        to->transform_.position_ = from.transform_.position_;
        to->transform_.rotation_ = from.transform_.rotation_;
        to->transform_.scale_ = from.transform_.scale_;
        to->parent_ = parent;
        if (parent) parent->children_.push_back(to);
        // Serves as the map from source to copy, so bind needs no search.
        const_cast<Object&>(from).copy_ = to;
        sources.push_back(&from);

        to->components_.reserve(from.components_.size());
        for (Component& component : from.components()) {
            const ClassInfo* info = component.kind().info;
            // A component that is skipped here gets no `copy_`, so references to it in the clone
            // keep pointing to the original.
            if (!info || !info->create) {
                log::error("A component on \"{0}\" cannot be cloned: its class is not registered", from.name_);
                continue;
            }
            Component* copy = info->create();
            copyFields(*info, &component, copy);
            copy->object_ = to;
            copy->kind_ = component.kind_;
            copy->enabled_ = component.enabled_;
            to->components_.push_back(copy);
            component.copy_ = copy;
            sourceComponents.push_back(&component);
            if (!info->referenceFields().empty()) copiesWithReferences.push_back(copy);
        }
        to->children_.reserve(from.children_.size());
        for (Object& child : from.children()) copyTree(child, to);
        return *to;
    }

    // If a reference in `value` points to an object or component that has been copied, makes it point to the copy.
    static void bind(const Type& type, void* value) {
        switch (type.kind) {
            case Type::Kind::Reference: {
                auto* reference = static_cast<AnyRef*>(value);
                Tracked* target = reference->target();
                // Assets are shared, not cloned, so the reference stays as it is.
                if (!target || type.target == Type::Target::Asset) return;
                if (type.target == Type::Target::Object) bindObject(*reference, *static_cast<Object*>(target));
                else if (auto* component = dynamic_cast<Component*>(target)) bindComponent(*reference, *component);
                else if (auto* object = dynamic_cast<Object*>(target)) bindObject(*reference, *object);
                return;
            }
            // Both the component that a binding calls and its argument can lie within the tree.
            // The argument may be any tracked object, so it is bound as the most general
            // reference.
            case Type::Kind::Event:
                for (auto& binding : static_cast<Event*>(value)->bindings) {
                    if (Component* target = binding.target.get()) bindComponent(binding.target, *target);
                    if (binding.hasArgument) bind(typeOf<Ref<Tracked>>(), &binding.argument);
                }
                return;
            case Type::Kind::Optional:
                if (void* content = type.content(value)) bind(type.element(), content);
                return;
            case Type::Kind::List:
            case Type::Kind::Map:
                // Saves walking through long lists of plain values.
                if (!type.element().references) return;
                for (size_t i = 0, count = type.count(value); i < count; i++) bind(type.element(), type.item(value, i));
                return;
            case Type::Kind::Record:
                if (const ClassInfo* info = type.record())
                    for (auto* field : info->referenceFields()) bind(*field->type, field->in(value));
                return;
            default: return;
        }
    }
    // Without a `copy_`, the target lies outside the cloned tree, and the clone shares it with the
    // source.
    static void bindObject(AnyRef& reference, const Object& target) {
        if (target.copy_) reference.set(target.copy_);
    }
    static void bindComponent(AnyRef& reference, const Component& target) {
        if (target.copy_) reference.set(target.copy_);
    }

    static Object& copy(const Object& source) {
        if (!World::isRunning()) throw Error("No object can be made because the application is quitting");
        checkLimit(source);
        Cloner cloner;
        Object& root = cloner.copyTree(source, nullptr);
        // Has to wait for the whole tree: a component may refer to an object that copyTree reaches
        // later and that has no copy until then.
        for (Component* component : cloner.copiesWithReferences)
            for (auto* field : component->kind().info->referenceFields()) bind(*field->type, field->in(component));
        // Has to happen before any hook runs. With an old `copy_` left in A, a later clone of B
        // that refers to A would point to A's earlier copy.
        for (const Object* object : cloner.sources) const_cast<Object*>(object)->copy_ = nullptr;
        for (Component* component : cloner.sourceComponents) component->copy_ = nullptr;
        // Counts the objects of the whole tree, not just the root, and only for clones made during
        // hooks.
        if (isMadeByHook()) objects += cloner.sources.size();
        root.name_ += "(Clone)";
        return root;
    }

    // Leaves out bind, so all references keep their targets, even those to the source's own
    // object. Unlike copyTree, which logs and skips a class that is not registered, this throws.
    static Component& copyComponent(const Component& source, Object& to) {
        const ClassInfo* info = source.kind().info;
        if (!info || !info->create) throw ArgumentError("A component whose class is not registered cannot be copied");
        Component* copy = info->create();
        copyFields(*info, &source, copy);
        copy->enabled_ = source.enabled_;
        to.attach(*copy, source.kind());
        return *copy;
    }
};

// Keeps the source's name, without "(Clone)". With a null parent the copy is returned without
// being woken. The wake here does not raise `nested`, unlike that of the clone functions below.
Object& cloneTemplate(const Object& source, Object* parent) {
    Object& copy = Cloner::copy(source);
    copy.setName(source.name());
    if (parent) World::wake(copy, parent);
    return copy;
}

Object& clone(const Object& source) {
    Object& copy = Cloner::copy(source);
    Cloner::wake(copy);
    return copy;
}

Object& clone(const Object& source, Vector3 position, Quaternion rotation) {
    Object& copy = Cloner::copy(source);
    // Set before waking, so that hooks called by it already find the copy in its place.
    copy.transform().setLocalPosition(position);
    copy.transform().setLocalRotation(rotation);
    Cloner::wake(copy);
    return copy;
}

Object& clone(const Object& source, Object& parent) {
    Object& copy = Cloner::copy(source);
    // The copy has no parent until now; it is passed along with the waking.
    Cloner::wake(copy, &parent);
    return copy;
}

Object& cloneBeside(const Object& source) {
    Object& copy = Cloner::copy(source);
    Cloner::wake(copy, source.parent());
    return copy;
}

Component& copyComponent(const Component& source, Object& to) { return Cloner::copyComponent(source, to); }

// A static variable only so that the reset is registered at program start; the comma expression
// supplies its value. Setting the count to zero also lifts a refusal that checkLimit has imposed
// for the frame.
[[maybe_unused]] static const bool forgetful = (World::addReset([] { Cloner::objects = 0; }), true);

} // namespace engine
