#include "client/party/SelectBattleFriend.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/party/BattleFriendSlot.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void SelectBattleFriend::onEnabled() { start(ListFriends()); }

// Returns an invented friend, who stands first in the list so that it is never empty. He lends hero 19, or the first
// hero of the tables if they have no hero 19.
static Shared<FriendInformation> exampleFriend() {
    const auto heroes = GameDataTable::Instance().GetHeroInfos();
    const auto usual = std::ranges::find(heroes, 19, [](auto& hero) { return hero->vnum; });
    auto example = make<FriendInformation>();
    example->pzguid = 999999999999;
    example->level = 99;
    example->name = localized("FakeFriendName");
    example->leaderInfo = make<CharacterInformationFriend>();
    example->leaderInfo->vnum = usual == heroes.end() && !heroes.empty() ? heroes.front()->vnum : 19;
    example->leaderInfo->level = 80;
    return example;
}

Task<> SelectBattleFriend::ListFriends() {
    BusySign busy;
    setShown(friendLeaderSkill, false);
    for (auto& old : std::exchange(friendsPanels, {}))
        if (old) old->destroy();
    auto& player = user();
    co_await player.social().GetGameFriendList();
    std::vector<Shared<FriendInformation>> friends = {exampleFriend()};
    if (player.friendInfos)
        for (auto& [id, each] : *player.friendInfos) friends.push_back(each);
    for (auto& each : friends) {
        Object& panel = cloneBeside(friendTemplate->object());
        panel.setName("friend_" + std::to_string(each->pzguid));
        panel.show();
        panel.component<BattleFriendSlot>()->Initialize(each);
        friendsPanels.push_back(panel);
    }
    if (Grid* grid = friendTemplate->object().above<Grid>()) grid->Reposition();
    co_await nextFrame();
}

void SelectBattleFriend::OnBackButton() {
    setShown(BattleContainer, true);
    object().hide();
}
void SelectBattleFriend::SelectFriend(Toggle* toggle) { setShown(friendLeaderSkill, toggle->isOn()); }

REGISTER(SelectBattleFriend, Component) {
    FIELDS(BattleContainer, friendTemplate, friendLeaderSkill);
    OPERATIONS(OnBackButton, SelectFriend);
}

} // namespace game
