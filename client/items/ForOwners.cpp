// Hides parts of a screen from players who have no use for them yet, so that it stays calm while they learn the rest.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/model/Belongings.h"
#include "client/records/CharacterInformation.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/ValueRow.h"

namespace game {

ENUM(Belonging, Items, ManyItems, Runes, GreatHeroes);

static bool owns(const UserDataManager& player, Belonging what) {
    constexpr size_t many = 12; // fills a sheet, and needs an order
    switch (what) {
        case Belonging::Items: return player.ITEMS() && !player.ITEMS()->empty();
        case Belonging::ManyItems:
            return (player.ITEMS() && player.ITEMS()->size() >= many) ||
                   (player.GrinderInfos && !player.GrinderInfos->empty());
        case Belonging::Runes: return player.runeInfo && !player.runeInfo->empty();
        case Belonging::GreatHeroes: // who can transcend, or those who help them to
            return player.charInfo && std::ranges::any_of(*player.charInfo, [](auto& entry) {
                       return entry.second && (entry.second->star_rate >= Constants::MAX_STARS ||
                                               entry.second->proto()->Job == JOB_TYPE::Trans);
                   });
    }
    return true;
}

// The stat that a chosen thing improves is what the player wants to know.
static bool tellsChange(const Ref<Object>& part) {
    const auto* row = part ? part->component<ValueRow>() : nullptr;
    return row && row->isChanged();
}

class ForOwners : public Component {
public:
    Belonging of = Belonging::ManyItems;
    std::vector<Ref<Object>> parts;
    std::vector<Ref<Object>> before; // stand there instead

    void onEnabled() override { isShown.reset(); }
    void onFrame() override {
        const bool shows = owns(*UserDataManager::Instance, of);
        if (!shows) // other components may show some of them again
            for (auto& part : parts) setShown(part, tellsChange(part));
        if (isShown == shows) return;
        if (shows && isShown)
            for (auto& part : parts) setShown(part, true);
        for (auto& part : before) setShown(part, !shows);
        isShown = shows;
    }

private:
    std::optional<bool> isShown;
};

REGISTER(ForOwners, Component) { FIELDS(of, parts, before); }

} // namespace game
