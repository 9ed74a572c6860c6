#include "client/records/PackageItem.h"

#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"

namespace game {

template <class Record>
static Shared<Record> common(const ShopPackageItemInformation& info) {
    auto record = make<Record>();
    record->id = info.id;
    record->level = info.level;
    record->exp = info.exp;
    record->star_rate = info.star_rate;
    record->bNewItem = info.bNewItem;
    return record;
}

template <class T>
static void read(T& value, const std::string& name) {
    if (!name.empty()) value = toEnum<T>(name);
}

Shared<NewItemInformation> ToItemInfo(const ShopPackageItemInformation& info) {
    auto item = common<NewItemInformation>(info);
    read(item->grade, info.grade);
    read(item->itemType, info.itemType);
    read(item->set_type, info.set_type);
    read(item->main_stat, info.main_stat);
    item->main_level = info.main_level;
    item->main_value = info.main_value;
    read(item->opt1_stat, info.opt1_stat);
    item->opt1_level = info.opt1_level;
    item->opt1_value = info.opt1_value;
    item->opt1_value_01 = info.opt1_value_01;
    read(item->opt2_stat, info.opt2_stat);
    item->opt2_level = info.opt2_level;
    item->opt2_value = info.opt2_value;
    item->opt2_value_01 = info.opt2_value_01;
    read(item->opt3_stat, info.opt3_stat);
    item->opt3_level = info.opt3_level;
    item->opt3_value = info.opt3_value;
    item->opt3_value_01 = info.opt3_value_01;
    read(item->opt4_stat, info.opt4_stat);
    item->opt4_level = info.opt4_level;
    item->opt4_value = info.opt4_value;
    item->opt4_value_01 = info.opt4_value_01;
    return item;
}

Shared<RuneInformation> ToRuneInfo(const ShopPackageItemInformation& info) {
    auto rune = common<RuneInformation>(info);
    read(rune->grade, info.grade);
    read(rune->itemType, info.itemType);
    read(rune->main_stat, info.main_stat);
    rune->main_value = info.main_value;
    read(rune->opt1_stat, info.opt1_stat);
    rune->opt1_value = info.opt1_value;
    read(rune->opt2_stat, info.opt2_stat);
    rune->opt2_value = info.opt2_value;
    read(rune->opt3_stat, info.opt3_stat);
    rune->opt3_value = info.opt3_value;
    read(rune->opt4_stat, info.opt4_stat);
    rune->opt4_value = info.opt4_value;
    return rune;
}

Shared<GrinderInformation> ToGrinderInfo(const ShopPackageItemInformation& info) {
    auto grinder = common<GrinderInformation>(info);
    read(grinder->grade, info.grade);
    read(grinder->set_type, info.set_type);
    return grinder;
}

// ---- And back ----

template <class Record>
static Shared<ShopPackageItemInformation> packed(const Record& record) {
    auto info = make<ShopPackageItemInformation>();
    info->id = record.id;
    info->level = record.level;
    info->exp = record.exp;
    info->star_rate = record.star_rate;
    info->grade = enumText(record.grade);
    info->itemType = enumText(record.itemType);
    info->main_stat = enumText(record.main_stat);
    info->main_value = record.main_value;
    info->opt1_stat = enumText(record.opt1_stat);
    info->opt1_value = record.opt1_value;
    info->opt2_stat = enumText(record.opt2_stat);
    info->opt2_value = record.opt2_value;
    info->opt3_stat = enumText(record.opt3_stat);
    info->opt3_value = record.opt3_value;
    info->opt4_stat = enumText(record.opt4_stat);
    info->opt4_value = record.opt4_value;
    return info;
}

Shared<ShopPackageItemInformation> ToPackage(const NewItemInformation& item) {
    auto info = packed(item);
    info->set_type = enumText(item.set_type);
    info->main_level = item.main_level;
    info->opt1_level = item.opt1_level;
    info->opt2_level = item.opt2_level;
    info->opt3_level = item.opt3_level;
    info->opt4_level = item.opt4_level;
    return info;
}
Shared<ShopPackageItemInformation> ToPackage(const RuneInformation& rune) { return packed(rune); }

} // namespace game
