// Tells all players in the chat channel what this player achieves.
#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "client/model/BragChat.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/social/chat/ChatLinks.h"
#include "client/social/chat/ChatManager.h"
#include "engine/widgets/Localization.h"

namespace game {

using Hero = BragChat::Hero;

static void tell(const std::string& text) {
    ChatManager& chat = ChatManager::Instance();
    if (chat.IsAvailable()) chat.SendChat(text, ChatManager::MessageInfo::Type::CustomMessage);
}

static void tellOf(const char* key, const Hero& hero, int number) {
    if (hero)
        tell(localized(key, ChatLinks::BuildUserInfo(), number, localized(hero->proto()->NAME()),
                       ChatLinks::BuildHeroInfo(*hero)));
}

static const bool isSet[] = {
    BragChat::SendHeroPromote.always([](Hero hero) { tellOf("Text_Chat_HeroPromote", hero, hero->star_rate); }),
    BragChat::SendHeroAwaken.always([](Hero hero) { tellOf("Text_Chat_HeroAwaken", hero, hero->star_rate); }),
    BragChat::SendHeroTranscendence.always(
        [](Hero hero) { tellOf("Text_Chat_HeroTranscendence", hero, hero->trans_level); }),
    BragChat::SendGotHero.always([](Hero hero, SUMMON_TYPE way) {
        tell(localized("Text_Chat_GotHero", ChatLinks::BuildUserInfo(), hero->star_rate,
                       localized(hero->proto()->NAME()), memberText<"Text_Chat_GotHero_">(way),
                       ChatLinks::BuildHeroInfo(*hero)));
    }),
    BragChat::SendItemMaxLevel.always([](Shared<NewItemInformation> item) {
        tell(localized("Text_Chat_ItemMaxLevel", ChatLinks::BuildUserInfo(), item->ITEM_NAME(),
                       ChatLinks::BuildItemInfo(*item)));
    }),
};

} // namespace game
