// The board of the player's guild. The latest note comes first.
#include <algorithm>

#include "client/emulation/Guilds.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"

namespace game {

Request<ListOf<UserForumData>, Shared<UserForumInformation>> EmulatedGuildRequests::GetGuildForumData(
    int StartNum, int Count, Callback<ListOf<UserForumData>, Shared<UserForumInformation>> response) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    auto page = make<std::vector<Shared<UserForumData>>>();
    if (guilds.Present()) {
        const auto& notes = guilds.life->notes;
        const size_t from = std::min(static_cast<size_t>(std::max(0, StartNum)), notes.size());
        const size_t to = std::min(from + static_cast<size_t>(std::max(0, Count)), notes.size());
        for (size_t i = from; i < to; i++) page->push_back(make<UserForumData>(*notes[i]));
    }
    response(page, make<UserForumInformation>(UserForumInformation{.Id = userinfo->guildId}));
}

Request<bool> EmulatedGuildRequests::WriteGuildForumData(std::string message, Callback<bool> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    if (!guilds.Present()) co_return onResponse(false);
    auto note = make<UserForumData>();
    note->Id = ++guilds.life->lastNote;
    note->pzguid = userinfo->pzguid;
    note->nickname = userinfo->username;
    note->level = userinfo->level;
    note->content = message;
    note->createdTime = Now();
    guilds.life->notes.insert(guilds.life->notes.begin(), note);
    onResponse(true);
}

static auto noteOf(GuildLife& life, int64_t id) {
    return std::ranges::find(life.notes, id, [](auto& note) { return note->Id; });
}

// Only the author of a note and the guild's master can delete it.
Request<bool> EmulatedGuildRequests::DeleteGuildForumData(int64_t DataId, int64_t DataOwner,
                                                          Callback<bool> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto guild = guilds.Present();
    const auto note = guild ? noteOf(*guilds.life, DataId) : decltype(noteOf(*guilds.life, DataId))();
    if (!guild || note == guilds.life->notes.end() ||
        (guild->owner != userinfo->pzguid && (*note)->pzguid != userinfo->pzguid)) {
        onResponse(false);
        if (guild) MessageBox::Tell("Text_ErrorUserForum_Delete");
        co_return;
    }
    guilds.life->notes.erase(note);
    onResponse(true);
}

// Each member can vote once for each note of another member.
Request<bool> EmulatedGuildRequests::LikeGuildForumData(int64_t DataId, bool isLike, Callback<bool> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    if (!guilds.Present()) co_return onResponse(false);
    const auto note = noteOf(*guilds.life, DataId);
    const bool isGone = note == guilds.life->notes.end();
    const bool isOwn = !isGone && (*note)->pzguid == userinfo->pzguid;
    if (isGone || isOwn || !guilds.life->votes.insert(DataId).second) {
        onResponse(false);
        MessageBox::Tell(isOwn     ? "Text_CantVoteYourPost"
                         : !isGone ? "Text_AlreadyVoted"
                         : isLike  ? "Text_ErrorUserForum_Like"
                                   : "Text_ErrorUserForum_DisLike");
        co_return;
    }
    (isLike ? (*note)->likeCount : (*note)->dislikeCount)++;
    onResponse(true);
}

} // namespace game
