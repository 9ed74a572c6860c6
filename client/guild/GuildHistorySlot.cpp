/*
 * Fills a row of the guild's chronicle: the type of the event selects the sentence, two names are
 * inserted without their codes, and the date becomes a time span.
 */
#include "client/guild/GuildHistorySlot.h"

#include "client/data/MemberText.h"
#include "client/model/UtilTime.h"
#include "client/records/GuildInfo.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildHistorySlot::Initialize(const Shared<GuildHistory>& info) {
    setText(ActiveLabel,
            memberText<"Text_GuildHistory_">(info->type, withoutCodes(info->user1), withoutCodes(info->user2)));
    setText(TimeLabel, UtilFunctions::MakeExactTimeSpanString(info->date));
}

REGISTER(GuildHistorySlot, Component) { FIELDS(ActiveLabel, TimeLabel); }

} // namespace game
