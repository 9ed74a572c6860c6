/*
 * Fills whatever widgets a template has with the data of one guild. Initialize() stores the record
 * in `Data` and sets the texts; ShowMaster() and ShowExperience() then read `Data`, so they may
 * run only when it isn't null. The member list passes each member on to a GuildMemberSlot. The
 * marks for raid and war depend on the player, not on the guild, and are refreshed in each frame.
 * guildText() and faceOf() also serve other screens.
 */
#include "client/guild/GuildInfoSlot.h"

#include <algorithm>

#include "client/arena/RankRange.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Heroes.h"
#include "client/data/UtilTexts.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

std::string guildText(const std::string& text) {
    // Text that isn't a key keeps its separate lines here; callers with room for one line join
    // them.
    return Localization::has(text) ? localized(text) : linesWithoutCodes(text);
}

std::string faceOf(const Shared<CharacterInformationFriend>& hero) {
    return hero && GameDataTable::Instance().GetHeroInfo(hero->vnum) ? hero->FACE() : "";
}

Ref<Texture> GuildInfoSlot::EmblemOf(int emblem) {
    const auto row = GameDataTable::Instance().GetGuildMarkData(emblem);
    return row->emblem.empty() ? nullptr : LoadFaceIcons().GetIcon(row->EMBLEM_PATH());
}

void GuildInfoSlot::onStarted() {
    // Initialize() may have run before this, and its texts must not be erased. Otherwise the
    // labels are emptied, so that the template's sample texts don't show.
    if (Data) return;
    for (auto& label :
         {notice, nameLabel, ownerName, memberCount, introduce, prevCheckCount, todayCheckCount, levelLabel})
        setText(label, "");
}

// `awaitingInfo` chooses between the two sets of buttons, also when `info` is null. In that case
// the texts keep their previous values.
void GuildInfoSlot::Initialize(const Shared<GuildInfo>& info, bool awaitingInfo) {
    Data = info;
    setShown(requestButton, !awaitingInfo);
    setShown(joinableInfoObj, !awaitingInfo);
    setShown(requestCancelButton, awaitingInfo);
    setShown(awaitingInfoObj, awaitingInfo);
    ShowMarks();
    if (!info) return;
    const DateTime asked = info->join_request_date;
    setName(nameLabel, info->name);
    // withoutCodes() also joins the lines of the text, since a row has room for only one line.
    setText(introduce, withoutCodes(guildText(info->introduce)));
    setText(notice, guildText(info->notice));
    setText(joinFreeLabel, info->join_free ? "ON" : "OFF");
    setText(joinCaption, localized(info->join_free ? "Text_Guild_Join" : "Text_Guild_Ask"));
    // The earliest possible date stands for "no request date", and the label is then empty. A
    // request of 5 March 2024 shows as [2024-3-5].
    const bool isKnown = asked > DateTime::min();
    setText(requestDate, isKnown ? format("[{0}-{1}-{2}]", asked.year(), asked.month(), asked.day()) : "");
    setText(levelLabel, format("Lv.{0}", info->level));
    setText(prevCheckCount, localized("Text_Guild_PrevCheckCount", info->prevCheckCount));
    setText(todayCheckCount, localized("Text_Guild_CheckCount", info->checkCount));
    setText(todayContributionTotalCount, UtilFunctions::GetMoneyUnit(info->todayContributionTotal));
    setText(weekContributionTotalCount, UtilFunctions::GetMoneyUnit(info->weekContributionTotal));
    // A rank of 0 or less means that the guild has no rank, so no percentage is worked out.
    setText(contributionRank, info->rank > 0
                                  ? localized("Text_GuildInfo_GuildRanking", info->rank, topPercent(info->pct()))
                                  : localized("Text_League_NothingRanking"));
    setTexture(emblem, EmblemOf(info->emblem));
    Initialize_ManagementTab(info->members, info->max_members);
    ShowMaster();
    ShowExperience();
    // If the guild's members are unknown, empties the list, which may still show another guild.
    if (memberViewGrid)
        memberViewGrid->show<GuildMemberSlot>(
            info->guild_members.value_or(std::vector<Shared<GuildMemberInformation>>()),
            [info](GuildMemberSlot& slot, const Shared<GuildMemberInformation>& member) {
                // The callback keeps its own shared pointer to the guild, so rows that are filled
                // later still have it.
                slot.Initialize(info, member);
            });
}

// Finds the master by comparing the members' IDs with the owner's. If the members are unknown or
// he isn't among them, the name and portrait are cleared, so that those of a previous guild don't
// remain.
void GuildInfoSlot::ShowMaster() {
    Shared<GuildMemberInformation> master;
    if (Data->guild_members) {
        const auto found = std::ranges::find(*Data->guild_members, Data->owner, [](auto& one) { return one->pzguid; });
        if (found != Data->guild_members->end()) master = *found;
    }
    const std::string path = master ? faceOf(master->leaderInfo) : "";
    setName(ownerName, master ? master->name : std::string());
    setTexture(face, path.empty() ? nullptr : LoadFaceIcons().GetFace(path));
}

// Compares the guild's experience with what its level needs. With 150 of 200 the label is
// "150/200", the bar stands at 0.75 and the "Off" button shows. With 250 the bar stops at 1 and
// the "On" button shows. At the highest level the label is "MAX" and both buttons are hidden.
void GuildInfoSlot::ShowExperience() {
    const int needed = GameDataTable::Instance().GetGuildEXPData(Data->level)->guildExp;
    const bool isHighest = Data->level == Constants::GUILD_MAX_LEVEL;
    setText(guildEXPLabel, isHighest ? "MAX" : format("{0}/{1}", Data->exp, needed));
    // A level that needs nothing counts as full, which also avoids a division by zero.
    const float share = needed > 0 ? static_cast<float>(Data->exp) / static_cast<float>(needed) : 1;
    with(guildEXPSlider, [&](ProgressBar& bar) { bar.set(std::min(share, 1.0f)); });
    setShown(guildLevelUpButtonOn, !isHighest && Data->exp >= needed);
    setShown(guildLevelUpButtonOff, !isHighest && Data->exp < needed);
}

void GuildInfoSlot::Initialize_ManagementTab(int _member, int _max) {
    setText(memberCount, format("{0} / {1}", _member, _max));
}

void GuildInfoSlot::ShowMarks() {
    // Called in each frame, so templates without marks leave at once.
    if (!GuildRaidNewMark && !GuildWarNewMark) return;
    const auto& player = user();
    // Until `serverLockInfo` is there, the marks stay hidden and the player's flags aren't asked
    // for.
    setShown(GuildRaidNewMark, player.serverLockInfo && player.IS_NEW_GUILDRAID());
    setShown(GuildWarNewMark, player.serverLockInfo && player.IS_NEW_GUILDWAR());
}
void GuildInfoSlot::onFrame() { ShowMarks(); }

void GuildInfoSlot::OnInfo() { MessageBox::Tell("OnInfo"); }
void GuildInfoSlot::OnRequest() { MessageBox::Tell("OnRequest"); }

REGISTER(GuildInfoSlot, Component) {
    FIELDS(nameLabel, introduce, notice, joinFreeLabel, joinCaption, memberCount, requestDate, ownerName, levelLabel,
           face, emblem, joinableInfoObj, requestButton, awaitingInfoObj, requestCancelButton, memberViewGrid,
           prevCheckCount, todayCheckCount, todayContributionTotalCount, weekContributionTotalCount, contributionRank,
           guildLevelUpButtonOn, guildLevelUpButtonOff, guildEXPLabel, guildEXPSlider, GuildRaidNewMark,
           GuildWarNewMark);
    OPERATIONS(OnInfo, OnRequest);
}

} // namespace game
