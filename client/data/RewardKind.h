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

// Which value of a RewardInfo is the amount.
enum class RewardAmount {
    Value0,
    Value1, // value0 is a grade
    Minutes, // in value0; shown in days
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

    // How rewards of this kind look.
    RewardText icon; // a texture, such as "etc/exp2x"
    // The icon in mails, which show the worst item of a random box, while `icon` shows the best. Empty: `icon`.
    RewardText iconInMail;
    RewardText picture; // a larger sprite for lists, in the atlas RewardIcon_Atlas; empty: `icon`
    RewardAmount amount = RewardAmount::Value0;
    int (*stars)(const RewardInfo& reward) = nullptr;

    // Localisation keys. An empty title means TextCommonEtc_NAME, an empty content means the title's key plus
    // "_Content". Lines such as "Gold x1,500" have the key Text_RewardInfo_NAME; without such a text, they consist of
    // name and amount.
    RewardText title, content;
    // Returns the values for the placeholders of Text_RewardInfo_NAME. Null: the only value is value2.
    std::vector<FormatValue> (*values)(const RewardInfo& reward) = nullptr;
    RewardPopup popup = RewardPopup::Text;

    // How rewards of this kind are given.
    int RewardInformation::* counter = nullptr; // amount in server answers; currencies use CurrencyRow::reward
    RewardInfo (*open)(const RewardInfo& box) = nullptr; // draws a reward from the random box that a drop names
    SLOT_TYPE room = SLOT_TYPE::NONE; // the inventory in which the reward takes a slot
    const char* chooser = nullptr; // the screen on which the player chooses what he gets from a mail
    // Gives the reward to the player. Only kinds that features declare in their own sources need this function.
    void (*give)(UserDataManager& player, const RewardInfo& reward) = nullptr;

    RewardReference refersTo;
};

// Features declare further kinds in their own sources, except for currencies: each Currency contains its RewardKind.
//
//     static const RewardKind frame({.name = "FRAME", .icon = "etc/crystal", .amount = RewardAmount::One, .give = GiveFrame});
struct RewardKind : RewardKindRow, Registered<RewardKind> {
    explicit RewardKind(RewardKindRow row);

    REWARD_TYPE type;

    static const RewardKind& of(REWARD_TYPE type); // the kind "NONE" if the type is unknown

    bool isCounted() const { return amount == RewardAmount::Value0 || amount == RewardAmount::Value1; }
    std::string Icon(const RewardInfo& reward, bool isMail = false) const;
    int Amount(const RewardInfo& reward) const; // in hours for RewardAmount::Minutes; throws FormatError
    int Stars(const RewardInfo& reward) const { return stars ? stars(reward) : 0; }

    // These return texts in the player's language.
    std::string Name(const RewardInfo& reward) const; // "Gold"
    std::string Content(const RewardInfo& reward) const; // "Pays for nearly everything but soup."
    std::string AmountText(const RewardInfo& reward) const; // "1,500", "3 days"; empty for single things
    // Returns a line such as "Gold x1,500". The amount is value2 or, if value2 is empty, the value that `amount` names.
    std::string Line(RewardInfo reward) const;
};

// Adds up amounts of the same kind and grade. Rewards without an amount, such as heroes, keep their own entries.
std::vector<RewardInfo> summedUp(const std::vector<RewardInfo>& rewards);

} // namespace game
