#include "client/social/KaKaoFriendInfoScript.h"

#include <algorithm>
#include <iterator>

#include "client/lobby/WorldMapScript.h"
#include "client/model/Friends.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/FriendInformation.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/draw/PlainText.h"
#include "engine/store/Json.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr int perPage = 30;
static constexpr int daysKept = 30; // days until the mark of an invited friend disappears

void KaKaoFriendInfoScript::Initialize(FriendType kakaoFriendType) {
    kakaoType = kakaoFriendType;
    listNumber++;
    kakaoList.clear();
    total = 0;
    setShown(registeredContainer, kakaoType == FriendType::registered);
    setShown(invitableContainer, kakaoType == FriendType::invitable);
    if (kakaoType == FriendType::none) return;
    ShowRows();
    if (rows()) rows()->scrollToStart();
    if (kakaoType == FriendType::registered) OnRegisteredKaKao();
    else OnInvitableKaKao();
}

// ---- The lists ----

const Ref<RowList>& KaKaoFriendInfoScript::rows() const {
    return kakaoType == FriendType::registered ? registeredElementView : invitableElementView;
}

// Shows the loaded friends. If there are more, the last row is a button that loads the next page.
void KaKaoFriendInfoScript::ShowRows() {
    RowList* list = rows().get();
    if (!list) return;
    list->fill = [this](int index, Object& row) {
        auto* slot = row.below<KaKaoFriendInfoSlot>(Hidden::Include);
        const bool isFriendRow = index < static_cast<int>(kakaoList.size());
        slot->object().show(isFriendRow);
        setShown(row.find("ViewMoreBtn"), !isFriendRow);
        if (isFriendRow) slot->Initialize(kakaoList[static_cast<size_t>(index)]);
    };
    const int count = static_cast<int>(kakaoList.size());
    list->setCount(count < total ? count + 1 : count);
    list->refresh();
}

using Invitations = OrderedMap<std::string, DateTime>; // when each friend was invited, by uuid

static Invitations readInvitations() {
    const std::string text = PlayerPrefsScript::GetString(StoredKeys::KakaoInvites, "{}").value_or("{}");
    Invitations invitations;
    if (!tryFromJson(text, invitations)) log::error("[KakaoInvites] The stored invitations are unreadable");
    return invitations;
}
static void storeInvitations(const Invitations& invitations) {
    PlayerPrefsScript::SetString(StoredKeys::KakaoInvites, toJson(invitations));
}

void KaKaoFriendInfoScript::RefreshKaKao(const KakaoPlatform::FriendsInfo& data,
                                         const ListOf<FriendInformation>& players) {
    Invitations invitations;
    if (kakaoType == FriendType::invitable) {
        const Invitations stored = readInvitations();
        for (auto& [uuid, date] : stored)
            if ((UserDataManager::Now() - date).days() <= daysKept) invitations.set(uuid, date);
        if (invitations.size() < stored.size()) storeInvitations(invitations);
    }
    for (size_t i = 0; i < data.elements.size(); i++) {
        auto line = make<KaKaoFriend>();
        line->Data = data.elements[i];
        if (players && i < players->size()) line->FriendData = (*players)[i];
        line->isInvited = invitations.contains(line->Data.uuid);
        kakaoList.push_back(line);
    }
    total = data.total_count;
    ShowRows();
}

void KaKaoFriendInfoScript::OnRegisteredKaKao() { start(ProcessRegisteredKaKao()); }
void KaKaoFriendInfoScript::OnInvitableKaKao() { start(ProcessInvitableKaKao()); }

static Task<Shared<KakaoPlatform::FriendsInfo>> nextPage(KakaoPlatform::FriendType type, size_t offset) {
    const auto page = make<Shared<KakaoPlatform::FriendsInfo>>();
    co_await KakaoPlatform::Instance().RequestFriends(type, static_cast<int>(offset), perPage,
                                                      [page](auto answer) { *page = answer; });
    if (*page) log::info("[Kakao] {0} friends of {1}", (*page)->elements.size(), (*page)->total_count);
    co_return *page;
}

Task<> KaKaoFriendInfoScript::ProcessRegisteredKaKao() {
    const int number = listNumber;
    const size_t offset = kakaoList.size();
    BusySign busy;
    co_await UpdateKakaoMessageDisabled();
    const auto page = co_await nextPage(FriendType::registered, offset);
    if (!page) co_return;
    std::vector<std::string> ids;
    for (auto& one : page->elements) ids.push_back(std::to_string(one.id));
    co_await knowFriends();
    const auto players = co_await user().social().GetFriendByKIDs(ids);
    if (number != listNumber || offset != kakaoList.size()) co_return; // the list has changed meanwhile
    RefreshKaKao(*page, players);
    setText(regiseredCount, std::to_string(page->total_count));
}

Task<> KaKaoFriendInfoScript::ProcessInvitableKaKao() {
    const int number = listNumber;
    const size_t offset = kakaoList.size();
    BusySign busy;
    const auto page = co_await nextPage(FriendType::invitable, offset);
    if (!page || number != listNumber || offset != kakaoList.size()) co_return;
    RefreshKaKao(*page, nullptr);
    co_await ProcessInvitableKakaoReward();
}

// ---- Messages from others ----

Task<> KaKaoFriendInfoScript::UpdateKakaoMessageDisabled() {
    const auto me = make<Shared<KakaoPlatform::MeInfo>>();
    co_await KakaoPlatform::Instance().RequestMe([me](auto answer) { *me = answer; });
    if (*me && KakaoMsgDisabled) KakaoMsgDisabled->setQuietly((*me)->IsMsgDiabled());
}

void KaKaoFriendInfoScript::OnKakaoMessageDisable() { start(ProcessMessageDisable()); }
Task<> KaKaoFriendInfoScript::ProcessMessageDisable() {
    BusySign busy;
    co_await KakaoPlatform::Instance().ShowMessageBlockDialog();
    co_await UpdateKakaoMessageDisabled();
}

// ---- Invitations and their rewards ----

Task<> KaKaoFriendInfoScript::ProcessInvitableKakaoReward() {
    BusySign busy;
    co_await UpdateKakaoMessageDisabled();
    if (const auto counts = co_await user().social().GetInviteInfo()) ShowInvitations(*counts);
}

void KaKaoFriendInfoScript::ShowInvitations(const UserDataManager::InviteInfo& counts) {
    const int steps = static_cast<int>(std::size(invitationSteps));
    for (int i = 0; i < std::min(steps, static_cast<int>(RewardButtons.size())); i++) {
        Object* entry = RewardButtons[static_cast<size_t>(i)].get();
        if (!entry) continue;
        const bool isNext = i == counts.rewardCount && counts.totalCount >= invitationSteps[i];
        setShown(entry->find("ReceivedButton"), i < counts.rewardCount);
        setShown(entry->find("ReceiveButton"), isNext);
        setShown(entry->find("DisableButton"), !isNext && i >= counts.rewardCount);
    }
    setText(invitableCurrentCount, localized("Text_Friend_KaKao_CurrentInvite", counts.totalCount));
    setText(InviteCount, std::to_string(counts.totalCount));
    const float share = static_cast<float>(counts.totalCount) / static_cast<float>(invitationSteps[steps - 1]);
    if (InviteSlider) InviteSlider->set(std::clamp(share, 0.0f, 1.0f));
}

void KaKaoFriendInfoScript::OnKaKaoFriendInvitable(KaKaoFriendInfoSlot* slot) {
    if (slot->Line()->Data.allowed_msg) start(ProcessInvite(slot->Line()));
    else UtilFunctions::CreateTooltipBox(slot->transform().position(), localized("Err_Kakao_MSG_DISABLED"));
}

static Task<bool> confirmFor(std::string key, Shared<KaKaoFriend> line) {
    const std::string question = localized(key, withoutCodes(line->Data.profile_nickname));
    return MessageBox::Confirm({.text = question, .confirm = "Text_Yes", .refuse = "Text_No", .bNoLocalization = true});
}

Task<> KaKaoFriendInfoScript::ProcessInvite(Shared<KaKaoFriend> line) {
    if (!co_await confirmFor("Text_AskInviteKakao", line)) co_return;
    BusySign busy;
    const auto counts = co_await user().social().InviteKakaoFriend(line->Data.uuid);
    if (!counts) co_return;
    Invitations invitations = readInvitations();
    if (!invitations.contains(line->Data.uuid)) invitations.set(line->Data.uuid, UserDataManager::Now());
    storeInvitations(invitations);
    line->isInvited = true;
    ShowRows();
    co_await ProcessInvitableKakaoReward();
}

void KaKaoFriendInfoScript::OnKakaoReceiveReward(Object* button) {
    log::info("OnKakaoReceiveReward: {0}", button ? button->name() : "");
    start(ProcessReceiveReward());
}

// The server gives the next reward, whichever button was pressed.
Task<> KaKaoFriendInfoScript::ProcessReceiveReward() {
    auto& player = user();
    Shared<UserDataManager::InviteInfo> counts;
    {
        BusySign busy;
        counts = co_await player.social().OpenInviteReward();
        co_await player.social().UpdateMailInfo();
        if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->UpdateNotifies();
    }
    if (!counts) co_return;
    co_await MessageBox::Tell("Text_Kakao_Received_Reward", "Text_OK");
    co_await ProcessInvitableKakaoReward();
}

// ---- Friends who play ----

void KaKaoFriendInfoScript::OnKaKaoFriendVisit(KaKaoFriendInfoSlot* slot) {
    if (slot->visitButton)
        UtilFunctions::CreateTooltipBox(slot->visitButton->transform().position(), localized("Text_NotYet"));
}

void KaKaoFriendInfoScript::OnKaKaoFriendRequest(KaKaoFriendInfoSlot* slot) {
    const std::string why = whyNotBefriend(user());
    if (why.empty()) start(ProcessRequestMessage(slot->Line()));
    else MessageBox::Tell(why, "Text_OK");
}

Task<> KaKaoFriendInfoScript::ProcessRequestMessage(Shared<KaKaoFriend> line) {
    const std::string uuid = line->Data.uuid;
    const auto last = MessageDate.find(uuid);
    if (last != MessageDate.end() && (UserDataManager::Now() - last->second).totalSeconds() < 60) {
        co_await MessageBox::Tell("Text_CantSendKakaoMessageNotYet", "Text_OK");
        co_return;
    }
    if (!co_await confirmFor("Text_AskRequestKakao", line)) co_return;
    BusySign busy;
    const auto isSent = make<bool>(false);
    co_await KakaoPlatform::Instance().RequestMessage(uuid, KakaoPlatform::MessageReceiverType::uuid,
                                                      KakaoPlatform::TEMPLATE_MESSAGE,
                                                      [isSent](bool answer) { *isSent = answer; });
    log::info("{0}", *isSent ? "Success!" : "Failed!");
    if (*isSent) MessageDate[uuid] = UserDataManager::Now();
    if (!line->FriendData || !co_await user().social().RequestAddFriend(line->FriendData->pzguid)) co_return;
    line->isRequested = true;
    ShowRows();
}

REGISTER(KaKaoFriendInfoScript, Component) {
    FIELDS(registeredContainer, invitableContainer, registeredElementView, invitableElementView, regiseredCount,
           invitableCurrentCount, RewardButtons, InviteSlider, InviteCount, KakaoMsgDisabled);
    OPERATIONS(Initialize, OnRegisteredKaKao, OnInvitableKaKao, OnKaKaoFriendVisit, OnKaKaoFriendRequest,
               OnKaKaoFriendInvitable, OnKakaoReceiveReward, OnKakaoMessageDisable);
}

} // namespace game
