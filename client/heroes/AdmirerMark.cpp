// On the card of a hero whom the player has more than once: says which ones only admire him.
#include "client/heroes/HeroSlot.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "engine/widgets/Set.h"

namespace game {

class AdmirerMark : public Component {
public:
    Ref<Object> mark;

    void onFrame() override {
        const HeroSlot* card = object().above<HeroSlot>();
        const auto hero = card && card->currentInfo ? ownHero(card->currentInfo->id) : nullptr;
        const size_t now = hero ? UserDataManager::Instance->charInfo->size() : 0;
        const int64_t id = hero ? hero->id : 0;
        if (shown == id && heroes == now) return;
        shown = id;
        heroes = now;
        setShown(mark, hero && isAdmirer(*hero));
    }

private:
    int64_t shown = -1; // the hero for whom the mark was set
    size_t heroes = 0; // that the player had then
};

REGISTER(AdmirerMark, Component) { FIELDS(mark); }

} // namespace game
