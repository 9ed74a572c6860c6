#include "client/records/PackageItem.h"

#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "engine/base/Format.h"

namespace game {

// Copies a field from the record of a package to the record of an item or rune, or back. Packages store enumerations as
// text, which is converted.
static void copyField(const Field& from, const void* value, const Field& to, void* target) {
    if (from.type == to.type) return to.type->copy(target, value);
    if (from.type->kind == Type::Kind::Enum) {
        *static_cast<std::string*>(target) = from.type->members().nameOf(*static_cast<const int32_t*>(value));
        return;
    }
    const EnumTable& members = to.type->members();
    const auto& name = *static_cast<const std::string*>(value);
    if (name.empty()) return;
    const auto member = members.nameOrNumber(name);
    if (!member) throw FormatError(format("\"{0}\" is no {1}", name, members.name()));
    *static_cast<int32_t*>(target) = *member;
}

// Returns a new record of the type To, with copies of all fields that both types have.
template <class To, class From>
static Shared<To> converted(const From& from) {
    auto to = make<To>();
    for (auto& field : registered<To>->fields())
        if (auto* source = registered<From>->field(field.name))
            copyField(*source, source->in(&from), field, field.in(to.get()));
    return to;
}

Shared<NewItemInformation> ToItemInfo(const ShopPackageItemInformation& info) {
    return converted<NewItemInformation>(info);
}
Shared<RuneInformation> ToRuneInfo(const ShopPackageItemInformation& info) { return converted<RuneInformation>(info); }
Shared<GrinderInformation> ToGrinderInfo(const ShopPackageItemInformation& info) {
    return converted<GrinderInformation>(info);
}
Shared<ShopPackageItemInformation> ToPackage(const NewItemInformation& item) {
    return converted<ShopPackageItemInformation>(item);
}
Shared<ShopPackageItemInformation> ToPackage(const RuneInformation& rune) {
    return converted<ShopPackageItemInformation>(rune);
}

} // namespace game
