#include "client/heroes/JoinedHeroPopup.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/HeroUse.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static Shared<CharacterInformation> anotherOf(const CharacterInformation& hero) {
    for (auto& [id, owned] : *user().charInfo)
        if (owned && id != hero.id && familyOf(owned->vnum) == familyOf(hero.vnum)) return owned;
    return nullptr;
}

std::string JoinedHeroPopup::UseOf(const CharacterInformation& hero, const CharacterInformation* other) {
    if (!other) return GameDataTable::Instance().GetHeroTalkBoxMsg(10 * familyOf(hero.vnum));
    if (!isAdmirer(hero)) return localized("Text_Hero_Use_Better"); // the new hero is the better one: he should fight
    if (!bringsStar(hero) || other->star_rate != hero.star_rate) return localized("Text_Hero_Use_Same");
    const std::string name = localized(hero.proto()->NAME());
    return other->LEVEL() == other->MAX_LEVEL() ? localized("Text_Hero_Use_StarCosts", name, other->PROMOTE_COST())
                                                : localized("Text_Hero_Use_Star", name, hero.MAX_LEVEL());
}

void JoinedHeroPopup::Initialize(const HeroPopupInfo& info) {
    const CharacterInformation& hero = *info.hero;
    heroSlot->Initialize(Shared<BaseInformation>(info.hero));
    const auto other = anotherOf(hero);
    const char* news = !other ? "Text_Hero_Joins" : isAdmirer(hero) ? "Text_Hero_JoinsToo" : "Text_Hero_JoinsBetter";
    setText(welcome, localized(news, localized(hero.proto()->NAME())));
    setText(use, UseOf(hero, other.get()));
    PlayTweens();
}

REGISTER(JoinedHeroPopup, InfoPopup) {
    FIELDS(heroSlot, welcome, use);
    OPERATIONS(Initialize);
}

} // namespace game
