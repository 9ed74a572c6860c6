#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Registered.h"

namespace engine {
class FormatValue;
}

namespace game {

struct RewardInfo;
struct RewardInformation;
class UserDataManager;

// A text of a reward: either the same for all rewards of a kind, or computed from the reward by a function.
class RewardText {
public:
    RewardText() = default;
    RewardText(const char* text) : text(text) {}
    RewardText(std::string text) : text(std::move(text)) {}
    RewardText(std::string (*compute)(const RewardInfo&)) : compute(compute) {}

    std::string operator()(const RewardInfo& reward) const { return compute ? compute(reward) : text; }

private:
    std::string text;
    std::string (*compute)(const RewardInfo&) = nullptr;
};

enum class RewardAmount {
    Value0,
    Value1,
    Minutes, // value0 is a time in minutes
    One,
    Nothing, // no amount: value0 has another meaning
};

enum class RewardPopup { Text, Hero, ItemBox, RuneBox };

// The table and column that must contain value0 of a reward, or value1 if isValue1 is set. "./play tables" reports
// missing rows.
struct RewardReference {
    const char *table = nullptr, *key = nullptr;
    bool isValue1 = false;
};

// Describes a kind of reward. There is one row for each member of REWARD_TYPE.
struct RewardKindRow {
    std::string name; // a member of REWARD_TYPE, as written in tables, mails and server answers

    RewardText icon; // a texture, such as "etc/exp2x"
    // The icon in mails. If empty, mails show `icon`.
    RewardText iconInMail;
    RewardText picture; // a larger sprite for lists, in the atlas RewardIcon_Atlas; if empty, `icon` is shown
    RewardAmount amount = RewardAmount::Value0;
    int (*stars)(const RewardInfo& reward) = nullptr;

    // Localisation keys. They can be empty: the title of GOLD is then TextCommonEtc_GOLD, and the content is
    // TextCommonEtc_GOLD_Content.
    RewardText title, content;
    // Returns the values for the placeholders in the reward's texts. If this function is null, RewardInfo::value2 fills
    // the placeholder.
    std::vector<FormatValue> (*values)(const RewardInfo& reward) = nullptr;
    RewardPopup popup = RewardPopup::Text;

    // The member of a server answer that contains the amount. Currencies use CurrencyRow::reward instead.
    int RewardInformation::* counter = nullptr;
    RewardInfo (*open)(const RewardInfo& box) = nullptr; // returns a random reward from the box
    SLOT_TYPE room = SLOT_TYPE::NONE; // the inventory in which the reward takes a slot
    const char* chooser = nullptr; // the screen on which the player chooses what he gets from a mail
    // Gives the reward to the player. Null for rewards that addReward in client/model/Money.cpp handles.
    void (*give)(UserDataManager& player, const RewardInfo& reward) = nullptr;

    RewardReference refersTo;
};

// A kind of reward. Features can declare kinds in their own source files; for a currency, declare a Currency.
//
//     static const RewardKind frame({.name = "FRAME", .icon = "etc/crystal", .amount = RewardAmount::One, .give = GiveFrame});
struct RewardKind : RewardKindRow, Registered<RewardKind> {
    explicit RewardKind(RewardKindRow row);

    REWARD_TYPE type;

    static const RewardKind& of(REWARD_TYPE type); // the kind "NONE" if the type is unknown

    bool isCounted() const { return amount == RewardAmount::Value0 || amount == RewardAmount::Value1; }
    std::string Icon(const RewardInfo& reward, bool isMail = false) const;
    // Returns the amount; a time in minutes is returned in hours. Throws FormatError if the value is no number.
    int Amount(const RewardInfo& reward) const;
    int Stars(const RewardInfo& reward) const { return stars ? stars(reward) : 0; }

    // These return texts in the player's language.
    std::string Name(const RewardInfo& reward) const; // for example "Gold"
    std::string Content(const RewardInfo& reward) const;
    std::string AmountText(const RewardInfo& reward) const; // for example "1,500" or "3 days"; empty for a single thing
    // Returns a line such as "Gold x1,500". If the reward has a value2, the line shows value2 as the amount.
    std::string Line(RewardInfo reward) const;
};

// Adds up amounts of the same kind and grade. Rewards without an amount, such as heroes, keep their own entries.
std::vector<RewardInfo> summedUp(const std::vector<RewardInfo>& rewards);

} // namespace game
