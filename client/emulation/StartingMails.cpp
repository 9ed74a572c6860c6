// The mailbox of the account that has some of everything (RichAccount): a mail of every kind.
#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/Mixing.h"
#include "client/data/Runes.h"
#include "client/emulation/Samples.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"

namespace game {

using RewardList = std::vector<Shared<RewardInfo>>;

static Shared<RewardInfo> reward(REWARD_TYPE type, std::string value0, std::string value1 = {}) {
    auto line = make<RewardInfo>();
    line->reward = type;
    line->value0 = std::move(value0);
    line->value1 = std::move(value1);
    return line;
}

template <class T>
static const T& firstOf(const Rows<T>& rows) {
    if (rows.empty()) throw Error("[UpdateMailInfo] A table of rewards is empty");
    return *rows.front();
}

static RewardList allKindsOfRewards() {
    auto& tables = GameDataTable::Instance();
    const std::string runes = std::to_string(firstOf(tables.GetRunePerDatas()).id);
    const std::string items = std::to_string(firstOf(tables.GetItemPerDatas()).id);
    const std::string hero = std::to_string(firstOf(tables.GetHeroInfos()).vnum);
    const std::string grinder = std::to_string(firstOf(tables.GetGrinderDatas()).id);
    return {reward(REWARD_TYPE::RUNE, "Rune1", runes),
            reward(REWARD_TYPE::GOLD, "10000"),
            reward(REWARD_TYPE::USER_EXP, "100"),
            reward(REWARD_TYPE::CASH, "100"),
            reward(REWARD_TYPE::KEY, "100"),
            reward(REWARD_TYPE::ARENA_KEY, "5"),
            reward(REWARD_TYPE::GEM_GREEN, "3", "10"),
            reward(REWARD_TYPE::SOULSTONE_RED, "10"),
            reward(REWARD_TYPE::NORMAL_SCROLL, "5"),
            reward(REWARD_TYPE::RARE_SCROLL, "3"),
            reward(REWARD_TYPE::EVENT_SCROLL, "4"),
            reward(REWARD_TYPE::EVENT_SCROLL, "5"),
            reward(REWARD_TYPE::JOB_SCROLL, "4"),
            reward(REWARD_TYPE::SELECT_SCROLL, "4", "0"),
            reward(REWARD_TYPE::SELECT_SCROLL, "5", "0"),
            reward(REWARD_TYPE::GOLDEN_TICKET, "5"),
            reward(REWARD_TYPE::HERO, hero),
            reward(REWARD_TYPE::ITEM, "SWORD", items),
            reward(REWARD_TYPE::EXP2X, "1440"),
            reward(REWARD_TYPE::GUILD_POINT, "300"),
            reward(REWARD_TYPE::EVENT_ITEM_00, "10"),
            reward(REWARD_TYPE::GRINDER, grinder)};
}

void addSampleMails(OrderedMap<int64_t, Shared<MailInformation>>& mails) {
    auto add = [&](const Shared<MailInformation>& mail) { return mails.set(mail->id, mail); };
    auto addPictured = [&](std::string title, std::optional<RewardList> rewards) {
        auto mail = add(UserDataManagerStandalone::CreateMail(std::move(title), "", std::move(rewards)));
        mail->ImageURL = "package:PageDoor/Camp.jpg";
    };

    const RewardList all = allKindsOfRewards();
    const RewardList gifts = {all[1], all[2], all[16]}; // gold, experience and a hero
    auto addSingle = [&](const Shared<RewardInfo>& line) {
        add(UserDataManagerStandalone::CreateMail("Reward!!" + enumText(line->reward) + line->value0, "",
                                                  RewardList{line}));
    };
    for (auto& line : all) addSingle(line);
    for (size_t i = 0; i < all.size(); i++) addPictured("URL Test!!", std::nullopt);
    for (size_t i = 0; i < all.size(); i++) addPictured("URL Test with Item!", gifts);
    for (size_t i = 0; i < all.size(); i++)
        add(UserDataManagerStandalone::CreateMail("Text with Item!", "Hello! Welocome to Hell!!", gifts));
    for (int i = 0; i < 10; i++) add(UserDataManagerStandalone::CreateFriendshipMail());
    addSingle(reward(REWARD_TYPE::SELECT_ITEM_RING, "5", "LEGEND"));
    addSingle(reward(REWARD_TYPE::SELECT_GRINDER, "LEGEND"));
}

} // namespace game
