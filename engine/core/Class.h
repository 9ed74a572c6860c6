#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

#include "engine/core/Name.h"
#include "engine/core/Type.h"

namespace engine {

template <class T>
class Task;

// The hooks of components, see Component.h. A hook is called only on components whose class overrides it.
enum class Hook : uint8_t {
    Created,
    Enabled,
    Started,
    PhysicsStep,
    Frame,
    Animate,
    LateFrame,
    RootMotion,
    Contact,
    Disabled,
    Destroyed,
    SceneLoaded,
    Paused,
    Focused,
    count
};

struct ComponentKind {
    uint32_t index;
    uint32_t hooks; // one bit for each Hook
    uint32_t size;
    const ClassInfo* info; // null: the class is not registered
    bool has(Hook hook) const { return hooks >> static_cast<int>(hook) & 1; }
};
template <class T>
const ComponentKind& kindOf();
uint32_t nextKindIndex();

struct Field {
    Name name;
    const Type* type;
    uint32_t offset;
    void* in(void* owner) const { return static_cast<char*>(owner) + offset; }
    const void* in(const void* owner) const { return static_cast<const char*>(owner) + offset; }
};

// An argument for an operation. Operations are methods that can be called by name.
struct Argument {
    const Type* type = nullptr; // null: no value
    const void* value = nullptr;

    template <class T>
    static Argument of(const T& value) {
        return {&typeOf<T>(), &value};
    }
};

struct Operation {
    Name name;
    const Type* parameter = nullptr; // null: the operation has no parameter and ignores an argument
    void (*call)(const Operation&, Component& self, const void* argument) = nullptr;
    alignas(8) std::byte method[16] = {};

    // Calls the operation, or returns false if the argument does not fit. Integers are converted to floats, objects to
    // their component of the required class, and components to their object.
    bool tryCall(Component& self, const Argument& argument) const {
        if (parameter && parameter != argument.type) return tryConverted(self, argument);
        call(*this, self, argument.value);
        return true;
    }

    // Whether the operation may accept a value of this type (null: no value). tryCall can still refuse the value, for
    // example an object that lacks the required component.
    bool canTake(const Type* given) const;

private:
    bool tryConverted(Component& self, const Argument& argument) const;
};

// The registered fields and operations of a class. The fields are in declared order, after those of the base class.
class ClassInfo {
public:
    const char* name() const { return name_; }
    const ClassInfo* base() const;
    const std::vector<Field>& fields() const;
    const Field* field(Name name) const;
    // Returns the first operation with this name, or null. All `count` operations with this name follow each other in
    // memory, beginning with those of the derived class.
    const Operation* operations(Name name, size_t& count) const;
    const std::vector<Operation>& operations() const;
    bool isA(const ClassInfo* other) const;

    const ComponentKind* (*kind)() = nullptr; // null for records
    Component* (*create)() = nullptr; // null for records, and for components without a default constructor

    // All fields, in three groups that are cloned in different ways.
    struct Run { // neighbouring fields that are copied as bytes
        uint32_t offset, size;
    };
    const std::vector<Run>& plainRuns() const;
    const std::vector<const Field*>& valueFields() const; // copied with Type::copy
    const std::vector<const Field*>& referenceFields() const; // copied, and then made to point into the clone

    static const ClassInfo* find(std::string_view name); // case-sensitive
    static std::vector<const ClassInfo*> all();

private:
    template <class T>
    friend class ClassBuilder;
    template <class Class, class Base>
    friend class Registration;

    void prepare() const;
    static bool holdsReferences(const Type& type);

    const char* name_ = "";
    const ClassInfo* const* base_ = nullptr;
    void (*describe)(ClassInfo&) = nullptr;
    ClassInfo* next = nullptr;
    static ClassInfo* first;

    bool prepared = false, complete = false;
    std::vector<Field> fields_;
    std::vector<Operation> operations_;
    struct Named {
        uint64_t name;
        const Operation* first;
        size_t count;
    };
    std::vector<Named> index; // hash table by operation name
    size_t mask = 0; // size of the table minus one
    std::vector<Run> runs;
    std::vector<const Field*> values, references;
};

struct NoBase {};

// Adds fields and operations to a ClassInfo. FIELDS and OPERATIONS (below) call it.
template <class T>
class ClassBuilder {
public:
    explicit ClassBuilder(ClassInfo& info) : info(info) {}

    template <class Owner, class F>
    ClassBuilder& field(const char* name, F Owner::* member) {
        alignas(T) static std::byte place[sizeof(T)];
        auto* dummy = reinterpret_cast<T*>(place);
        auto offset = reinterpret_cast<std::byte*>(&(dummy->*member)) - place;
        info.fields_.push_back({Name(std::string_view(name)), &typeOf<F>(), static_cast<uint32_t>(offset)});
        return *this;
    }

    // Registers a part of a member as a field of its own, for example the alpha of a colour.
    template <class Owner, class M, class F>
    ClassBuilder& field(const char* name, M Owner::* member, F M::* part) {
        alignas(T) static std::byte place[sizeof(T)];
        auto* dummy = reinterpret_cast<T*>(place);
        auto offset = reinterpret_cast<std::byte*>(&(dummy->*member.*part)) - place;
        info.fields_.push_back({Name(std::string_view(name)), &typeOf<F>(), static_cast<uint32_t>(offset)});
        return *this;
    }

    template <class Owner, class R>
    ClassBuilder& operation(const char* name, R (Owner::*method)()) {
        Operation& operation = add(name, method);
        operation.call = [](const Operation& self, Component& on, const void*) {
            R (Owner::*method)();
            __builtin_memcpy(&method, self.method, sizeof(method));
            finish<R>(on, [&]() -> R { return (static_cast<T&>(on).*method)(); });
        };
        return *this;
    }
    template <class Owner, class R, class A>
    ClassBuilder& operation(const char* name, R (Owner::*method)(A)) {
        // Arguments that are objects or components, as in OnToggle(Toggle& toggle), are passed as a Ref.
        using Value = std::remove_cv_t<std::remove_pointer_t<std::remove_cvref_t<A>>>;
        constexpr bool isTracked = std::is_base_of_v<Tracked, Value>;
        using Parameter = std::conditional_t<isTracked, Ref<Value>, std::remove_cvref_t<A>>;
        Operation& operation = add(name, method);
        operation.parameter = &typeOf<Parameter>();
        operation.call = [](const Operation& self, Component& on, const void* argument) {
            R (Owner::*method)(A);
            __builtin_memcpy(&method, self.method, sizeof(method));
            const auto& value = *static_cast<const Parameter*>(argument);
            finish<R>(on, [&]() -> R {
                if constexpr (!isTracked) return (static_cast<T&>(on).*method)(value);
                else if constexpr (std::is_pointer_v<std::remove_reference_t<A>>)
                    return (static_cast<T&>(on).*method)(value.get());
                else return (static_cast<T&>(on).*method)(*value);
            });
        };
        return *this;
    }

private:
    template <class M>
    Operation& add(const char* name, M method) {
        static_assert(sizeof(method) <= sizeof(Operation::method));
        Operation& operation = info.operations_.emplace_back();
        operation.name = Name(std::string_view(name));
        __builtin_memcpy(operation.method, &method, sizeof(method));
        return operation;
    }
    template <class R, class F>
    static void finish(Component& on, F&& call) {
        if constexpr (requires { typename R::IsTask; }) startCalled(on, call());
        else (void)call();
    }

    ClassInfo& info;
};

template <class Class, class Base>
class Registration {
public:
    Registration(const char* name, void (*describe)(ClassInfo&)) {
        info.name_ = name;
        info.describe = describe;
        if constexpr (!std::is_same_v<Base, NoBase>) info.base_ = &registered<Base>;
        if constexpr (std::is_base_of_v<Component, Class>) {
            info.kind = [] { return &kindOf<Class>(); };
            if constexpr (std::is_default_constructible_v<Class>)
                info.create = []() -> Component* { return new Class(); };
        }
        info.next = ClassInfo::first;
        ClassInfo::first = &info;
        registered<Class> = &info;
    }

private:
    ClassInfo info;
};

} // namespace engine

// At the end of its source, a class lists the fields and operations that can be reached by name:
//
//     REGISTER(HeroSlot, Component) {
//         FIELDS(icon, levelLabel, maximum);
//         OPERATIONS(OnClick, SetTarget);
//     }
//
// RECORD(UserInfo) { FIELDS(...); } registers a plain record, RECORD_FROM(HeroRecord, BaseRecord) one that extends
// another. OVERLOAD(SetTarget, void, const HitInfo&) registers one version of an overloaded operation.
#define REGISTER(Class, Base) ENGINE_REGISTER_(Class, Base, __COUNTER__)
#define RECORD(Class) ENGINE_REGISTER_(Class, engine::NoBase, __COUNTER__)
#define RECORD_FROM(Class, Base) ENGINE_REGISTER_(Class, Base, __COUNTER__)
#define ENGINE_REGISTER_(Class, Base, N) ENGINE_REGISTER_N_(Class, Base, N)
#define ENGINE_REGISTER_N_(Class, Base, N)                                                  \
    namespace {                                                                             \
    struct Description##N {                                                                 \
        using Self = Class;                                                                 \
        static void run(engine::ClassBuilder<Class>& to);                                   \
        static void start(engine::ClassInfo& info) {                                        \
            engine::ClassBuilder<Class> builder(info);                                      \
            run(builder);                                                                   \
        }                                                                                   \
    };                                                                                      \
    const engine::Registration<Class, Base> registration##N(#Class, Description##N::start); \
    }                                                                                       \
    void Description##N::run([[maybe_unused]] engine::ClassBuilder<Class>& to)

#define FIELDS(...) ENGINE_EACH_(ENGINE_FIELD_, __VA_ARGS__)
#define OPERATIONS(...) ENGINE_EACH_(ENGINE_OPERATION_, __VA_ARGS__)
#define OVERLOAD(name, Result, ...) to.operation(#name, static_cast<Result (Self::*)(__VA_ARGS__)>(&Self::name))
#define ENGINE_FIELD_(name) to.field(#name, &Self::name);
#define ENGINE_OPERATION_(name) to.operation(#name, &Self::name);

#define ENGINE_PARENTHESES_ ()
#define ENGINE_EXPAND_(...) ENGINE_EXPAND3_(ENGINE_EXPAND3_(ENGINE_EXPAND3_(ENGINE_EXPAND3_(__VA_ARGS__))))
#define ENGINE_EXPAND3_(...) ENGINE_EXPAND2_(ENGINE_EXPAND2_(ENGINE_EXPAND2_(ENGINE_EXPAND2_(__VA_ARGS__))))
#define ENGINE_EXPAND2_(...) ENGINE_EXPAND1_(ENGINE_EXPAND1_(ENGINE_EXPAND1_(ENGINE_EXPAND1_(__VA_ARGS__))))
#define ENGINE_EXPAND1_(...) __VA_ARGS__
#define ENGINE_EACH_(what, ...) __VA_OPT__(ENGINE_EXPAND_(ENGINE_EACH_STEP_(what, __VA_ARGS__)))
#define ENGINE_EACH_STEP_(what, one, ...) \
    what(one) __VA_OPT__(ENGINE_EACH_AGAIN_ ENGINE_PARENTHESES_(what, __VA_ARGS__))
#define ENGINE_EACH_AGAIN_() ENGINE_EACH_STEP_
