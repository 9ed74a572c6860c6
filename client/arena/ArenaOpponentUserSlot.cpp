/*
 * Fills a list entry from the record of a player and keeps that record, so that the screen around
 * it can later ask for IDs, face and name when a button is pressed. Initialize() derives the
 * buttons from the status of the latest fight. CanFight() then reads the answer back from the
 * buttons themselves, so a derived class that changes them also changes its result. Before
 * Initialize(), the IDs are 0 and the face is empty.
 */
#include "client/arena/ArenaOpponentUserSlot.h"

#include "client/arena/PlayerLooks.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/data/UtilTexts.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/social/UserInfoPopup.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

using enum ARENA_BATTLE_STATUS;

int64_t ArenaOpponentUserSlot::BATTLE_TARGET() const { return currentInfo ? currentInfo->battle_id : 0; }
int64_t ArenaOpponentUserSlot::TARGET() const { return currentInfo ? currentInfo->pzguid : 0; }
std::string ArenaOpponentUserSlot::LEADER_FACE() const { return leaderCharInfo ? faceOf(*leaderCharInfo) : ""; }
bool ArenaOpponentUserSlot::REVENGE_FINISHED() const { return currentInfo && currentInfo->status == REVENGE_FINISH; }

void ArenaOpponentUserSlot::Initialize(const Shared<ArenaOpponentInformation>& player) {
    currentInfo = player;
    // Needed before the next line, because LEADER_FACE() reads it.
    leaderCharInfo = leaderRecord(player->leader_vnum, player->leader_cnum);
    setTexture(Face, LoadFaceIcons().GetFace(LEADER_FACE()));
    setText(LevelLabel, format("Lv.{0}", player->level));
    setName(NameLabel, player->name);
    setText(Score, UtilFunctions::GetMoneyUnit(player->score));
    setText(BattleRecord, localized("Text_League_WinLose", player->win, player->lose, player->draw));
    // Hidden for a player without any counted fight; a record of 0, 0 and 1 is shown.
    setShown(BattleRecord, player->win != 0 || player->lose != 0 || player->draw != 0);
    showGuild(player->guildId, player->guildInfo.get(), NoGuildObj, GuildName, GuildMark);

    const ARENA_BATTLE_STATUS status = player->status;
    setShown(Battle, status == NONE);
    setShown(BattleAgain, status == LOSE || status == DRAW);
    setShown(BattleComplete, status == WIN);
    setShown(DrawObj, status == DRAW);
    // Must follow the lines for Battle and BattleAgain, whose visibility CanFight() reads. In a
    // template without these two buttons, Visit stays hidden.
    setShown(Visit, CanFight());
    setShown(VisitComplete, false);
    // Shown after a victory only, and only if the template has BattleComplete.
    setShown(BattleStats, BattleComplete && BattleComplete->isShown());
    Recommend(false);
}

bool ArenaOpponentUserSlot::CanFight() const {
    return (Battle && Battle->isShown()) || (BattleAgain && BattleAgain->isShown());
}

void ArenaOpponentUserSlot::Recommend(bool on) {
    for (auto& mark : Recommended) setShown(mark, on);
}

void ArenaOpponentUserSlot::OnUserInfo() {
    // The pop-up needs the leader's face, so an entry without a leader record opens nothing.
    if (!currentInfo || !leaderCharInfo) return;
    OpenPopup<UserInfoPopup>("UserInfoPopup", currentInfo->name, LEADER_FACE(), currentInfo->level, currentInfo->pzguid,
                             currentInfo->guildInfo ? currentInfo->guildInfo->name : std::string());
}

REGISTER(ArenaOpponentUserSlot, Component) {
    FIELDS(Face, GuildMark, LevelLabel, NameLabel, Score, BattleRecord, GuildName, NoGuildObj, Battle, BattleAgain,
           BattleComplete, Visit, VisitComplete, BattleStats, DrawObj, Recommended);
    OPERATIONS(OnUserInfo);
}

} // namespace game
