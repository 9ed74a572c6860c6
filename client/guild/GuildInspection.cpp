/*
 * Returns false at once outside the period of the inspection. Otherwise shows its start and end as
 * hours and minutes, and returns true only after MessageBox::Tell() has finished.
 */
#include "client/guild/GuildInspection.h"

#include "client/model/UserDataManager.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Localization.h"

namespace game {

Task<bool> tellGuildInspection() {
    const auto& player = user();
    if (!player.IS_GUILD_CONTRIB_INSPECTION()) co_return false;
    const DateTime from = player.guildContribInspectionStartDate, to = player.guildContribInspectionEndDate;
    co_await MessageBox::Tell(
        localized("Text_Guild_Contribution_InspectionTime", from.hour(), from.minute(), to.hour(), to.minute()));
    co_return true;
}

} // namespace game
