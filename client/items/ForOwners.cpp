// Hides parts of a screen from players who have no use for them yet, so that it stays calm while they learn the rest.
#include <algorithm>
#include <utility>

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

    void onFrame() override {
        if (owns(*UserDataManager::Instance, of)) {
            for (auto& part : std::exchange(hidden, {})) setShown(part, true);
            return;
        }
        for (auto& part : parts) { // other components may show some of them again
            if (part && part->isShown() && std::ranges::count(hidden, part) == 0) hidden.push_back(part);
            setShown(part, tellsChange(part));
        }
    }

private:
    std::vector<Ref<Object>> hidden; // by this component: they appear when the player owns enough
};

REGISTER(ForOwners, Component) { FIELDS(of, parts); }

} // namespace game
