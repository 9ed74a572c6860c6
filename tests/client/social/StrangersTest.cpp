// Names, mails and posts of other players can contain colour codes and links, which must not affect other texts.
#include <algorithm>

#include "client/emulation/Guilds.h"
#include "client/guild/GuildForumScript.h"
#include "client/guild/GuildScript.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/FriendInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/SocialRecords.h"
#include "client/social/FriendInfoScript.h"
#include "client/social/MailScript.h"
#include "client/social/chat/ChatLinks.h"
#include "client/social/forum/UserForumScript.h"
#include "engine/draw/TextLayout.h"
#include "engine/widgets/Label.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

// Returns whether the text neither colours the words after it nor makes them a link.
bool isHarmless(const std::string& text) {
    const std::string next = "next";
    TextLayout layout;
    layout.set(text + next, {});
    const Vector2 lastLetter = layout.caret(static_cast<int>(layout.shown().size()) - 1) + Vector2{1, 1};
    if (!layout.linkAt(lastLetter).empty()) return false;
    const auto& glyphs = layout.glyphs();
    return glyphs.size() >= next.size() && std::all_of(glyphs.end() - static_cast<int>(next.size()), glyphs.end(),
                                                       [](auto& glyph) { return glyph.color == TextLayout::NoColor; });
}

const std::string evils[] = {"[url=x][00000000[/url]]a", "[FF0000]Admin", "[url=User_1_1_1_1_1]x", "[[FF0000]00FF00]b"};

struct Strangers : RealScreen {
    void expectHarmless(const std::string& where) {
        wait(2);
        int seen = 0;
        for (Label* label : root->allBelow<Label>()) {
            EXPECT_TRUE(isHarmless(label->text)) << where << ": " << label->object().path() << " " << label->text;
            seen += label->text.find("\u200C") != std::string::npos || label->text.find("Admin") != std::string::npos;
        }
        EXPECT_GT(seen, 0) << where << " shows none of the texts";
    }
};

} // namespace

TEST_F(Strangers, CannotColourTheTextsAroundTheirOwn) {
    ASSERT_FALSE(isHarmless("[url=x]a") || isHarmless("[FF0000]a")) << "the test would miss such texts on the screens";
    for (auto& evil : evils) EXPECT_TRUE(isHarmless(ChatLinks::cleaned(evil).text)) << evil;
    auto evil = [next = size_t(0)]() mutable { return evils[next++ % std::size(evils)]; };

    device.run(player.social().GetGameFriendList());
    for (auto& [id, one] : *player.friendInfos) one->name = evil();
    open<FriendInfoScript>("Friends");
    expectHarmless("friends");

    device.run(player.social().UpdateMailInfo());
    for (auto& [id, mail] : *player.mailInfos) mail->sender_nickname = mail->title = mail->msg = evil();
    open<MailScript>("MailPanel");
    expectHarmless("mail");

    open<UserForumScript>("UserForum", 1100);
    wait(2);
    for (auto& post : player.TestContentData) post->nickname = post->content = evil();
    open<UserForumScript>("UserForum", 1100);
    expectHarmless("board");

    EXPECT_TRUE(device.ask(player.guild().CreateGuild("Bakers", true)));
    Guilds::Of(player).own->name = "[FF0000]Admin"; // other programs can send a name that the game refuses
    device.run(player.guild().UpdateGuildInfo(evils[0], evils[1]));
    device.run(player.guild().WriteGuildForumData(evils[0] + " and more"));
    open<GuildScript>("Guild");
    expectHarmless("guild");
    open<GuildForumScript>("GuildForum");
    expectHarmless("notes");
}
