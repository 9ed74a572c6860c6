/*
 * Builds a currency from its row of properties and finds currencies by reward type or by name. The
 * constructor derives a RewardKind from the row, so that rewards can show the currency, and takes
 * the REWARD_TYPE from that kind.
 */
#include "client/data/Currency.h"

#include "client/records/RewardInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static std::string nameOfGrade(const RewardInfo& reward) {
    return format("TextCommonEtc_{0}_{1}", enumText(reward.reward), reward.value0);
}

// For a currency with grades, value0 holds the grade, so the amount is read from value1 and the
// title is built from the grade.
static RewardKindRow kindOf(const CurrencyRow& row) {
    return {.name = row.name,
            .icon = row.icon,
            .picture = row.picture,
            .amount = row.hasGrades ? RewardAmount::Value1 : RewardAmount::Value0,
            .title = row.hasGrades ? RewardText(nameOfGrade) : RewardText()};
}

// The order matters: kind reads the finished row through *this, and type reads kind.
Currency::Currency(CurrencyRow row)
    : CurrencyRow(std::move(row)),
      kind(kindOf(*this)),
      type(kind.type),
      priceType(addMember<PRICE_TYPE>(price.empty() ? name : price)) {}

const Currency* Currency::of(REWARD_TYPE type) {
    for (const Currency* one : all())
        if (one->type == type) return one;
    return nullptr;
}

const Currency* Currency::named(std::string_view name) {
    // An empty name has to be caught first, because it would match a currency whose price is
    // empty.
    for (const Currency* one : name.empty() ? std::vector<Currency*>() : all())
        if (equalsIgnoringCase(one->name, name) || equalsIgnoringCase(one->price, name)) return one;
    return nullptr;
}

std::string Currency::text(int grade) const {
    return localized(grade > 0 ? format("TextCommonEtc_{0}_{1}", name, grade) : "TextCommonEtc_" + name);
}

} // namespace game
