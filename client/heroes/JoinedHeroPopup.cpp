#include "client/heroes/JoinedHeroPopup.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static bool hasAnother(const CharacterInformation& hero) {
    return std::ranges::any_of(*UserDataManager::Instance->charInfo, [&](auto& entry) {
        auto& [id, owned] = entry;
        return owned && id != hero.id && familyOf(owned->vnum) == familyOf(hero.vnum);
    });
}

std::string JoinedHeroPopup::UseOf(const CharacterInformation& hero, bool isFurther) {
    return isFurther ? localized("Text_Hero_Use_Same")
                     : GameDataTable::Instance().GetHeroTalkBoxMsg(10 * familyOf(hero.vnum));
}

void JoinedHeroPopup::Initialize(const HeroPopupInfo& info) {
    const CharacterInformation& hero = *info.hero;
    heroSlot->Initialize(Shared<BaseInformation>(info.hero));
    const bool isFurther = hasAnother(hero);
    const char* news = isFurther ? "Text_Hero_JoinsToo" : "Text_Hero_Joins";
    setText(welcome, localized(news, localized(hero.proto()->NAME())));
    setText(use, UseOf(hero, isFurther));
    PlayTweens();
}

REGISTER(JoinedHeroPopup, InfoPopup) {
    FIELDS(heroSlot, welcome, use);
    OPERATIONS(Initialize);
}

} // namespace game
