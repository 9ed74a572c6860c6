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

// A text that all rewards of a kind share, or a function of the reward.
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

// Where a reward says how much of it there is.
enum class RewardAmount {
    Value0,
    Value1, // value0 is a grade
    Minutes, // value0, shown as days
    One,
    Nothing, // value0 tells more about it
};

enum class RewardPopup { Text, Hero, ItemBox, RuneBox };

// A value that names a row of another table. The check of tables looks whether there is such a row.
struct RewardReference {
    const char *table = nullptr, *key = nullptr;
    bool isValue1 = false;
};

// What the game knows of a kind of reward.
struct RewardKindRow {
    std::string name; // as in tables, mails and answers: a member of REWARD_TYPE

    // How it looks.
    RewardText icon;       // a texture, such as "etc/exp2x"
    RewardText iconInMail; // empty: the same. A mail shows the least that a box can contain, other places the best.
    RewardText picture;    // a larger one for lists, in the atlas RewardIcon_Atlas; empty: the icon
    RewardAmount amount = RewardAmount::Value0;
    int (*stars)(const RewardInfo& reward) = nullptr;

    // Keys of texts. Empty: TextCommonEtc_NAME, the same with _Content, and Text_RewardInfo_NAME. If the last one is missing,
    // lists write name and amount.
    RewardText title, content;
    std::vector<FormatValue> (*values)(const RewardInfo& reward) = nullptr; // of Text_RewardInfo_NAME; null: value2
    RewardPopup popup = RewardPopup::Text;

    // How it is given.
    int RewardInformation::* counter = nullptr; // where an answer counts it; currencies have theirs in their own row
    RewardInfo (*open)(const RewardInfo& box) = nullptr; // for kinds whose drops name a box: one thing out of it
    SLOT_TYPE room = SLOT_TYPE::NONE; // of which it takes a place
    const char* chooser = nullptr; // the screen on which the player chooses what he gets from a mail
    void (*give)(UserDataManager& player, const RewardInfo& reward) = nullptr; // for kinds that a feature adds

    RewardReference refersTo;
};

// A feature declares a kind of its own in its source. Currencies do it by themselves.
//
//     static const RewardKind frame({.name = "FRAME", .icon = "etc/crystal", .amount = RewardAmount::One, .give = GiveFrame});
struct RewardKind : RewardKindRow, Registered<RewardKind> {
    explicit RewardKind(RewardKindRow row);

    REWARD_TYPE type;

    static const RewardKind& of(REWARD_TYPE type); // a kind without icon and name if nothing is known of it

    bool isCounted() const { return amount == RewardAmount::Value0 || amount == RewardAmount::Value1; }
    std::string Icon(const RewardInfo& reward, bool isMail = false) const;
    int Amount(const RewardInfo& reward) const; // hours of those that last; throws FormatError
    int Stars(const RewardInfo& reward) const { return stars ? stars(reward) : 0; }

    // In the player's language.
    std::string Name(const RewardInfo& reward) const; // "Gold"
    std::string Content(const RewardInfo& reward) const; // "Pays for nearly everything but soup."
    std::string AmountText(const RewardInfo& reward) const; // "1,500", "3 days"; empty if it is one thing
    // "Gold x1,500". value2 is the amount; if it is empty, the other values tell it.
    std::string Line(RewardInfo reward) const;
};

// One line for each kind, and for each grade, with the sum of what is counted. Everything else keeps its own lines.
std::vector<RewardInfo> summedUp(const std::vector<RewardInfo>& rewards);

} // namespace game
