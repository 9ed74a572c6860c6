/*
 * Loads the guild's posts page by page into `posts`, and shows them as rows of GuildForumSlot.
 * Initialize() empties the list and starts RefreshForum() for the first page; OnMoreShowForum()
 * starts it again for the next one, from `startNum`. Writing and deleting don't edit the list:
 * after a success they call Initialize(), which loads the board anew. `loading` holds the one
 * request that may add posts, and `isSending` lets only one write or deletion run at a time.
 */
#include "client/guild/GuildForumScript.h"

#include <algorithm>

#include "client/guild/GuildForumSlot.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "client/ui/TextComplaint.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

static constexpr int pageLength = 10;

void GuildForumScript::Initialize() {
    loading.stop(); // a request that still runs would add its posts to the new list
    startNum = 0;
    // Taken before RefreshForum() stores a new time, and kept for all pages, so that older pages
    // are compared with the same visit as the first.
    lastVisit = GuildInfo::LastVisitToBoard();
    posts.clear();
    ShowPosts();
    if (forumListTable) forumListTable->scrollToStart();
    setName(GuildName, user().userinfo->guildName.value_or(""));
    setTexture(GuildMark, GuildInfoSlot::EmblemOf(user().userinfo->guildEmblem));
    loading = start(RefreshForum());
}

void GuildForumScript::OnMoreShowForum() {
    // Two requests at once would both start at the same `startNum` and add the same posts twice.
    if (!loading.isRunning()) loading = start(RefreshForum());
}

// Appends one page. If the guild or the page can't be had, `posts` and `startNum` stay as they
// are, so the next call asks for the same page again.
Task<> GuildForumScript::RefreshForum() {
    const BusySign busy;
    const auto guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
    if (!guild) co_return;
    setText(MemberNum, format("{0}/{1}", guild->members, guild->max_members));
    setText(GuildLevel, std::to_string(guild->level));
    const auto page = std::get<0>(co_await user().guild().GetGuildForumData(startNum, pageLength));
    if (!page) co_return;
    const int64_t self = user().userinfo->pzguid;
    for (auto& data : *page) {
        auto post = make<GuildPost>();
        post->data = *data;
        // The guild's owner may delete every post. Other players may delete their own, which is
        // added below once the author is found among the members.
        post->canDelete = guild->owner == self;
        post->isNew = GuildInfo::IsNewOnBoard(data->createdTime, lastVisit);
        if (guild->guild_members) {
            const auto author =
                std::ranges::find(*guild->guild_members, data->pzguid, [](auto& member) { return member->pzguid; });
            if (author != guild->guild_members->end()) {
                post->leader = (*author)->leaderInfo;
                post->isMaster = data->pzguid == guild->owner;
                post->canDelete |= data->pzguid == self;
            }
        }
        posts.push_back(post);
    }
    // Posts that are written after the first page was loaded count as unread.
    if (startNum == 0)
        Settings::setText(GuildInfo::PREF_LAST_SEEN_TIME, std::to_string(UserDataManager::Now().ticks()));
    const int count = static_cast<int>(page->size());
    startNum += count;
    ShowPosts();
    // Must follow ShowPosts(), which hides both widgets. A full page may have a successor: after
    // 10 posts the button appears, and after 4 more `startNum` is 14 and the button stays hidden.
    // If the last page has exactly 10 posts, one more request returns none and hides it.
    setShown(moreShowBtn, count >= pageLength);
    setShown(emptyLabel, posts.empty());
}

// Shows all posts that are loaded. Keeps the scroll position, since older posts are added at the end.
void GuildForumScript::ShowPosts() {
    setShown(moreShowBtn, false);
    setShown(emptyLabel, false);
    if (!forumListTable) return;
    // Rows are filled by index from `posts`, so the count set below has to match its size.
    forumListTable->fill = [this](int index, Object& row) {
        row.component<GuildForumSlot>()->Initialize(posts[static_cast<size_t>(index)]);
    };
    forumListTable->setCount(static_cast<int>(posts.size()));
    forumListTable->refresh();
}

// ---- Writing and deleting ----

void GuildForumScript::OnWrite() {
    // The task gets its own copy of the text, so typing during the request doesn't change what is
    // sent.
    if (CommentInput && !isSending) start(ProcessWrite(std::string(trimmed(CommentInput->text()))));
}

Task<> GuildForumScript::ProcessWrite(std::string text) {
    const During sending(isSending);
    if (const char* refusal = whyNotPost(text)) {
        co_await MessageBox::Tell(refusal, "Text_OK");
        co_return;
    }
    const BusySign busy;
    if (!co_await user().guild().WriteGuildForumData(text)) co_return; // the field keeps the text for another try
    CommentInput->set("");
    // This stops only `loading`, not the task that runs here, because start() wasn't assigned to
    // it.
    Initialize();
}

void GuildForumScript::OnDelete(GuildForumSlot* slot) {
    if (slot->forumData && !isSending) start(ProcessDelete(slot->forumData));
}

// `post` is held by value: `data` refers into it, and the list may drop its own pointer while the
// question is open.
Task<> GuildForumScript::ProcessDelete(Shared<GuildPost> post) {
    const During sending(isSending);
    const UserForumData& data = post->data;
    if (!co_await MessageBox::Confirm(
            localized("Text_GuildForum_Ask_Delete", withoutCodes(data.nickname), withoutCodes(data.content))))
        co_return;
    const BusySign busy;
    if (co_await user().guild().DeleteGuildForumData(data.Id, data.pzguid)) Initialize();
}

void GuildForumScript::OnClose() {
    // The screen closes itself only if the lobby didn't take the message.
    if (!TellLobby("CloseGuildForum")) CloseScreen(object());
}
void GuildForumScript::BringToFront() { raiseDepths(object(), 10000); }

REGISTER(GuildForumScript, Component) {
    FIELDS(forumListTable, GuildName, GuildLevel, MemberNum, GuildMark, moreShowBtn, emptyLabel, CommentInput);
    OPERATIONS(Initialize, OnMoreShowForum, OnWrite, OnDelete, OnClose, BringToFront);
}

} // namespace game
