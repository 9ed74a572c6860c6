/*
 * Fills one row of a ranking from a player's record and keeps the record, so that TARGET() can
 * name the player when his row is pressed.
 */
#include "client/arena/ArenaRankerSlot.h"

#include "client/arena/PlayerLooks.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/data/UtilTexts.h"
#include "client/model/UserDataManager.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/NameLabel.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void ArenaRankerSlot::Initialize(int rank, const Shared<ArenaOpponentInformation>& ranker) {
    currentInfo = ranker;
    const auto& player = user().userinfo;
    // As long as the player's own data is missing, no row is marked as his.
    setShown(own, player && player->pzguid == ranker->pzguid);
    setTexture(Face, LoadFaceIcons().GetFace(faceOf(*leaderRecord(ranker->leader_vnum, ranker->leader_cnum))));
    // Tiers count from 1 and the sprites from 0: tier 3 shows only tierSprites[2]. A tier of 0, or
    // one beyond the last sprite, shows none.
    for (size_t i = 0; i < tierSprites.size(); i++)
        setShown(tierSprites[i], i + 1 == static_cast<size_t>(ranker->tier));
    // A rank of 0 or less leaves the label blank.
    setText(rankLabel, rank > 0 ? std::to_string(rank) : "");
    setText(rankerLevelLabel, format("Lv.{0}", ranker->level));
    setName(rankerNameLabel, ranker->name);
    setText(scoreLabel, UtilFunctions::GetMoneyUnit(ranker->score));
    setText(BattleRecord, localized("Text_League_WinLose", ranker->win, ranker->lose, ranker->draw));
    setShown(BattleRecord, ranker->win != 0 || ranker->lose != 0 || ranker->draw != 0);
    showGuild(ranker->guildId, ranker->guildInfo.get(), NoGuildObj, GuildName, GuildMark);
}

int64_t ArenaRankerSlot::TARGET() const { return currentInfo ? currentInfo->pzguid : 0; }

REGISTER(ArenaRankerSlot, Component) {
    FIELDS(Face, GuildMark, rankLabel, rankerNameLabel, rankerLevelLabel, scoreLabel, BattleRecord, GuildName,
           tierSprites, NoGuildObj, own);
}

} // namespace game
