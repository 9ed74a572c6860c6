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
    RewardText(std::string (*of)(const RewardInfo&)) : of(of) {}

    std::string operator()(const RewardInfo& reward) const { return of ? of(reward) : text; }

private:
    std::string text;
    std::string (*of)(const RewardInfo&) = nullptr;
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

// The table and column that must contain value0 of a reward, or value1. "./play tables" reports missing rows.
struct RewardReference {
    const char *table = nullptr, *key = nullptr;
    bool isValue1 = false;
};

// Describes a kind of reward. There is one row for each member of REWARD_TYPE.
struct RewardKindRow {
    std::string name; // as in tables, mails and answers: a member of REWARD_TYPE

    // How it looks.
    RewardText icon; // a texture, such as "etc/exp2x"
    // The icon in mails: there a box shows its worst item, elsewhere its best. Empty: `icon`.
    RewardText iconInMail;
    RewardText picture; // a larger sprite for lists, in the atlas RewardIcon_Atlas; empty: `icon`
    RewardAmount amount = RewardAmount::Value0;
    int (*stars)(const RewardInfo& reward) = nullptr;

    // Localisation keys. An empty title is TextCommonEtc_NAME, an empty content the title's key with "_Content". Lines
    // such as "Gold x1,500" have the key Text_RewardInfo_NAME; without such a text, they consist of name and amount.
    RewardText title, content;
    std::vector<FormatValue> (*values)(const RewardInfo& reward) = nullptr; // fills Text_RewardInfo_NAME; null: value2
    RewardPopup popup = RewardPopup::Text;

    // How it is given.
    int RewardInformation::* counter = nullptr; // where an answer has its amount; currencies: CurrencyRow::reward
    RewardInfo (*open)(const RewardInfo& box) = nullptr; // for drops that name a box: draws one thing from it
    SLOT_TYPE room = SLOT_TYPE::NONE; // the inventory in which it needs a slot
    const char* chooser = nullptr; // the screen on which the player chooses what he gets from a mail
    // Gives the reward to the player. Only kinds that features add need it.
    void (*give)(UserDataManager& player, const RewardInfo& reward) = nullptr;

    RewardReference refersTo;
};

// Features declare their own kinds in their own sources. Each Currency declares its kind by itself.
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

    // In the player's language.
    std::string Name(const RewardInfo& reward) const; // "Gold"
    std::string Content(const RewardInfo& reward) const; // "Pays for nearly everything but soup."
    std::string AmountText(const RewardInfo& reward) const; // "1,500", "3 days"; empty for single things
    // Returns a line such as "Gold x1,500". The amount is value2 or, if value2 is empty, the value that `amount` names.
    std::string Line(RewardInfo reward) const;
};

// Adds up amounts of the same kind and grade. Rewards without an amount, such as heroes, keep their own entries.
std::vector<RewardInfo> summedUp(const std::vector<RewardInfo>& rewards);

} // namespace game
