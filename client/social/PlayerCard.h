#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Tween;
} // namespace engine

namespace game {

// Base of the cards that show another player. Buttons send him a friend request and open his town.
class PlayerCard : public Component {
public:
    // Set by templates.
    Ref<Label> nickname, level;
    Ref<Label> GuildName; // optional
    Ref<Object> befriend;  // optional; hidden if the player is a friend already
    Ref<Tween> open_closeTweens; // optional; played backwards to close

    void OnClose();
    virtual void InvokeClose(); // called at the end of the closing tween
    void OnAddFriend();
    void OnVisit();

    int64_t pzguid = 0;
    bool bRequestAddFriend = false; // a request for friendship is on its way, or its result is still shown

protected:
    // Fills and opens the card. `guildName` may be empty.
    void Show(const std::string& name, int playerLevel, int64_t player, const std::string& guildName);

private:
    Task<> AddFriendProcess();
    Task<> CloseProcess();
    Running<> closing;
};

} // namespace game
