/*
 * Draws one row for a guild's member or for a player who asks to join. Initialize() stores the
 * records, lets FriendInfoSlot draw the common part, then adds what depends on the guild:
 * attendance, the master's buttons and contributions. It has to run before SetRaidJoinCount() and
 * SetRaidInfo(), which read the stored member. SetRequestMode() then chooses between the two
 * groups of buttons.
 */
#include "client/guild/GuildMemberSlot.h"

#include "client/data/Constants.h"
#include "client/data/UtilTexts.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/Medal.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Sprite.h"

namespace game {

// `fi` must not be null, while `guildInfo` may be.
void GuildMemberSlot::Initialize(const Shared<GuildInfo>& guildInfo, const Shared<GuildMemberInformation>& fi) {
    guild = guildInfo;
    member = fi;
    Shared<FriendInformation> shown = fi;
    if (fi->leaderInfo && faceOf(fi->leaderInfo).empty()) { // this version of the game doesn't know the hero
        // The record is shared, so the hero is removed from a copy. `member` and other holders of
        // `fi` keep the original.
        shown = make<GuildMemberInformation>(*fi);
        shown->leaderInfo = nullptr;
    }
    FriendInfoSlot::Initialize(shown, FRIEND_MODE::RECOMMEND, 0);

    const int64_t player = user().userinfo->pzguid;
    const bool isOwn = fi->pzguid == player;
    setShown(VisitButton, !isOwn);
    // A member who has not attended sees only the button in the own row; afterwards the other
    // button and the check mark appear. Rows of other members can show only the check mark.
    setShown(AttendanceButton, isOwn && !fi->bTodayAttendanced);
    setShown(AttendanceButtonOff, isOwn && fi->bTodayAttendanced);
    setShown(AttendanceCheck, fi->bTodayAttendanced);
    if (guildInfo) {
        const bool isMaster = fi->pzguid == guildInfo->owner;
        setShown(LeaderIcon, isMaster);
        // True only when the master looks at the own row. There this button takes the place of the
        // two below, as the master can't entrust the guild to himself or deport himself.
        setShown(DisBandButton, isMaster && isOwn);
        setShown(EntrustButton, !(isMaster && isOwn));
        setShown(DeportButton, !(isMaster && isOwn));
    }
    setText(todayContribution, UtilFunctions::GetMoneyUnit(fi->todayContribution));
    setText(weekContribution, UtilFunctions::GetMoneyUnit(fi->weekContribution));
    setText(weekContributionNormal, UtilFunctions::GetMoneyUnit(fi->weekContribution));
    // Only one of the two containers is visible. The weekly amount is written to both of its
    // labels above, whichever applies.
    const bool isRanked = user().IS_GUILDRANKINGEVENT();
    setShown(GuildContributionContainer_RankingEvent, isRanked);
    setShown(GuildContributionContainer_Normal, !isRanked);
}

void GuildMemberSlot::SetRequestMode(bool isRequest) {
    setShown(ButtonsGroup_Base, !isRequest);
    setShown(ButtonsGroup_Request, isRequest);
}

// ---- In the raid's ranking ----

void GuildMemberSlot::SetRaidJoinCount() {
    // Shows the battles left and the limit: with a limit of 5 and a join_count of 2, the numbers
    // are 3 and 5.
    setText(joinCountLabel,
            localized("Text_GuildWar_RemainBattleCountInfoFormat", Constants::MAX_GUILDRAID_COST - member->join_count,
                      Constants::MAX_GUILDRAID_COST));
}

// Converts before dividing, since a division of integers would give 0 for a part smaller than the
// whole. A whole of 0 gives 0 instead of a division by zero.
static float share(int part, int whole) { return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 0; }

// With a damage of 250, a `raidAllHP` of 1000 and a `best` of 500, the label shows 25% and the bar
// is half full.
void GuildMemberSlot::SetRaidInfo(int raidAllHP, int best) {
    setText(damageLabel, UtilFunctions::GetMoneyUnit(member->raid_damage));
    setText(damagePrevLabel, UtilFunctions::GetMoneyUnit(member->prev_raid_damge));
    setText(damagePercentLabel, format("{0}%", roundToInt(100 * share(member->raid_damage, raidAllHP))));
    setFill(damageGauge, share(member->raid_damage, best));
}

void GuildMemberSlot::SetRanking(int ranking) {
    setShown(rankerIcon, ranking >= 1 && ranking <= 3);
    // Also runs for ranks without a medal, while the icon is hidden.
    setSprite(rankerIcon, medalOf(ranking));
    setShown(rankingLabel, true);
    setText(rankingLabel, std::to_string(ranking));
}

REGISTER(GuildMemberSlot, FriendInfoSlot) {
    FIELDS(AttendanceButton, AttendanceButtonOff, AttendanceCheck, VisitButton, LeaderIcon, DisBandButton,
           EntrustButton, DeportButton, ButtonsGroup_Base, ButtonsGroup_Request,
           GuildContributionContainer_RankingEvent, GuildContributionContainer_Normal, todayContribution,
           weekContribution, weekContributionNormal, rankingLabel, damageLabel, damagePrevLabel, damagePercentLabel,
           joinCountLabel, rankerIcon, damageGauge);
}

} // namespace game
