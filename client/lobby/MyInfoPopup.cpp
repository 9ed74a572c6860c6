/*
 * Fills the player's panel from his own records and lets him change his leader in a list of his
 * heroes. heroUID is the choice in that list: opening the list sets it to the present leader,
 * HeroSelected moves it together with its mark, and ChangeLeaderProcess requests the change only
 * if it differs from the leader. The remaining buttons lead to other panels.
 */
#include "client/lobby/MyInfoPopup.h"

#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/TooltipBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/device/Platform.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// Writes the fields anew from user(), so it can be repeated whenever the data may have changed:
// OnTopAgain does so, and ChangeLeaderProcess to show the new leader.
void MyInfoPopup::Initialize() {
    const auto& player = user();
    const UserInfo& self = *player.userinfo;
    if (heroSlot) heroSlot->Initialize(ownHero(self.leaderHeroID));
    setName(nickName, self.username);
    setText(membershipNumber, std::to_string(self.pzguid));
    setText(heroAmount, format("{0}/{1}", player.charInfo->size(), self.HERO_SLOTS()));
    setShown(LevelUprewardBtn, player.serverLockInfo && player.serverLockInfo->bUserLevelUpReward);
}

void MyInfoPopup::OnCopyMembershipNumber(Button* button) {
    // Copies what the label shows, so Initialize must have filled it first.
    Platform::setClipboard(membershipNumber->text);
    UtilFunctions::CreateTooltipBox((button ? button->transform() : transform()).position(),
                                    localized("Text_Copy_Sucess"), false, false,
                                    static_cast<int>(TooltipBox::Side::Top));
}

// ---- The leader ----

void MyInfoPopup::OnMyHeroInfo() {
    const auto& player = user();
    heroUID = player.userinfo->leaderHeroID;
    setShown(heroInvContainer, true);
    std::vector<Shared<CharacterInformation>> heroes;
    for (auto& [id, hero] : *player.charInfo)
        if (hero) heroes.push_back(hero);
    heroInv_doc->Initialize(heroes);
    // The mark is set last, because Initialize gives the list the heroes that can be marked.
    heroInv_doc->SetSelectHeroStatus(heroUID, true);
}

void MyInfoPopup::HeroSelected(HeroSlot* slot) {
    // The old mark must go before heroUID is overwritten, since afterwards the former choice is
    // unknown. Zero means that none was made. Touching the same hero again takes the mark off and
    // puts it back.
    if (heroUID) heroInv_doc->SetSelectHeroStatus(heroUID, false);
    heroUID = slot->UID;
    heroInv_doc->SetSelectHeroStatus(heroUID, true);
}

// heroUID keeps the unconfirmed choice, but OnMyHeroInfo sets it back to the leader at the next
// opening.
void MyInfoPopup::OnCloseLeaderChoice() { setShown(heroInvContainer, false); }
void MyInfoPopup::OnChangeLeaderHero() { start(ChangeLeaderProcess()); }

// An unchanged choice needs no request and just closes the list. If the request fails, the task
// ends with the list still open, so the player can choose again. After a success the panel is
// refilled first, and the list closes when the wait for the message is over.
Task<> MyInfoPopup::ChangeLeaderProcess() {
    auto& player = user();
    if (heroUID != player.userinfo->leaderHeroID) {
        if (!co_await player.account().SetPlayerLeader(heroUID)) co_return;
        Initialize();
        co_await MessageBox::Tell("Text_MyInfo_ChangeLeader_Success");
    }
    setShown(heroInvContainer, false);
}

// ---- Buttons that lead to other panels ----

void MyInfoPopup::OnChangeNickName() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (!hub) return object().hide();
    // If IsThere refuses, the popup stays open. It is closed only when the shop is about to take
    // its place.
    if (!hub->IsThere(UtilFunctions::crystalShopAssetName)) return;
    hub->CloseMyInfoPopup();
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_TopBtnFrom, OpenPageType::KEY});
}
void MyInfoPopup::OnLevelUpRewardPanel() { UtilFunctions::CreateLevelUpRewardPanel(false); }
void MyInfoPopup::OnScenarioReplay() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (hub && hub->IsThere("ScenarioReplayPanel")) UtilFunctions::CreateScenarioReplayPanel();
}
void MyInfoPopup::ToLobby() {
    if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript()) hub->CloseMyInfoPopup();
}

REGISTER(MyInfoPopup, Component) {
    FIELDS(nickName, membershipNumber, heroAmount, heroSlot, heroInvContainer, heroInv_doc, LevelUprewardBtn);
    OPERATIONS(Initialize, OnTopAgain, OnCopyMembershipNumber, OnMyHeroInfo, HeroSelected, OnChangeLeaderHero,
               OnCloseLeaderChoice, OnChangeNickName, OnLevelUpRewardPanel, OnScenarioReplay, ToLobby);
}

} // namespace game
