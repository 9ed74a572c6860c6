#include "client/heroes/LeaveForUse.h"

#include "client/model/UserDataManager.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"

namespace game {

Task<bool> LeaveForUse(int64_t id, HeroUse use, std::vector<int64_t> chosen) {
    UserDataManager& player = *UserDataManager::Instance;
    if (const std::string why = use.WhyNot(id); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return false;
    }
    if (IsOnlyHealer(id, chosen) && !co_await MessageBox::Confirm("Text_OnlyHealer")) co_return false;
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
