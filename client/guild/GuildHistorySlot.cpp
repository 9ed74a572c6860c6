#include "client/guild/GuildHistorySlot.h"

#include "client/model/UserDataManager.h"
#include "client/records/GuildInfo.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// Days, hours and minutes together. Seconds count only within the first hour.
static std::string ageOf(TimeSpan span) {
    std::string text;
    auto add = [&](const char* key, int number, const char* unit) { text += localized(key, number, localized(unit)); };
    if (span.days() > 0) add("Text_Days", span.days(), "days");
    if (span.hours() > 0) add((text += " ", "Text_Hours"), span.hours(), "hours");
    if (span.minutes() > 0) add((text += " ", "Text_Minutes"), span.minutes(), "minutes");
    if (span.seconds() > 0 && span.days() == 0 && span.hours() == 0)
        add((text += " ", "Text_Seconds"), span.seconds(), "seconds");
    return text.empty() ? text : localized("Text_LastPlayTime", text);
}

void GuildHistorySlot::Initialize(const Shared<GuildHistory>& info) {
    setText(ActiveLabel, localized("Text_GuildHistory_" + enumText(info->type), withoutCodes(info->user1),
                                   withoutCodes(info->user2)));
    setText(TimeLabel, ageOf(UserDataManager::Now() - info->date));
}

REGISTER(GuildHistorySlot, Component) { FIELDS(ActiveLabel, TimeLabel); }

} // namespace game
