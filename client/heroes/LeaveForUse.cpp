#include "client/heroes/LeaveForUse.h"

#include "client/data/Heroes.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"

namespace game {

static std::string nameOf(int64_t id) {
    const auto hero = ownHero(id);
    return hero ? localized(hero->proto()->NAME()) : "";
}

Task<bool> LeaveForUse(int64_t id, HeroUse use, std::vector<int64_t> chosen, int64_t target) {
    UserDataManager& player = *UserDataManager::Instance;
    if (const std::string why = use.WhyNot(id); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return false;
    }
    if (IsOnlyHealer(id, chosen)) {
        const char* question = target != 0 ? "Text_OnlyHealer_For" : "Text_OnlyHealer";
        if (!co_await MessageBox::Confirm(localized(question, nameOf(id), nameOf(target)))) co_return false;
    }
    if (IsParty(id)) {
        if (!co_await MessageBox::Confirm(use.leaveParties)) co_return false;
        BusySign busy;
        co_await player.ReleaseParty(id);
    }
    if (!IsFavoriteHero(id)) co_return true;
    if (!co_await MessageBox::Confirm(use.leaveFavorites)) co_return false;
    BusySign busy;
    bool accepted = false;
    co_await player.ReleaseFavorite(id, tiedToTask([&](bool done) { accepted = done; }));
    co_return accepted;
}

} // namespace game
