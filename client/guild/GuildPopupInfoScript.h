#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class RowList;
class TextureWidget;
} // namespace engine

namespace game {

class GuildPopupInfoSlot;
struct GuildInfo;

// Shows one of these at a time: a table of rewards or buffs, the ranking of all guilds, or the choice of an emblem.
class GuildPopupInfoScript : public Component {
public:
    MEMBER_ENUM(GUILD_POPUP_TYPE, AttendReward, Buff, ContributionRankReward, ContributionReward);

    Ref<Label> titleLabel, guildLevelLabel;
    Ref<Object> pageContainer, prevPageButton, nextPageButton; // to change to the tables of other guild levels
    Ref<Object> attendRewardContainer, buffContainer, contributionRankRewardContainer, contributionRewardContainer,
        contributionRankContainer, guildMarkContainer; // only one is shown at a time
    Ref<RowList> attendRewardViewGrid, buffViewGrid, contributionRankRewardViewGrid, contributionRewardViewGrid,
        contributionRankViewGrid, guildMarkViewGrid; // each row is a GuildPopupInfoSlot
    Ref<TextureWidget> selectedEmblem;
    Ref<Label> emblemPrice;

    void Initialize(GUILD_POPUP_TYPE type, int guildLevel);
    void Initialize(const std::vector<Shared<GuildInfo>>& guildRankInfos);
    void Initialize_GuildMark();
    void OnNextPage();
    void OnPrevPage();
    void OnGuildInfo(GuildPopupInfoSlot* slot);
    void OnSelectEmblem(GuildPopupInfoSlot* slot);
    void OnClose();

    int EMBLEM = 0; // id of the chosen emblem; 0: none

private:
    void ShowOnly(const Ref<Object>& container, const char* title);

    int currentGuildLevel = 1;
    GUILD_POPUP_TYPE currentType{};
};

} // namespace game
