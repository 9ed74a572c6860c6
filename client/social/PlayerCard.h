#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Tween;
} // namespace engine

namespace game {

// What all cards of other players share: who the player is, asking for friendship, and a visit to the player's town.
class PlayerCard : public Component {
public:
    // Set by templates.
    Ref<Label> nickname, level;
    Ref<Label> GuildName; // optional
    Ref<Object> befriend;  // optional; the button for those who are no friends yet
    Ref<Tween> open_closeTweens; // optional; played backwards to close

    void OnClose();
    virtual void InvokeClose(); // at the end of the tween
    void OnAddFriend();
    void OnVisit();

    int64_t pzguid = 0;
    bool bRequestAddFriend = false; // the player is being asked, or reads the answer

protected:
    // `guildName` may be empty.
    void Show(const std::string& name, int playerLevel, int64_t player, const std::string& guildName);

private:
    Task<> AddFriendProcess();
    Task<> CloseProcess();
    Running<> closing;
};

} // namespace game
