#include "client/heroes/JoinedHeroPopup.h"

#include <algorithm>

#include "client/data/Constants.h"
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

static bool bringsStar(const CharacterInformation& hero) {
    return hero.star_rate < Constants::MAX_STARS && hero.LEVEL() >= hero.MAX_LEVEL();
}

std::string JoinedHeroPopup::UseOf(const CharacterInformation& hero, bool isFurther) {
    if (!isFurther) return GameDataTable::Instance().GetHeroTalkBoxMsg(10 * familyOf(hero.vnum));
    return bringsStar(hero) ? localized("Text_Hero_Use_Grown", hero.star_rate) : localized("Text_Hero_Use_Same");
}

void JoinedHeroPopup::Initialize(const HeroPopupInfo& info) {
    const CharacterInformation& hero = *info.hero;
    heroSlot->Initialize(Shared<BaseInformation>(info.hero));
    const bool isFurther = hasAnother(hero);
    const char* news = !isFurther         ? "Text_Hero_Joins"
                       : bringsStar(hero) ? "Text_Hero_BringsStar"
                                          : "Text_Hero_JoinsToo";
    setText(welcome, localized(news, localized(hero.proto()->NAME())));
    setText(use, UseOf(hero, isFurther));
    PlayTweens();
}

REGISTER(JoinedHeroPopup, InfoPopup) {
    FIELDS(heroSlot, welcome, use);
    OPERATIONS(Initialize);
}

} // namespace game
