#include "client/items/crafting/SoulStoneScript.h"

#include <set>

#include "client/data/Constants.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/crafting/SoulExtractionSelectScript.h"
#include "client/model/Belongings.h"
#include "client/model/PartyRules.h"
#include "client/model/SoulStones.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/core/Template.h"
#include "engine/widgets/Set.h"

namespace game {

void SoulStoneScript::ResetSoulStonesAndHeroes() {
    SetSoulStones();
    SetHeroes();
}

void SoulStoneScript::SetSoulStones() {
    const auto& resources = user().userSummonResourceInformation;
    if (!resources) return;
    for (size_t i = 0;
         auto& label : {RedStoneAmount, BlueStoneAmount, GreenStoneAmount, YellowStoneAmount, GrayStoneAmount}) {
        const int amount = i < resources->soul_stones.size() ? resources->soul_stones[i] : 0;
        setText(label, std::to_string(amount));
        setColor(label, amount == Constants::MAX_SOULSTONE_COUNT ? themeColor("loss") : Color{});
        i++;
    }
}

void SoulStoneScript::SetHeroes(bool bFixedScrollView) {
    const auto& player = user();
    const auto heroes = ownHeroes();
    setText(HeroAmountLabel, format("{0}/{1}", static_cast<int>(heroes.size()), player.userinfo->HERO_SLOTS()));
    if (!HeroContainer) return;
    HeroContainer->Initialize(heroes, false, bFixedScrollView);
    std::set<int> barred(Constants::CANNOT_SOUL_EXTRACTION_VNUMS_SHORT.begin(),
                         Constants::CANNOT_SOUL_EXTRACTION_VNUMS_SHORT.end());
    for (auto& hero : heroes)
        if (!givesSoulStones(*hero)) barred.insert(characterOf(hero->vnum));
    HeroContainer->SetDisableHeroesByCharacter(barred);
    if (SelectToExtract) SelectToExtract->MarkChosen(); // filling the list has removed the marks of chosen heroes
}

void SoulStoneScript::OnHero(HeroSlot* card) {
    if (SelectToExtract) SelectToExtract->OnHeroSlot(card);
}
void SoulStoneScript::OnSoulExtraction() {
    if (SelectToExtract) SelectToExtract->OnHeroSlot(nullptr);
}

REGISTER(SoulStoneScript, Component) {
    FIELDS(HeroAmountLabel, HeroContainer, RedStoneAmount, BlueStoneAmount, GreenStoneAmount, YellowStoneAmount,
           GrayStoneAmount, SelectToExtract);
    OPERATIONS(Initialize, ResetSoulStonesAndHeroes, OnTopAgain, OnHero, OnSoulExtraction);
}

} // namespace game
