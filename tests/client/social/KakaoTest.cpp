// Tests the social platform and its lists of friends. An HttpScript replaces the platform's servers.
#include "client/platform/KakaoPlatform.h"
#include "client/records/FriendInformation.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "client/social/FriendInfoScript.h"
#include "client/social/KaKaoFriendInfoScript.h"
#include "engine/base/Format.h"
#include "engine/widgets/RowList.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Kakao : RealScreen {
    int friends = 31; // friends on the platform
    int status = 200;
    std::string messageAnswer = R"({"result_code":0})";
    HttpScript servers{[this](const HttpRequest& request) { return answer(request); }};

    Kakao() {
        ServerInfo::Current().KakaoURL = "https://platform";
        KakaoPlatform::plugIn = [](const std::string& function, const std::string&) {
            return std::string(function == "GetAccessToken" ? "token" : "true");
        };
        KakaoPlatform::Instance().OnInitialized();
    }
    ~Kakao() override { KakaoPlatform::plugIn = nullptr; }

    HttpScript::Answer answer(const HttpRequest& request) const {
        if (request.post) return {.status = status, .body = messageAnswer};
        if (request.address.find("/friends") == std::string::npos)
            return {.body = R"({"properties":{"msg_blocked":"true"}})"};
        const size_t at = request.address.find("offset=") + 7;
        const int offset = std::stoi(request.address.substr(at));
        std::string list;
        for (int i = offset; i < std::min(offset + 30, friends); i++)
            list += format(R"({0}{{"id":{1},"uuid":"u{1}","profile_nickname":"Name{1}","allowed_msg":{2}}})",
                           list.empty() ? "" : ",", i, i == 1 ? "false" : "true");
        return {.body = format(R"({{"total_count":{0},"elements":[{1}]}})", friends, list)};
    }
    KaKaoFriendInfoScript& openList(KakaoPlatform::FriendType type) {
        auto& screen = open<FriendInfoScript>("Friends");
        screen.GameFriendContainer->hide();
        screen.kakaoFriendInfoScript->object().show();
        screen.kakaoFriendInfoScript->Initialize(type);
        wait(2);
        return *screen.kakaoFriendInfoScript;
    }
};

TEST_F(Kakao, TellsWhyAMessageWasNotSent) {
    const struct {
        int status;
        const char *answer, *told;
        bool isSent;
    } cases[] = {{200, R"({"result_code":0})", "", true},
                 {200, R"({"result_code":7})", "", false},
                 {200, "", "", false},
                 {200, "damaged", "", false},
                 {400, R"({"code":-530,"msg":"no"})", "Err_Kakao_MSG_DISABLED", false},
                 {400, R"({"code":-1,"msg":"no"})", "-1: no", false},
                 {400, "damaged", "", false},
                 {500, R"({"code":-530,"msg":"no"})", "", false}};
    for (auto& [code, text, told, isSent] : cases) {
        status = code;
        messageAnswer = text;
        boxes.shown.clear();
        bool result = !isSent;
        device.run(KakaoPlatform::Instance().RequestMessage("u1", KakaoPlatform::MessageReceiverType::uuid, "247",
                                                            [&](bool answer) { result = answer; }));
        EXPECT_EQ(result, isSent) << text;
        EXPECT_EQ(boxes.shown.empty() ? "" : boxes.shown[0].text, told);
    }
    const HttpRequest& sent = servers.requests.back();
    EXPECT_EQ(sent.address, "https://platform/v1/api/talk/message/send");
    EXPECT_EQ(sent.fields,
              (std::vector<HttpField>{{"receiver_id", "u1"}, {"receiver_id_type", "uuid"}, {"template_id", "247"}}));
    EXPECT_EQ(sent.headers[0], (HttpField{"Authorization", "Bearer token"}));
}

TEST_F(Kakao, LogsInWithOrWithoutASession) {
    KakaoPlatform& platform = KakaoPlatform::Instance();
    const struct {
        const char *session, *opened; // answers to CheckSession and CheckSessionAndOpenLogin
        void (KakaoPlatform::*message)(); // sent by the platform after these answers; null: none
        bool isIn;
    } cases[] = {{"true", "", nullptr, true},
                 {"false", "true", nullptr, true},
                 {"false", "false", &KakaoPlatform::OnSessionOpened, true},
                 {"false", "false", &KakaoPlatform::OnSessionOpenFailed, false}};
    for (auto& [session, opened, message, isIn] : cases) {
        KakaoPlatform::plugIn = [&](const std::string& function, const std::string&) -> std::string {
            if (function == "RequestMe") platform.callLater("OnNotSignedUp", 0.1f);
            return function == "CheckSession" ? session : function == "CheckSessionAndOpenLogin" ? opened : "";
        };
        std::optional<bool> result;
        platform.start(platform.LoginProcess([&](bool answer) { result = answer; }));
        wait(0.2);
        if (message) (platform.*message)();
        wait(2);
        EXPECT_EQ(result, isIn) << session << " " << opened;
    }
    KakaoPlatform::plugIn = [](const std::string&, const std::string&) -> std::string { throw Error("gone"); };
    EXPECT_TRUE(device.run(KakaoPlatform::LogoutProcess())); // doesn't wait for an answer that cannot come
}

TEST_F(Kakao, LoadsFriendsPageByPage) {
    auto& screen = openList(KakaoPlatform::FriendType::registered);
    EXPECT_EQ(screen.kakaoList.size(), 30);
    EXPECT_EQ(screen.registeredElementView->count(), 31); // with the button for more
    screen.OnRegisteredKaKao();
    screen.OnRegisteredKaKao(); // a second press must not add the same friends again
    wait(2);
    EXPECT_EQ(screen.kakaoList.size(), 31);
    EXPECT_EQ(screen.registeredElementView->count(), 31);
    EXPECT_EQ(screen.kakaoList[2]->FriendData->name, "KakaoFriend3");
}

TEST_F(Kakao, RemembersInvitationsForAMonth) {
    const DateTime now = UserDataManager::Now();
    PlayerPrefsScript::SetString("KakaoInvites", format(R"({{"u2":"{0}","u3":"{1}"}})", now.addDays(-30.9).text(),
                                                        now.addDays(-31).text()));
    auto& screen = openList(KakaoPlatform::FriendType::invitable);
    EXPECT_TRUE(screen.kakaoList[2]->isInvited);
    EXPECT_FALSE(screen.kakaoList[3]->isInvited);

    tap(*screen.invitableElementView->rowAt(0)->find("Invite"));
    wait(2);
    EXPECT_TRUE(screen.kakaoList[0]->isInvited);
    EXPECT_TRUE(screen.RewardButtons[0]->find("ReceiveButton")->isActive());
    EXPECT_TRUE(screen.RewardButtons[1]->find("DisableButton")->isActive());
    const size_t mails = player.mailInfos->size();
    tap(*screen.RewardButtons[0]->find("ReceiveButton"));
    wait(2);
    EXPECT_EQ(player.mailInfos->size(), mails + 1);
    EXPECT_TRUE(screen.RewardButtons[0]->find("ReceivedButton")->isActive());
}

} // namespace
