#include "client/social/UserInfoSlot.h"

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/social/chat/ChatManager.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/widgets/Set.h"

namespace game {

void UserInfoSlot::Initialize(const std::string& name, int leader_vnum, int leader_cnum, int playerLevel,
                              int64_t player, const std::string& guildName) {
    Show(name, playerLevel, player, guildName);
    auto leader = make<CharacterInformation>();
    leader->level = playerLevel;
    leader->vnum = leader_vnum;
    // The tables may lack the hero or his costume, if the other player has a newer game or no leader.
    const GameDataTable& tables = GameDataTable::Instance();
    leader->cnum = tables.GetHeroCostumeData(leader_cnum) ? leader_cnum : 0;
    const bool isKnown = tables.GetHeroInfo(leader_vnum) != nullptr;
    if (portrait) portrait->Initialize(isKnown ? leader : nullptr);
    UpdateBlockButton();
}

void UserInfoSlot::UpdateBlockButton() {
    const bool isBlocked = ChatManager::Instance().IsMute(pzguid);
    setShown(BlockButton, !isBlocked);
    setShown(UnblockButton, isBlocked);
}

void UserInfoSlot::OnBlock() {
    if (pzguid == user().userinfo->pzguid) {
        MessageBox::Tell("Text_Chat_Cant_BlockMyself", {}, 150010);
        return;
    }
    ChatManager& chat = ChatManager::Instance();
    const bool blocks = !chat.IsMute(pzguid);
    chat.SetMute(pzguid, blocks);
    log::info("[OnBlock] {0} -> {1}", pzguid, blocks);
    UpdateBlockButton();
}

REGISTER(UserInfoSlot, PlayerCard) {
    FIELDS(portrait, BlockButton, UnblockButton);
    OPERATIONS(OnBlock);
}

} // namespace game
