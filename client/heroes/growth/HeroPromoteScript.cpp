#include "client/heroes/growth/HeroPromoteScript.h"

#include <algorithm>

#include "client/battle/entry/EnterStageScript.h"
#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/heroes/AskBeforeUse.h"
#include "client/heroes/HeroFigure.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/StatLines.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/HeroMoment.h"
#include "client/heroes/growth/SkillLevelUpScript.h"
#include "client/model/Belongings.h"
#include "client/model/BragChat.h"
#include "client/model/HeroUse.h"
#include "client/model/InventoryMenu.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/presentation/ObjectStarter.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

// ---- The cards ----

void HeroPromoteScript::Initialize(const Shared<CharacterInformation>& target) {
    if (!target) return;
    setShown(targetSlot, true);
    setShown(resultSlot, true);
    with(targetSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(target)); });
    with(resultSlot, [&](HeroSlot& card) {
        card.Initialize(target->vnum, 1, std::min(Constants::MAX_STARS, target->star_rate + 1), false, false, false,
                        false, 0, 0);
    });
    ShowGains(*target);
    ResetSlots();
    if (target->level == target->MAX_LEVEL()) showPrice(price, {{REWARD_TYPE::GOLD, target->PROMOTE_COST()}});
    else showNoPrice(price); // the hero has to reach his highest level first
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_PROMOTE_OPEN");
}

void HeroPromoteScript::ShowGains(const CharacterInformation& target) {
    const bool canGetStar = target.level == target.MAX_LEVEL() && target.star_rate < Constants::MAX_STARS;
    setShown(gains, canGetStar);
    if (!canGetStar) return;
    CharacterInformation now = target, next = target;
    next.star_rate++;
    next.level = 1;
    next.exp = 0;
    if (gains) gains->Compare(*now.STAT(), *next.STAT());
    next.level = next.MAX_LEVEL();
    setText(future, localized("Text_Promotion_Future", next.level, statNumber(next.STAT()->ATK)));
}

void HeroPromoteScript::OnHero(const Shared<CharacterInformation>& info) {
    if (!mtlSlot) return;
    if (const auto material = heroOn(mtlSlot); material && material->id == info->id) return ResetSlots();
    mtlSlot->object().show();
    mtlSlot->Initialize(Shared<BaseInformation>(info));
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_PROMOTE_ADD_MATERIAL");
}

void HeroPromoteScript::OnMaterialHero(HeroSlot* slot) {
    if (isPromoting) return;
    if (invScript) invScript->heroInventory->SetSelectHeroStatus(slot->UID, false, true);
    ResetSlots();
}
void HeroPromoteScript::ResetSlots() {
    with(mtlSlot, [](HeroSlot& card) {
        card.SetEmpty();
        card.object().hide();
    });
}

void HeroPromoteScript::OnEnhance() {
    if (invScript && !isPromoting) invScript->SetPromoteMode(false, 0.1f);
}

void HeroPromoteScript::OnEnhanceCancel() {
    const auto target = heroOn(targetSlot);
    if (!target || isPromoting) return;
    for (auto& card : {targetSlot, resultSlot})
        if (card) {
            card->SetEmpty();
            card->object().hide();
        }
    setShown(gains, false);
    if (invScript) {
        invScript->ChooseNobody();
        invScript->heroInventory->SetSelectHeroStatus(target->id, false);
    }
    if (heroOn(mtlSlot)) OnMaterialHero(mtlSlot.get());
    showPrice(price, {{REWARD_TYPE::GOLD, 0}});
    UISoundManager::PlaySound(UI_SlotOff);
    ResetPromoteCandidates();
}

void HeroPromoteScript::ResetPromoteCandidates() {
    if (invScript) invScript->RefreshHeroInventory(invScript->GetPromoteMaterial(nullptr), true, false, false);
}

void HeroPromoteScript::OnResultInfo(HeroSlot* slot) {
    const auto hero = slot->GetCharacterInformation();
    if (invScript && hero) invScript->OpenHeroInfoPopup(hero);
}

// ---- The promotion ----

std::string HeroPromoteScript::WhyNot(const CharacterInformation& target, const CharacterInformation* material) const {
    const JOB_TYPE job = target.proto()->Job;
    if (target.star_rate == Constants::MAX_STARS) return "Text_Inv_AlreadyMaxStarRate";
    if (target.level != target.MAX_LEVEL()) return "Text_Inv_CannotPromote2";
    if (job == JOB_TYPE::Skill || job == JOB_TYPE::Exp) return "Text_Inv_CannotPromoteSkillExpMon";
    if (user().userinfo->gold < target.PROMOTE_COST()) return "Text_Evolve_NotEnoughMoney";
    if (!material) return "Text_Inv_PromoteMtlPlz";
    if (IsLeader(material->id)) return HeroUse::Promotion.leader;
    if (material->level != material->MAX_LEVEL() || material->star_rate != target.star_rate)
        return "Text_Inv_CannotPromote";
    return HeroUse::Promotion.WhyNot(material->id);
}

void HeroPromoteScript::OnEvolve() {
    if (isPromoting) return;
    if (heroOn(targetSlot)) start(StartPromoteProcess());
    else MessageBox::Tell("Text_SelectBaseMaterialPlease", "Text_OK");
}

Task<> HeroPromoteScript::StartPromoteProcess() {
    const During promoting(isPromoting);
    auto& player = user();
    const auto target = heroOn(targetSlot), material = heroOn(mtlSlot);
    if (!Tutorial::IsPlayingTutorial() && player.charInfo->size() <= 4 &&
        !co_await MessageBox::Confirm("Text_Inventory_HeroPromote_Warning", "Text_OK", "Text_Cancel"))
        co_return;
    if (const std::string why = WhyNot(*target, material.get()); !why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK");
        co_return;
    }
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_PROMOTE_NOTICE");
    const int64_t id = target->id, consumed = material->id;
    const bool isAgreed = std::exchange(InventoryMenu::agreedStar, {}) == std::pair(consumed, id);
    if (!isAgreed || WearsItems(consumed)) {
        const std::string usual =
            localized("Text_Promotion_Ask", nameOfLeaving(*material), localized(target->proto()->NAME()));
        if (!co_await askAbout(*material, questionBeforeTraining(*target, {&consumed, 1}, usual))) co_return;
    }

    const CharacterInformation before = *target;
    {
        BusySign busy;
        co_await player.parties().GetPartyInfo(); // the defending parties may have changed on another device
    }
    if (const std::string why = WhyNot(*target, material.get()); !why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK");
        co_return;
    }
    const FailureNotice failure;
    {
        BusySign busy;
        if (skillLevelupScript) skillLevelupScript->CaptureSkills(id);
        co_await player.heroes().PromoteHero(id, {consumed});
    }
    const auto hero = ownHero(id);
    if (!hero || player.charInfo->contains(consumed)) co_return co_await failure.Tell("Error_Refused");
    ResetSlots();
    UISoundManager::PlaySound(UI_Preferment);
    if (invScript) invScript->HeroChanged(id, id);
    if (skillLevelupScript) {
        skillLevelupScript->ProcessSkillLevelUp();
        co_await until([this] { return !skillLevelupScript || !skillLevelupScript->object().isActive(); });
    }
    co_await ShowPromotion(before, hero);
    Initialize(hero);
    if (invScript) invScript->SetPromoteMode(false, 0); // back to the fusion panel, as the hero is at level 1 again
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_PROMOTE_COMPLETE");
    if (hero->star_rate == Constants::MAX_STARS) BragChat::SendHeroPromote(hero);
}

// Creates a figure for the animation of a promotion. After a battle, the heroes' screen has no figure of its own.
static Task<Ref<Object>> placeApart(Shared<CharacterInformation> hero) {
    constexpr float timeout = 3; // seconds to wait for the model
    const Ref<Object> place = World::make("PromotionPlace");
    place->transform().setPosition({0, -400, 0}); // far below the battlefield
    place->transform().setRotation(Quaternion::euler(0, 176, 0));
    auto& figure = place->add<HeroFigure>();
    figure.Show(EnterStageScript::TemplatesOf(*hero).back());
    co_await until([place, late = realTime() + timeout] {
        return !place || place->component<HeroFigure>()->figure() || realTime() > late;
    });
    co_return place;
}

Task<> HeroPromoteScript::ShowPromotion(CharacterInformation before, Shared<CharacterInformation> hero) {
    if (!promoteEffect || !invScript) co_return;
    Ref<Object> place = invScript->FigurePlace(), apart;
    if (!place) place = apart = co_await placeApart(hero);
    if (!place) co_return;
    const Ref<Object> scene = clone(*promoteEffect, place->transform().position(), Quaternion());
    Object* step =
        UtilFunctions::FindChild(scene.get(), format("Star{0}->{1}", before.star_rate, before.star_rate + 1));
    static constexpr const char* stars[] = {"star", "star.awakened", "star.radiant"};
    if (step)
        for (Stars* row : step->allBelow<Stars>(Hidden::Include)) row->name = stars[std::clamp(hero->vnum % 10, 0, 2)];
    ObjectStarter* timetable = scene->component<ObjectStarter>();
    if (timetable && timetable->subs.size() > 4) timetable->subs[4] = step;
    if (HeroSlot* card = scene->component<HeroSlot>()) card->Initialize(Shared<BaseInformation>(hero));
    if (auto* moment = scene->component<HeroMoment>()) moment->ShowGains(before, *hero);
    scene->show();
    co_await until([&] { return !scene || !scene->isActive() || !timetable || timetable->time() > 1; });
    if (auto* figure = place ? place->component<HeroFigure>() : nullptr) figure->OnTouchAnim(); // the hero cheers
    co_await until([&] { return !scene || !scene->isActive(); });
    with(apart, [](Object& own) { own.destroy(); });
}

REGISTER(HeroPromoteScript, Component) {
    FIELDS(targetSlot, resultSlot, mtlSlot, promoteEffect, price, gains, future, invScript, skillLevelupScript);
    OPERATIONS(OnMaterialHero, OnEvolve, OnEnhance, OnEnhanceCancel, OnResultInfo);
}

} // namespace game
