/*
 * Turns hero and costume numbers into names of models and portraits, and fills in guild labels.
 * faceOf builds on modelOf, which looks the numbers up in the game's tables before it asks the
 * record for a name.
 */
#include "client/arena/PlayerLooks.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/ui/NameLabel.h"
#include "engine/widgets/Set.h"

namespace game {

Shared<CharacterInformation> leaderRecord(int vnum, int cnum) {
    auto leader = make<CharacterInformation>();
    leader->vnum = vnum;
    leader->cnum = cnum;
    leader->level = leader->star_rate = 1;
    leader->bHideCostume = cnum == 0;
    return leader;
}

std::string modelOf(const CharacterInformation& hero) {
    const auto& tables = GameDataTable::Instance();
    // A costume that is missing from the tables makes the whole hero unknown, even if his vnum is
    // found; cnum 0 needs no costume entry.
    const bool isKnown = tables.GetHeroInfo(hero.vnum) && (hero.cnum == 0 || tables.GetHeroCostumeData(hero.cnum));
    return isKnown ? hero.FACE() : "";
}

std::string faceOf(const CharacterInformation& leader) {
    const std::string known = modelOf(leader);
    return known.empty() ? "Skill/riddle" : known;
}

void showGuild(int64_t guildId, const FriendGuidlInfo* guild, const Ref<Object>& none, const Ref<Label>& name,
               const Ref<TextureWidget>& mark) {
    setShown(none, guildId == 0);
    setShown(name, guildId != 0);
    setName(name, guild ? guild->name : std::string());
    // A guildId other than 0 with a null guild leaves the name empty and hides the mark.
    const Ref<Texture> picture =
        guild ? LoadFaceIcons().GetIcon(GameDataTable::Instance().GetGuildMarkData(guild->emblem)->EMBLEM_PATH())
              : nullptr;
    setTexture(mark, picture);
    setShown(mark, picture != nullptr);
}

} // namespace game
