#include "client/social/FriendStageInfoSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/model/UtilTime.h"
#include "client/records/FriendInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Log.h"
#include "engine/widgets/Set.h"

namespace game {

void FriendStageInfoSlot::Initialize(Shared<FriendStageInfo> info) {
    StageInfo = std::move(info);
    const auto& player = StageInfo->friendInfo;
    Initialize(player, FRIEND_MODE::MY_FRIEND, 0);
    setText(ClearTime, UtilFunctions::MakeTimeSpanString(StageInfo->clearTS));
    const bool hasGuild = player && player->guildId != 0 && player->guildInfo;
    setShown(GuildMark, false);
    setShown(GuildName, hasGuild);
    setShown(NoGuildObj, !hasGuild);
    if (hasGuild) {
        SetGuildMark(player->guildInfo->emblem);
        setName(GuildName, player->guildInfo->name);
    }
    if (player) setText(friendLevelLabel, std::to_string(player->level));
}

void FriendStageInfoSlot::SetGuildMark(int emblem) {
    if (!GuildMark) return;
    const auto row = GameDataTable::Instance().GetGuildMarkData(emblem);
    if (row->id != emblem) return log::error("Not found guild marker {0}", emblem);
    setTexture(GuildMark, LoadFaceIcons().GetIcon(row->EMBLEM_PATH()));
    setShown(GuildMark, static_cast<bool>(GuildMark->texture));
}

REGISTER(FriendStageInfoSlot, FriendInfoSlot) { FIELDS(ClearTime, GuildMark, GuildName, NoGuildObj, RankLabel); }

} // namespace game
