#include "client/data/RewardKind.h"

#include <algorithm>

#include "client/records/RewardInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

RewardKind::RewardKind(RewardKindRow row) : RewardKindRow(std::move(row)), type(addMember<REWARD_TYPE>(name)) {}

const RewardKind& RewardKind::of(REWARD_TYPE type) {
    for (const RewardKind* one : all())
        if (one->type == type) return *one;
    return *find("NONE");
}

std::string RewardKind::Icon(const RewardInfo& reward, bool isMail) const {
    const std::string special = isMail ? iconInMail(reward) : "";
    return special.empty() ? icon(reward) : special;
}

int RewardKind::Amount(const RewardInfo& reward) const {
    switch (amount) {
        case RewardAmount::Value0: return toInt(reward.value0);
        case RewardAmount::Value1: return toInt(reward.value1);
        case RewardAmount::Minutes: return toInt(reward.value0) / 60;
        case RewardAmount::One: return 1;
        case RewardAmount::Nothing: break;
    }
    return 0;
}

// ---- Texts ----

static std::string orElse(std::string text, std::string other) { return text.empty() ? std::move(other) : text; }

std::string RewardKind::Name(const RewardInfo& reward) const {
    return localized(orElse(title(reward), "TextCommonEtc_" + name));
}
std::string RewardKind::Content(const RewardInfo& reward) const {
    return localized(orElse(content(reward), orElse(title(reward), "TextCommonEtc_" + name) + "_Content"));
}

static std::string durationText(const std::string& minutes) {
    const std::string key = "Text_EXP2X_" + minutes;
    return Localization::has(key) ? localized(key) : localized("Text_Exp2x_Day", toIntOr(minutes, 0) / 1440);
}

static std::string countText(const std::string& count) {
    const int number = toIntOr(count, -1);
    return number < 0 ? count : format("{0:N0}", number);
}

std::string RewardKind::AmountText(const RewardInfo& reward) const {
    const std::string& value = amount == RewardAmount::Value1 ? reward.value1 : reward.value0;
    if (value.empty() || value == "0") return {};
    return amount == RewardAmount::Minutes ? durationText(value) : isCounted() ? countText(value) : "";
}

std::string RewardKind::Line(RewardInfo reward) const {
    if (reward.value2.empty()) {
        const bool isOne = !isCounted() && amount != RewardAmount::Minutes;
        reward.value2 = isOne ? "1" : amount == RewardAmount::Value1 ? reward.value1 : reward.value0;
    }
    if (isCounted()) reward.value2 = countText(reward.value2);
    const std::string key = "Text_RewardInfo_" + name;
    if (!Localization::has(key) && Localization::has("TextCommonEtc_" + name))
        return isCounted() ? format("{0} x{1}", Name(reward), reward.value2) : Name(reward);
    return formatLeniently(localized(key), values ? values(reward) : std::vector<FormatValue>{reward.value2});
}

std::vector<RewardInfo> summedUp(const std::vector<RewardInfo>& rewards) {
    std::vector<RewardInfo> sums;
    for (auto& reward : rewards) {
        if (reward.reward == REWARD_TYPE::NONE) continue;
        const RewardKind& kind = RewardKind::of(reward.reward);
        const bool hasGrade = kind.amount == RewardAmount::Value1;
        const auto same = std::ranges::find_if(sums, [&](auto& sum) {
            return kind.isCounted() && sum.reward == reward.reward && (!hasGrade || sum.value0 == reward.value0);
        });
        if (same == sums.end()) {
            sums.push_back(reward);
            continue;
        }
        std::string RewardInfo::* const amount = hasGrade ? &RewardInfo::value1 : &RewardInfo::value0;
        (*same).*amount = std::to_string(toIntOr((*same).*amount, 0) + toIntOr(reward.*amount, 0));
    }
    return sums;
}

} // namespace game
