/*
 * Collects the fields and operations that classes register, and calls operations by name.
 * Registrations form a linked list; prepare() builds the tables of a class when they are first
 * asked for, and they stay unchanged afterwards, so pointers into them remain valid.
 * Component::call finds all operations of one name through a hash table and tries them in turn,
 * and tryConverted adapts an argument whose type differs from the parameter. Nothing here takes a
 * lock, so two threads must not ask for an unprepared class at once.
 */
#include "engine/core/Class.h"

#include <algorithm>
#include <cstring>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"

namespace engine {

// Null before the constructor of any static object runs, so registrations in different sources can
// add themselves in any order.
ClassInfo* ClassInfo::first = nullptr;

uint32_t nextKindIndex() {
    static uint32_t next = 0;
    return next++;
}

// A container answers for its elements, and a record for its fields, which requires preparing that
// record first. A record that is not registered counts as holding none.
bool ClassInfo::holdsReferences(const Type& type) {
    if (!type.references) return false;
    switch (type.kind) {
        case Type::Kind::Optional:
        case Type::Kind::List:
        case Type::Kind::Map: return holdsReferences(type.element());
        case Type::Kind::Record: {
            const ClassInfo* record = type.record();
            if (!record) return false;
            record->prepare();
            // A record that contains its own type is still being prepared here, and counts as holding references.
            return !record->complete || !record->references.empty();
        }
        default: return true;
    }
}

void ClassInfo::prepare() const {
    if (prepared) return;
    auto& self = const_cast<ClassInfo&>(*this);
    // Set before the work, because a record that contains its own type leads back here. The inner
    // call then returns at once instead of recursing without end.
    self.prepared = true;
    if (const ClassInfo* from = base()) self.fields_ = from->fields();
    self.describe(self);
    // Inherited operations go behind the class's own, so that the loop below meets the derived
    // version first and drops the one it replaces.
    if (const ClassInfo* from = base()) {
        auto& inherited = from->operations();
        self.operations_.insert(self.operations_.end(), inherited.begin(), inherited.end());
    }
    // Puts operations with the same name side by side, the derived class's first. An operation of the derived class
    // replaces the base class's operation with the same name and parameter.
    std::vector<Operation> sorted;
    for (const Operation& operation : operations_) {
        // Finds the last operation with this name; at.base() is the place right behind it. For
        // example, A(int), B of the derived class and A(int), A(float) of the base class become
        // A(int), A(float), B.
        auto at = std::find_if(sorted.rbegin(), sorted.rend(), [&](auto& o) { return o.name == operation.name; });
        bool replaced = std::any_of(sorted.begin(), sorted.end(), [&](auto& o) {
            return o.name == operation.name && o.parameter == operation.parameter;
        });
        if (!replaced) sorted.insert(at == sorted.rend() ? sorted.end() : at.base(), operation);
    }
    self.operations_ = std::move(sorted);

    // The size is a power of two, so that `mask` can wrap a place around, and at least twice the
    // number of operations, so that a search for an unknown name always ends at an empty place.
    // Five operations give 16 places.
    size_t size = 4;
    while (size < operations_.size() * 2) size *= 2;
    self.index.assign(size, {0, nullptr, 0});
    self.mask = size - 1;
    for (const Operation& operation : operations_) {
        uint64_t name = operation.name.hash();
        size_t place = name & mask;
        while (index[place].first && index[place].name != name) place = (place + 1) & mask;
        // The first operation of a name takes the place and the others only raise its count, which
        // is enough because they lie side by side. The pointer goes into operations_, so the list
        // must have its final order by now.
        if (!index[place].first) self.index[place] = {name, &operation, 0};
        self.index[place].count++;
    }

    std::vector<const Field*> byOffset;
    for (const Field& field : fields_) {
        if (holdsReferences(*field.type)) self.references.push_back(&field);
        else if (field.type->plain) byOffset.push_back(&field);
        else self.values.push_back(&field);
    }
    // Joins fields that touch. Fields of 4 bytes at the offsets 8, 12 and 20 give the runs {8, 8}
    // and {20, 4}; the gap at 16 is not copied, since it may belong to a member that is not
    // registered.
    std::sort(byOffset.begin(), byOffset.end(), [](auto* a, auto* b) { return a->offset < b->offset; });
    for (const Field* field : byOffset) {
        if (!runs.empty() && runs.back().offset + runs.back().size == field->offset)
            self.runs.back().size += field->type->size;
        else self.runs.push_back({field->offset, field->type->size});
    }
    self.complete = true;
}

// `base_` points to a variable that the base class fills in when it registers, so a derived class
// may register first. Null if the base class is not registered.
const ClassInfo* ClassInfo::base() const { return base_ ? *base_ : nullptr; }

const std::vector<Field>& ClassInfo::fields() const {
    prepare();
    return fields_;
}

const Field* ClassInfo::field(Name name) const {
    for (const Field& field : fields())
        if (field.name == name) return &field;
    return nullptr;
}

const std::vector<Operation>& ClassInfo::operations() const {
    prepare();
    return operations_;
}

// Compares only hashes. An unknown name ends at an empty place, which yields null and a count of
// 0.
const Operation* ClassInfo::operations(Name name, size_t& count) const {
    if (!prepared) prepare();
    size_t place = name.hash() & mask;
    while (index[place].first && index[place].name != name.hash()) place = (place + 1) & mask;
    count = index[place].count;
    return index[place].first;
}

// Tries the derived class's operations first and stops at the first that takes the argument.
// `known` is only ever raised, so a caller can pass the same variable for several components and
// learn whether any of them has the name.
bool Component::call(Name operation, const Argument& argument, bool& known) {
    if (!kind_->info) return false;
    size_t count;
    const Operation* candidate = kind_->info->operations(operation, count);
    known |= count > 0;
    for (; count > 0; candidate++, count--)
        if (candidate->tryCall(*this, argument)) return true;
    return false;
}

bool ClassInfo::isA(const ClassInfo* other) const {
    for (const ClassInfo* info = this; info; info = info->base())
        if (info == other) return true;
    return false;
}

const std::vector<ClassInfo::Run>& ClassInfo::plainRuns() const {
    prepare();
    return runs;
}
const std::vector<const Field*>& ClassInfo::valueFields() const {
    prepare();
    return values;
}
const std::vector<const Field*>& ClassInfo::referenceFields() const {
    prepare();
    return references;
}

const ClassInfo* ClassInfo::find(std::string_view name) {
    static std::unordered_map<std::string_view, const ClassInfo*> known;
    static const ClassInfo* newest = nullptr; // the newest class in `known`
    // New classes are put at the front of the list, so the walk covers just those added since the
    // last call.
    for (const ClassInfo* info = first; info != newest; info = info->next) known.emplace(info->name(), info);
    newest = first;
    auto at = known.find(name);
    return at == known.end() ? nullptr : at->second;
}

std::vector<const ClassInfo*> ClassInfo::all() {
    std::vector<const ClassInfo*> list;
    for (const ClassInfo* info = first; info; info = info->next) list.push_back(info);
    // The list's own order depends on the order in which static objects are constructed.
    std::sort(list.begin(), list.end(), [](auto* a, auto* b) { return std::strcmp(a->name(), b->name()) < 0; });
    return list;
}

// Judges by type alone what tryConverted decides by value: an Int64 is accepted for an Int here,
// but a number that is too large is refused there. Real numbers are not accepted for whole ones.
bool Operation::canTake(const Type* given) const {
    using Kind = Type::Kind;
    if (!parameter || parameter == given) return true;
    if (!given) return false;
    auto isWhole = [](Kind kind) { return kind == Kind::Int || kind == Kind::Int64 || kind == Kind::Enum; };
    auto isReal = [](Kind kind) { return kind == Kind::Float || kind == Kind::Double; };
    const Kind wanted = parameter->kind;
    if (wanted == Kind::Reference) return given->kind == Kind::Reference;
    return isWhole(given->kind) ? isWhole(wanted) || isReal(wanted) : isReal(given->kind) && isReal(wanted);
}

bool Operation::tryConverted(Component& self, const Argument& argument) const {
    if (!argument.type) return false;

    using Kind = Type::Kind;
    Kind given = argument.type->kind, wanted = parameter->kind;
    if (given == Kind::Reference && wanted == Kind::Reference) {
        Tracked* target = static_cast<const AnyRef*>(argument.value)->target();
        // A null reference skips this search and is passed on as null. An object is replaced by
        // its first component that fits, a component by its object if the parameter accepts that.
        if (target && !parameter->fit(target)) {
            if (auto* object = dynamic_cast<Object*>(target)) {
                target = nullptr;
                for (Component& component : object->components())
                    if (parameter->fit(&component)) {
                        target = &component;
                        break;
                    }
            } else if (auto* component = dynamic_cast<Component*>(target)) {
                target = parameter->fit(&component->object());
            } else {
                target = nullptr;
            }
            if (!target) return false;
        }
        AnyRef converted;
        converted.set(target);
        call(*this, self, &converted);
        return true;
    }

    auto whole = [&](int64_t& number) {
        if (given == Kind::Int || given == Kind::Enum) number = *static_cast<const int32_t*>(argument.value);
        else if (given == Kind::Int64) number = *static_cast<const int64_t*>(argument.value);
        else return false;
        return true;
    };
    int64_t number;
    if (wanted == Kind::Float || wanted == Kind::Double) {
        double real;
        if (whole(number)) real = static_cast<double>(number);
        else if (given == Kind::Float) real = *static_cast<const float*>(argument.value);
        else if (given == Kind::Double) real = *static_cast<const double*>(argument.value);
        else return false;
        float single = static_cast<float>(real);
        call(*this, self, wanted == Kind::Float ? static_cast<const void*>(&single) : &real);
        return true;
    }
    // Refuses a number that would change when narrowed: 3'000'000'000 would become -1'294'967'296.
    if ((wanted == Kind::Int || wanted == Kind::Enum) && whole(number) && number == static_cast<int32_t>(number)) {
        int32_t narrow = static_cast<int32_t>(number);
        call(*this, self, &narrow);
        return true;
    }
    if (wanted == Kind::Int64 && whole(number)) {
        call(*this, self, &number);
        return true;
    }
    return false;
}

} // namespace engine
