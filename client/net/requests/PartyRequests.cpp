// Saved parties of the player and of others.
#include "client/net/Ask.h"
#include "client/net/PartyResults.h"
#include "client/net/requests/NetworkPartyRequests.h"
#include "client/net/requests/NetworkSocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"

namespace game {
namespace {

struct UserPartyResult : DefaultResult {
    Shared<Party> partyInfo = blank;
    std::vector<Shared<CharacterInformation>> heroInfo;
    std::vector<Shared<NewItemInformation>> itemInfo;
    std::vector<Shared<RuneInformation>> runeInfo;
};

} // namespace

void UserDataManagerNetwork::StoreParties(const std::vector<Shared<PartyInfo>>& saved) {
    if (!partyInfo) partyInfo.emplace();
    for (auto& info : saved) {
        auto& parties = (*partyInfo)[info->type];
        if (parties.contains(info->idx))
            log::error("Duplicated party type: {0} index: {1}", enumText(info->type), info->idx);
        parties.set(info->idx, info->party());
    }
}

// Loads all parties. The guild war's defence parties need a request of their own; if the server refuses that request,
// no party changes.
Request<> NetworkPartyRequests::GetPartyInfo() {
    auto answer = co_await Ask<PartyInfoResult>(NetworkForm("getParty"));
    if (!answer->r) co_return Refused(*answer);
    const bool isDefenceLoaded = co_await LoadGuildWarDefence(0);
    if (!isDefenceLoaded) co_return;
    auto defence =
        partyInfo ? partyInfo->valueOr(PARTY_TYPE::GUILD_ARENA_DEFENCE, {}) : OrderedMap<int, Shared<Party>>();
    partyInfo.emplace();
    StoreParties(answer->partyInfo);
    partyInfo->set(PARTY_TYPE::GUILD_ARENA_DEFENCE, defence);
    ValidatePartyMembers();
}

Request<ListOf<Party>, ById<CharacterInformation>> NetworkPartyRequests::GetTargetPartyInfo(
    PARTY_TYPE type, int64_t target, int max_idx, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    NetworkForm form("party/getTargetPartyInfo");
    form.AddField("type", type);
    form.AddField("target", target);
    form.AddField("max_idx", max_idx);
    auto answer = co_await Ask<TargetPartyInfoResult>(std::move(form));
    if (!answer->r) co_return ShowRefused(*answer);
    onResponse(make<std::vector<Shared<Party>>>(answer->parties()),
               equippedHeroes(answer->heroInfo, answer->itemInfo, answer->runeInfo));
}

// The saved party also becomes the last active party.
Request<> NetworkPartyRequests::SetParty(PARTY_TYPE type, int idx, Shared<Party> party) {
    NetworkForm form("setParty");
    form.AddField("type", type);
    form.AddField("idx", idx);
    form.AddField("leader", party->leader);
    for (int slot = 0; slot < 6; slot++) form.AddField("slot" + std::to_string(slot), party->Get(slot));
    auto answer = co_await Ask<DefaultResult>(std::move(form));
    if (!answer->r) co_return Refused(*answer);
    if (!partyInfo) partyInfo.emplace();
    (*partyInfo)[type].set(idx, party);
    if (type != PARTY_TYPE::LAST_ACTIVE_PARTY) co_await SetParty(PARTY_TYPE::LAST_ACTIVE_PARTY, 0, party);
}

Request<Shared<Party>, ById<CharacterInformation>> NetworkSocialRequests::GetUserParty(
    int64_t pzguid, PARTY_TYPE partyType, int partyIdx, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    NetworkForm form("getUserParty");
    form.AddField("target", pzguid);
    form.AddField("partyType", partyType);
    form.AddField("partyIdx", partyIdx);
    auto answer = co_await Ask<UserPartyResult>(std::move(form));
    if (!answer->r) {
        response(nullptr, nullptr);
        Refused(*answer);
        MessageBox::Tell(answer->e);
        co_return;
    }
    response(answer->partyInfo, equippedHeroes(answer->heroInfo, answer->itemInfo, answer->runeInfo));
}

RECORD_FROM(UserPartyResult, DefaultResult) { FIELDS(partyInfo, heroInfo, itemInfo, runeInfo); }

} // namespace game
