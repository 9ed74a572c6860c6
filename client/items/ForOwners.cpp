// Hides parts of a screen until the player owns enough to need them, so that beginners see only what matters to them.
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
    constexpr size_t many = 12; // players with fewer items see only the main stats
    switch (what) {
        case Belonging::Items: return player.ITEMS() && !player.ITEMS()->empty();
        case Belonging::ManyItems:
            return (player.ITEMS() && player.ITEMS()->size() >= many) ||
                   (player.GrinderInfos && !player.GrinderInfos->empty());
        case Belonging::Runes: return player.runeInfo && !player.runeInfo->empty();
        case Belonging::GreatHeroes: // heroes who can transcend, and heroes who are consumed when others transcend
            return player.charInfo && std::ranges::any_of(*player.charInfo, [](auto& entry) {
                       return entry.second && (entry.second->star_rate >= Constants::MAX_STARS ||
                                               entry.second->proto()->Job == JOB_TYPE::Trans);
                   });
    }
    return true;
}

// Whether the part shows a stat that the chosen item would change. Such parts are never hidden.
static bool showsChangedStat(const Ref<Object>& part) {
    const auto* row = part ? part->component<ValueRow>() : nullptr;
    return row && row->isChanged();
}

class ForOwners : public Component {
public:
    Belonging of = Belonging::ManyItems;
    std::vector<Ref<Object>> parts;

    void onFrame() override {
        if (owns(user(), of)) {
            for (auto& part : std::exchange(hidden, {})) setShown(part, true);
            return;
        }
        for (auto& part : parts) { // repeated in each frame, since other components may show the parts again
            if (part && part->isShown() && std::ranges::count(hidden, part) == 0) hidden.push_back(part);
            setShown(part, showsChangedStat(part));
        }
    }

private:
    std::vector<Ref<Object>> hidden;
};

REGISTER(ForOwners, Component) { FIELDS(of, parts); }

} // namespace game
