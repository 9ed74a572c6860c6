#include "client/social/FriendInfoSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/widgets/Set.h"

namespace game {

void FriendInfoSlot::Initialize(Shared<FriendInformation> player, FRIEND_MODE mode, int index) {
    currentMode = mode;
    setShown(myFriendBtn, mode == FRIEND_MODE::MY_FRIEND);
    setShown(recommendFriendBtn, mode == FRIEND_MODE::RECOMMEND);
    setShown(requestsReceivedBtn, mode == FRIEND_MODE::REQUESTS_RECEIVED);
    setShown(requestsSendBtn, mode == FRIEND_MODE::REQUESTS_SENT);
    friendInfo = std::move(player);
    dataIndex = index;
    if (!friendInfo) return;
    setText(lastTimeLabel, friendInfo->LastPlayTimeSpan());
    setText(friendLevelLabel, format("Lv.{0}", friendInfo->level));
    setName(friendNameLabel, friendInfo->name);
    setTexture(friendLeaderCharacterTex, nullptr);
    UpdateFace();
    SetHeart();
}

void FriendInfoSlot::onFrame() {
    UpdateFace();
    SetHeart();
}

void FriendInfoSlot::UpdateFace() {
    if (!friendLeaderCharacterTex || friendLeaderCharacterTex->texture || !friendInfo || !friendInfo->leaderInfo)
        return;
    const CharacterInformation& leader = *friendInfo->leaderInfo;
    if (GameDataTable::Instance().GetHeroInfo(leader.vnum)) // the tables lack heroes of a newer version of the game
        friendLeaderCharacterTex->texture = LoadFaceIcons().GetFace(leader.FACE());
}

bool FriendInfoSlot::SetHeart() {
    if (!friendInfo) return false;
    const TimeSpan remaining = friendInfo->nextFriendshipSendableDate - UserDataManager::Now();
    bSendHeart = remaining <= TimeSpan();
    setShown(sendDisableObject, !bSendHeart);
    setShown(sendObject, bSendHeart);
    setEnabled(nextSendTimeLabel, !bSendHeart);
    if (!bSendHeart)
        setText(nextSendTimeLabel,
                format("{0:D2}:{1:D2}", remaining.days() * 24 + remaining.hours(), remaining.minutes()));
    return bSendHeart;
}

void FriendInfoSlot::OnUserInfo() {
    if (friendInfo) OpenPopup("UserInfoPopup", friendInfo);
}

void FriendInfoSlot::OnVisit() {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (lobby && friendInfo) lobby->OpenOtherUser(friendInfo->pzguid);
}

// ---- The duel ----

// Runs as a task of the lobby, because the row may show another player before the server answers.
static Task<> BattleProcess(Shared<FriendInformation> opponent, Shared<Party> party) {
    auto& player = user();
    Shared<Party> opponentParty;
    ById<CharacterInformation> opponentHeroes;
    {
        BusySign busy;
        std::tie(opponentParty, opponentHeroes) =
            co_await player.social().GetUserParty(opponent->pzguid, PARTY_TYPE::FRIEND_BATTLE, 0);
    }
    if (!opponentParty || opponentParty->Count() == 0) {
        if (opponentParty) co_await MessageBox::Tell("Text_OpponentDeckIsEmpty"); // null: an error was shown already
        PartyScreen::GiveBack();
        co_return;
    }
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    EnterStageScript* loader = lobby ? WorldMapScript::BuildEnterStageScript() : nullptr;
    if (!loader)
        co_return log::error(UtilFunctions::GetUIRoot() ? "[FriendInfoSlot.BattleProcess]worldmapScript is null"
                                                        : "[FriendInfoSlot.BattleProcess]uiRoot is null");
    loader->InitializeFriendBattle(party, player.charInfo, opponentParty, opponentHeroes, opponent->name);
    lobby->CloseBattleParty();
}

void FriendInfoSlot::OnBattle() {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby || !friendInfo) return;
    setBattleRepeated(false);
    lobby->OpenBattleParty({.world = WORLD_TYPE::FRIEND_BATTLE,
                            .act = 1,
                            .stage = 1,
                            .difficulty = DUNGEON_DIFFICULTY::EASY,
                            .function_enter = [opponent = friendInfo](Shared<Party> party) {
                                WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
                                if (party && lobby) lobby->start(BattleProcess(opponent, party));
                            }});
}

REGISTER(FriendInfoSlot, Component) {
    FIELDS(myFriendBtn, recommendFriendBtn, requestsReceivedBtn, requestsSendBtn, nextSendTimeLabel, sendDisableObject,
           sendObject, friendLevelLabel, friendNameLabel, lastTimeLabel, friendLeaderCharacterTex);
    OPERATIONS(OnUserInfo, OnVisit, OnBattle);
}

} // namespace game
