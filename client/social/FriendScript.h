#pragma once

#include <vector>

#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

class FriendSlot;
struct FriendInformation;

// The older panel of friends, which only the developers' console opens: the lobby uses FriendInfoScript. One tab shows
// friends, the other one shows proposed players and friend requests. Each list is sent as the message "UpdateGrid" to
// the FriendGridScript that shows it.
class FriendScript : public Component {
public:
    std::vector<Ref<Toggle>> toggleMenus; // the first tab shows the friends
    Ref<Object> gameFriendPanel, recommendListPanel;
    Ref<Object> addAwaitingScrollView, requestFriendScrollView; // friend requests to the player, and by the player
    Ref<Object> bottomMenuNotify;

    void onEnabled() override;
    void onDisabled() override;

    void OnClose();
    void OnSelectGameFriendTab(Toggle* toggle);
    void RefreshGameFriendList();
    void OnDeleteFriend(FriendSlot* slot);
    void OnSortFriendByName();
    void OnSortFriendByLastPlayTime(); // the latest first

    void OnSelectRecommendFriendTab(Toggle* toggle);
    void RefreshRecommendFriendList();
    void OnRequestAddFriend(Object* line);

    void RefreshAddAwaitingList();
    void OnViewAddAwaitingList();
    void OnViewRequestAddFriendList();
    void OnAcceptFriend(FriendSlot* slot);
    void OnRefuseFirned(FriendSlot* slot);
    void OnCancelRequest(FriendSlot* slot);

    void OnSelectKakaoFriendTab(Toggle*) {}
    void OnSelectInviteFriendTab(Toggle*) {}
    void OnSendFriendship(FriendSlot*) {}

private:
    Task<> StartOpenPanel();
    Task<> StartRefreshFriendList();
    Task<> StartRefreshRecommendFriendList();
    Task<> StartRefreshAddAwaitingList();
    Task<> StartRefreshRequestAddFriendList();
    Task<> StartAnswerFriendRequest(bool accept, int64_t pzguid);
    Task<> StartCancelRequest(int64_t pzguid);
    Task<> StartDeleteFriend(int64_t pzguid);
    Task<> StartRequestAddFriend(int64_t pzguid);
};

} // namespace game
