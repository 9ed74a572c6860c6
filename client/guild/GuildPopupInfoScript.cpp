/*
 * Runs a popup whose pages share one window. Each way to open it goes through ShowOnly(), which
 * shows one container and hides the others, and then fills that page's list with
 * GuildPopupInfoSlot rows. The type and level of a table are kept, so that the page buttons can
 * call Initialize() again with the next or previous level. On the emblem page EMBLEM holds the
 * choice, and the rows compare themselves with it whenever they are filled.
 */
#include "client/guild/GuildPopupInfoScript.h"

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildPopupInfoSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

// `title` is the key of a text, not the text itself. A null `container` hides all pages.
void GuildPopupInfoScript::ShowOnly(const Ref<Object>& container, const char* title) {
    // The test for null keeps two missing containers from counting as a match.
    for (auto& other : {attendRewardContainer, buffContainer, contributionRankRewardContainer,
                        contributionRewardContainer, contributionRankContainer, guildMarkContainer})
        setShown(other, other && other == container);
    // Only the attendance table is split by guild level, so only it gets page buttons. The buff
    // table shares the level label below.
    setShown(pageContainer, container && container == attendRewardContainer);
    setShown(guildLevelLabel, container && (container == attendRewardContainer || container == buffContainer));
    setText(titleLabel, localized(title));
}

// Takes the entries by value, so moving them into the list leaves the caller's vector, such as
// guildRankInfos, unchanged.
template <class T>
static void fill(const Ref<RowList>& rows, std::vector<T> entries) {
    if (rows) rows->show<GuildPopupInfoSlot>(std::move(entries));
}

void GuildPopupInfoScript::Initialize(GUILD_POPUP_TYPE type, int level) {
    const GameDataTable& tables = GameDataTable::Instance();
    // Kept for OnNextPage() and OnPrevPage(), which open the same type at a neighbouring level.
    currentType = type;
    currentGuildLevel = level;
    switch (type) {
        case GUILD_POPUP_TYPE::AttendReward:
            ShowOnly(attendRewardContainer, "Text_GuildPopup_AttendReward_Title");
            // Level 1 has no previous page and GUILD_MAX_LEVEL no next one. Hiding the buttons is
            // what keeps the level in range, since their handlers don't check it.
            setShown(prevPageButton, level > 1);
            setShown(nextPageButton, level < Constants::GUILD_MAX_LEVEL);
            fill(attendRewardViewGrid, tables.GetGuildAttendRewardData(level));
            break;
        case GUILD_POPUP_TYPE::Buff:
            ShowOnly(buffContainer, "Text_GuildPopup_ContributionBuff_Title");
            if (buffViewGrid)
                buffViewGrid->show<GuildPopupInfoSlot>(tables.GetGuildExpDatas(), [](GuildPopupInfoSlot& slot,
                                                                                     const Row<CGuildEXPData>& row) {
                    // Joins two tables: each row of the experience table gives a guild level, and
                    // its buffLevel finds the buff. Guild levels with the same buffLevel show the
                    // same percentages.
                    slot.Initialize(row->guildLevel,
                                    GameDataTable::Instance().GetGuildContributionBuffData(row->buffLevel));
                });
            break;
        case GUILD_POPUP_TYPE::ContributionRankReward:
            ShowOnly(contributionRankRewardContainer, "Text_GuildPopup_ContributionRankReward_Title");
            fill(contributionRankRewardViewGrid, tables.GetGuildContributionRankRewardDatas());
            break;
        case GUILD_POPUP_TYPE::ContributionReward:
            ShowOnly(contributionRewardContainer, "Text_GuildPopup_ContributionReward_Title");
            fill(contributionRewardViewGrid, tables.GetGuildContributionRewardDatas());
            break;
    }
    // Set for every type, though ShowOnly() shows the label only for the attendance and buff
    // tables.
    setText(guildLevelLabel, localized("Text_GuildPopup_GuildLevel", level));
}

// Leaves currentType and currentGuildLevel alone, as the ranking has no page buttons.
void GuildPopupInfoScript::Initialize(const std::vector<Shared<GuildInfo>>& guildRankInfos) {
    ShowOnly(contributionRankContainer, "Text_GuildPopup_ContributionRank_Title");
    fill(contributionRankViewGrid, guildRankInfos);
}

void GuildPopupInfoScript::OnNextPage() { Initialize(currentType, currentGuildLevel + 1); }
void GuildPopupInfoScript::OnPrevPage() { Initialize(currentType, currentGuildLevel - 1); }

// The row got its GuildID when it was filled from a GuildInfo.
void GuildPopupInfoScript::OnGuildInfo(GuildPopupInfoSlot* slot) { OpenPopup("GuildDetail", slot->GuildID); }
void GuildPopupInfoScript::OnClose() { object().hide(); }

// ---- Emblems ----

void GuildPopupInfoScript::Initialize_GuildMark() {
    ShowOnly(guildMarkContainer, "Text_GuildMark_Title");
    // Until the player picks another, the preview shows the guild's present emblem while EMBLEM is
    // 0.
    setTexture(selectedEmblem, GuildInfoSlot::EmblemOf(user().userinfo->guildEmblem));
    setText(emblemPrice, format("{0:N0}", Constants::GUILD_MARK_CHANGE_GOLD));
    // Reset before the list is filled, because the callback below compares each mark with it.
    // Otherwise the choice from the last visit would be marked again.
    EMBLEM = 0;
    if (guildMarkViewGrid)
        guildMarkViewGrid->show<GuildPopupInfoSlot>(GameDataTable::Instance().GetGuildMarkDatas(),
                                                    [this](GuildPopupInfoSlot& slot, const Row<CGuildMarkData>& mark) {
                                                        slot.Initialize(mark);
                                                        // Must follow Initialize(), which removes the
                                                        // marker.
                                                        slot.SetSelectedMarker(mark->id == EMBLEM);
                                                    });
}

void GuildPopupInfoScript::OnSelectEmblem(GuildPopupInfoSlot* slot) {
    // A row without a mark leaves the earlier choice in place.
    if (!slot->MARK_DATA) return;
    EMBLEM = slot->MARK_DATA->id;
    setTexture(selectedEmblem, slot->EMBLEM());
    // The callback reads EMBLEM through `this`, so filling the rows again moves the marker from
    // the old choice to the new one.
    if (guildMarkViewGrid) guildMarkViewGrid->refresh();
}

REGISTER(GuildPopupInfoScript, Component) {
    FIELDS(titleLabel, guildLevelLabel, pageContainer, prevPageButton, nextPageButton, attendRewardContainer,
           buffContainer, contributionRankRewardContainer, contributionRewardContainer, contributionRankContainer,
           guildMarkContainer, attendRewardViewGrid, buffViewGrid, contributionRankRewardViewGrid,
           contributionRewardViewGrid, contributionRankViewGrid, guildMarkViewGrid, selectedEmblem, emblemPrice);
    OPERATIONS(OnNextPage, OnPrevPage, OnGuildInfo, OnSelectEmblem, OnClose);
}

} // namespace game
