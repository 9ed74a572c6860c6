/*
 * Turns one record into the texts and pictures of a row. The type of the record selects the
 * overload of Initialize(), and the overloads share the helpers for medals, ranges, rewards and
 * emblems. Where a template lacks a widget, its reference is null or its vector is empty, and that
 * part is passed over. The overloads for guilds and emblems also store GuildID and MARK_DATA,
 * which GuildPopupInfoScript reads when a row is clicked.
 */
#include "client/guild/GuildPopupInfoSlot.h"

#include "client/arena/RankRange.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/UtilTexts.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/items/RewardPicture.h"
#include "client/items/RewardSlot.h"
#include "client/records/GuildInfo.h"
#include "client/records/RewardInfo.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Parts ----

// Shows the icon that is named like the reward's type. If there is none, shows the last icon, "Other", with the type's
// picture.
void GuildPopupInfoSlot::SetRewardIcon(REWARD_TYPE type, const std::vector<Ref<Object>>& icons) {
    // Starts as true for NONE, so that a missing reward doesn't bring up the icon "Other".
    bool isShown = type == REWARD_TYPE::NONE;
    for (auto& icon : icons) {
        // "Other" has to be the last icon, since it appears only if none before it fitted. With
        // the icons Red, Blue and Other, the type Blue shows the second alone, and the type Green
        // shows only Other.
        const bool isOther = icon && icon->name() == "Other" && !isShown;
        if (isOther) showPicture(icon->component<Sprite>(), {type, "1"}, 40);
        const bool fits = isOther || (icon && icon->name() == enumText(type));
        setShown(icon, fits);
        isShown |= fits;
    }
}

// Ranks count from 1 and the icons from 0, so rank 2 shows rankIcons[1]. Rank 0 matches no icon.
void GuildPopupInfoSlot::ShowMedal(int rank) {
    for (size_t i = 0; i < rankIcons.size(); i++) setShown(rankIcons[i], static_cast<int>(i) + 1 == rank);
}

// A rankMin of 0 or less marks a row that is given in percent. Otherwise 1 to 1 shows the first
// medal and the text for a single rank, and 4 to 10 shows the text for a range without a medal.
void GuildPopupInfoSlot::ShowRange(int rankMin, int rankMax, int percentMin, int percentMax) {
    ShowMedal(rankMin == rankMax ? rankMin : 0); // a row for several ranks has no medal
    setShown(CountLabel, true);
    setText(CountLabel, rankMin <= 0 ? percentRange(static_cast<float>(percentMin), static_cast<float>(percentMax))
                        : rankMin == rankMax ? localized("Text_GuildContribution_Ranking", rankMin)
                                             : localized("Text_GuildContribution_Rank_Absolute", rankMin, rankMax));
}

void GuildPopupInfoSlot::ShowRewards(const std::vector<RewardInfo>& rewards) {
    for (size_t i = 0; i < rewardSlots.size(); i++) {
        // With three slots and two rewards the third slot is hidden. Rewards beyond the number of
        // slots are not shown.
        setShown(rewardSlots[i], i < rewards.size());
        if (i < rewards.size() && rewardSlots[i])
            rewardSlots[i]->Initialize(rewards[i].reward, rewards[i].value0, rewards[i].value1, false);
    }
}

void GuildPopupInfoSlot::ShowEmblem(int id) { setTexture(emblem, GuildInfoSlot::EmblemOf(id)); }
// Gives the picture the row shows at present, for the preview of the chosen emblem, or null if the
// template has no emblem.
Ref<Texture> GuildPopupInfoSlot::EMBLEM() const { return emblem ? emblem->texture : nullptr; }
void GuildPopupInfoSlot::SetSelectedMarker(bool isSelected) { setShown(selectedMark, isSelected); }

// ---- Kinds of lines ----

void GuildPopupInfoSlot::Initialize(const Row<CGuildAttendReward>& reward) {
    if (!reward) return;
    // The count is part of the text's key: a checkCount of 10 looks up
    // Text_GuildAttendReward_PlayerCount_10. A new count in the table therefore needs a text of
    // its own.
    setText(CountLabel, localized(format("Text_GuildAttendReward_PlayerCount_{0}", reward->checkCount)));
    auto show = [](REWARD_TYPE type, int amount, const std::vector<Ref<Object>>& icons, const Ref<Label>& value) {
        SetRewardIcon(type, icons);
        // Without a reward the label is emptied, so that no amount stands beside the hidden icons.
        setText(value, type == REWARD_TYPE::NONE ? "" : UtilFunctions::GetMoneyUnit(amount));
    };
    show(reward->rewardType01, reward->GiveValue01, rewardIcon01, rewardValue01);
    show(reward->rewardType02, reward->GiveValue02, rewardIcon02, rewardValue02);
}

void GuildPopupInfoSlot::Initialize(int level, const Row<CGuildContributionBuff>& buff) {
    // The table holds fractions: 0.125 is shown as 12.5 percent.
    auto percent = [](float share) { return format("+ {0}%", roundTo(share * 100, 2)); };
    setText(CountLabel, format("Lv.{0}", level));
    // A level without a buff keeps its line, with both values blank.
    setText(rewardValue01, buff ? percent(buff->guildBuffValue01) : "");
    setText(rewardValue02, buff ? percent(buff->guildBuffValue02) : "");
}

void GuildPopupInfoSlot::Initialize(const Row<CGuildContributionRankReward>& reward) {
    if (!reward) return;
    ShowRange(reward->guildContributionRankMin, reward->guildContributionRankMax, reward->guildContributionPercentMin,
              reward->guildContributionPercentMax);
    ShowRewards(reward->REWARD_INFOS());
}

void GuildPopupInfoSlot::Initialize(const Row<CGuildContributionReward>& reward) {
    if (!reward) return;
    // These rows stand for amounts of contribution, not for ranks.
    ShowMedal(0);
    setShown(CountLabel, true);
    // The last step of the table has no upper limit in its text. With steps from 0 to 100 and from
    // 100 to 500, the first shows both numbers and the second only "from 100". The last step is
    // recognised by its upper value, so no other step may have the same one.
    const int from = reward->totalConrtibutionExcess, to = reward->totalConrtibutionUnder;
    const bool isLast =
        to == GameDataTable::Instance().GetGuildContributionRewardDatas().back()->totalConrtibutionUnder;
    setText(CountLabel, isLast ? localized("Text_GuildPopup_ContributionFrom", UtilFunctions::GetMoneyUnit(from))
                               : localized("Text_GuildPopup_ContributionValue", UtilFunctions::GetMoneyUnit(from),
                                           UtilFunctions::GetMoneyUnit(to)));
    ShowRewards(reward->REWARD_INFOS());
}

void GuildPopupInfoSlot::Initialize(const Row<CGuildWarReward>& reward) {
    if (!reward) return;
    ShowRange(reward->GuildWarRankMin, reward->GuildWarRankMax, reward->GuildWarPercentMin, reward->GuildWarPercentMax);
    ShowRewards(reward->REWARD_INFOS());
}

void GuildPopupInfoSlot::Initialize(const Shared<GuildInfo>& guild) {
    if (!guild) return;
    // Kept for OnGuildInfo(), which opens the details of this guild.
    GuildID = guild->id;
    ShowMedal(guild->rank);
    // Ranks 1 to 3 have a medal instead of the number. A rank of 0 shows neither.
    setShown(CountLabel, guild->rank > 3);
    setText(CountLabel, localized("Text_GuildContribution_Ranking", guild->rank));
    setText(guildLevel, format("Lv.{0}", guild->level));
    setName(guildName, guild->name);
    setText(guildScore, UtilFunctions::GetMoneyUnit(guild->weekContributionTotal));
    ShowEmblem(guild->emblem);
}

void GuildPopupInfoSlot::Initialize(const Row<CGuildMarkData>& mark) {
    // Stored even if null, which makes OnSelectEmblem() ignore the row.
    MARK_DATA = mark;
    // The caller sets the marker afterwards if this emblem is the chosen one.
    SetSelectedMarker(false);
    ShowEmblem(mark ? mark->id : 0);
}

REGISTER(GuildPopupInfoSlot, Component) {
    FIELDS(CountLabel, rewardIcon01, rewardIcon02, rewardValue01, rewardValue02, rankIcons, rewardSlots, guildLevel,
           guildName, guildScore, emblem, selectedMark);
}

} // namespace game
