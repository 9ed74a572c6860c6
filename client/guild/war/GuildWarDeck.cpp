#include "client/guild/war/GuildWarDeck.h"

#include "client/arena/PlayerLooks.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/data/Constants.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/LeaderSkill.h"
#include "client/records/Party.h"
#include "engine/widgets/Set.h"

namespace game {

constexpr int trainingDummy = Constants::GUILD_WAR_EMPTY_BOT_VNUM;

static bool isKnown(const Shared<CharacterInformation>& hero) { return hero && !modelOf(*hero).empty(); }

void GuildWarDeck::ShowHero(HeroSlot& slot, const Shared<CharacterInformation>& hero) {
    if (isKnown(hero)) slot.Initialize(Shared<BaseInformation>(hero));
    else slot.SetEmpty();
}

Ref<Texture> GuildWarDeck::FaceOf(const Shared<CharacterInformation>& hero) {
    return isKnown(hero) ? LoadFaceIcons().GetFace(hero->FACE()) : nullptr;
}
Ref<Texture> GuildWarDeck::FaceOf(int vnum, int cnum) {
    auto hero = make<CharacterInformation>();
    hero->vnum = vnum;
    hero->cnum = cnum;
    return FaceOf(hero);
}

void GuildWarDeck::SetPartyInfo(const Shared<Party>& party, const ById<CharacterInformation>& heroes) {
    const HeroSlot* leader = nullptr;
    for (int place = 0; place < static_cast<int>(heroSlots.size()); place++) {
        if (!heroSlots[place]) continue;
        HeroSlot& slot = *heroSlots[place];
        const auto hero = heroes ? heroes->valueOr(party->Get(place), nullptr) : nullptr;
        ShowHero(slot, hero);
        slot.SetDisable(!hero);
        const bool isLeader = hero && place == party->leader;
        slot.SetLeader(isLeader);
        if (isLeader) leader = &slot;
    }
    setShown(leaderSkillContainer, false);
    if (party->Count() == 0 && !heroSlots.empty() && heroSlots[0]) {
        heroSlots[0]->Initialize(trainingDummy, 1, 1);
        heroSlots[0]->SetDisable(false);
        leader = heroSlots[0].get();
    }
    StartUpdateLeaderSkillDisplay(leader);
}

void GuildWarDeck::StartUpdateLeaderSkillDisplay(const HeroSlot* leader) {
    const auto hero = leader ? leader->GetCharacterInformation() : nullptr;
    showLeaderSkill(hero.get(), leaderSkilIcon, leaderSkillName, leaderSkillDesc);
    setShown(leaderSkillContainer, true);
}

void GuildWarDeck::FillEmpty(Party& party, ById<CharacterInformation>& heroes, int64_t owner) {
    if (party.Count() > 0) return;
    auto dummy = make<CharacterInformation>();
    dummy->id = dummy->level = dummy->star_rate = dummy->skill_level_0 = dummy->skill_level_1 = 1;
    dummy->owner = owner;
    dummy->vnum = trainingDummy;
    heroes = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    heroes->set(dummy->id, dummy);
    party.slot0 = dummy->id;
    party.leader = 0;
}

REGISTER(GuildWarDeck, Component) {
    FIELDS(heroSlots, leaderSkillContainer, leaderSkilIcon, leaderSkillName, leaderSkillDesc);
}

} // namespace game
