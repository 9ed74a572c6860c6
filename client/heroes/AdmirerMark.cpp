// An admirer is a hero of whom the player owns a better one, for example a second, weaker Wren. This component marks
// the cards of admirers who are in no party.
#include <algorithm>

#include "client/battle_ui/result/Improvements.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "engine/core/Time.h"
#include "engine/widgets/Set.h"

namespace game {

static bool canGiveStarNow(const Shared<CharacterInformation>& admirer) {
    if (!isExpendable(*admirer)) return false;
    PartyHeroes others = ownHeroes();
    std::erase_if(others, [&](auto& hero) { return hero->id == admirer->id; });
    return std::ranges::any_of(others, [&](auto& hero) { return canReceiveStar(*hero, {admirer}); });
}

class AdmirerMark : public Component {
public:
    Ref<Object> mark; // shown if the player owns a better hero of the same kind
    Ref<Object> star; // replaces `mark` if the hero can be consumed now to promote another hero

    void onFrame() override {
        constexpr double interval = 0.5; // seconds between two checks: levels and money can change meanwhile
        const HeroSlot* card = object().above<HeroSlot>();
        const auto hero = card && card->currentInfo ? ownHero(card->currentInfo->id) : nullptr;
        const int64_t id = hero ? hero->id : 0;
        if (shown == id && realTime() < checkedAt + interval) return;
        shown = id;
        checkedAt = realTime();
        const bool admires = hero && !IsParty(id) && isAdmirer(*hero), gives = admires && canGiveStarNow(hero);
        setShown(mark, admires && !gives);
        setShown(star, gives);
    }

private:
    int64_t shown = -1; // id of the hero for whom the marks were set; -1: not set yet
    double checkedAt = 0;
};

REGISTER(AdmirerMark, Component) { FIELDS(mark, star); }

} // namespace game
