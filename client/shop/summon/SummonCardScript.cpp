#include "client/shop/summon/SummonCardScript.h"
#include "client/model/SoulStones.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroSlotCard.h"
#include "client/model/BragChat.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/shop/summon/CriticalSummonScript.h"
#include "client/shop/summon/SummonCard_ContinueDrawing.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

bool isRareHero(SUMMON_TYPE type, int star_rate) {
    const bool isCommon = type == SUMMON_TYPE::NORMAL_SCROLL || type == SUMMON_TYPE::FRIEND_SCROLL;
    return star_rate >= (isCommon ? 3 : 4);
}

// Whether the player owns no other hero with the same characterOf().
static bool isNewFace(const CharacterInformation& hero) {
    const auto& heroes = user().charInfo;
    return heroes && hero.proto()->Job < JOB_TYPE::Boss &&
           std::ranges::none_of(
               *heroes,
               [&](auto& entry) {
                   return entry.second->id != hero.id && characterOf(entry.second->vnum) == characterOf(hero.vnum);
               });
}

bool SummonCardScript::IsCritical() const {
    return info && (isRareHero(summonType, info->star_rate) || isNewFace(*info));
}

Ref<Texture> SummonCardScript::CardTexture() const {
    const auto index = static_cast<size_t>(summonType);
    return index < TypeTextures.size() ? TypeTextures[index] : nullptr;
}

void SummonCardScript::onStarted() {
    const Ref<Texture> texture = CardTexture();
    MeshRenderer* mesh = nullptr;
    if (texture && UtilFunctions::GetChildComponentByName(&object(), "CardMesh", mesh))
        if (Material* material = mesh->ownMaterial()) material->setMainTexture(texture.get());
}

static void turn(const Ref<Object>& card) {
    if (!card) return;
    card->show();
    restartTweens(*card);
}

void SummonCardScript::Initialize(const SummonedHeroes& summoned) {
    info = summoned.heroes.empty() ? nullptr : summoned.heroes[0];
    summonType = summoned.type;
    cameBy = summoned.way();
    bFrontMode = false;
    const bool isSealed = summonType == SUMMON_TYPE::RARE_SCROLL || summonType == SUMMON_TYPE::CRYSTAL_SCROLL;
    setSprite(letter, isSealed ? "letter.rare.sealed" : "letter.sealed");
    setShown(SkipButton, true);
    for (auto& button : {BackButton, SelectAllButton, SellButton, SoulExtractButton}) setShown(button, false);
    with(heroSlotCard, [&](HeroSlotCard& card) { card.Initialize(info); });
    setShown(FrontCard, false);
    turn(BackCard);
    if (!ContinueDrawingScript) ContinueDrawingScript = object().below<SummonCard_ContinueDrawing>(Hidden::Include);

    if (criticalSummon && IsCritical()) {
        const Ref<Object> entrance = CriticalSummonScript::Show(*criticalSummon, info, summonType, CardTexture());
        if (auto* script = entrance->component<CriticalSummonScript>()) script->cameBy = cameBy;
        object().hide();
        object().destroy();
    } else if (summonType == SUMMON_TYPE::FRIEND_SCROLL) {
        setShown(ContinueDrawingScript, false);
    } else {
        with(ContinueDrawingScript, [&](SummonCard_ContinueDrawing& again) { again.Initialize(summonType, this); });
    }
}

void SummonCardScript::OnSkip() {
    if (!bFrontMode) OnFrontCardEnd();
}

void SummonCardScript::OnFrontCardEnd() {
    if (std::exchange(bFrontMode, true)) return;
    setShown(SkipButton, false);
    setShown(BackButton, true);
    if (!Tutorial::IsPlayingTutorial()) {
        setShown(SellButton, true);
        setShown(SoulExtractButton, true);
    }
    setShown(BackCard, false);
    turn(FrontCard);
    with(ContinueDrawingScript, [](SummonCard_ContinueDrawing& again) { again.ButtonActive(true); });
    if (info && info->star_rate >= 4) BragChat::SendGotHero(info, cameBy);
}

void SummonCardScript::OnBackBtn() {
    // The card stays open during a sale and until the next hero has come.
    if (isWorking || (ContinueDrawingScript && ContinueDrawingScript->IsDrawing())) return;
    object().hide();
    Tutorial::SendTutorialMessage("EVENT_SUMMON_HERO_BACK");
}

// ---- Selling, soul stones ----

void SummonCardScript::OnSell() {
    if (info && !isWorking) start(SayFarewell(Farewell::Sale));
}
void SummonCardScript::OnSoulExtract() {
    if (info && !isWorking) start(SayFarewell(Farewell::SoulStones));
}

Task<> SummonCardScript::SayFarewell(Farewell way) {
    const During working(isWorking);
    if (co_await sayFarewell(way, info) == Outcome::Kept) co_return;
    isWorking = false;
    OnBackBtn();
}

void SummonCardScript::MakeSellConfirmString(const Heroes& heroes, std::string& confirm, std::string& result) {
    const GameDataTable& tables = GameDataTable::Instance();
    int gold = 0;
    for (auto& hero : heroes) {
        const auto kind = tables.GetHeroInfo(hero->vnum);
        gold += tables.GetSellPrice(hero->star_rate + hero->trans_level, kind ? kind->Awaken : 0);
    }
    confirm = heroes.size() == 1 ? localized("Text_Gacha_GoldSell", gold)
                                 : localized("Text_SelectSell_Hero_Confirm", gold, heroes.size());
    result = localized("Text_Gacha_GoldSell_Success", gold);
}

void SummonCardScript::MakeSoulExtractionConfirmStringAndCost(const Heroes& heroes, std::string& confirm,
                                                              std::string& result, int& cost) {
    const SoulYield yield = soulYieldOf(heroes);
    cost = yield.gold;
    std::string text;
    int parts = 0; // number of kinds of stones in the text; each line has two kinds
    for (int number = 1; int stones : yield.stones) {
        const std::string key = format("Text_Gacha_SoulExtraction{0}", number++);
        if (stones <= 0) continue;
        if (parts > 0) text += parts % 2 ? "  " : "\n";
        text += localized(key, stones);
        parts++;
    }
    result = text + "\n\n" + localized("Text_Gacha_SoulExtraction_Success");
    confirm = text + "\n\n" + localized("Text_Gacha_SoulExtraction6", cost, heroes.size());
}

REGISTER(SummonCardScript, Component) {
    FIELDS(heroSlotCard, FrontCard, BackCard, letter, SkipButton, BackButton, SelectAllButton, SellButton,
           SoulExtractButton, TypeTextures, criticalSummon, UiPanel, ContinueDrawingScript);
    OPERATIONS(Initialize, OnSkip, OnFrontCardEnd, OnBackBtn, OnSell, OnSoulExtract);
}

} // namespace game
