#include "client/shop/summon/ElevenSummonScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/SoulStones.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/TransformCurveAnimation.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"
#include "client/shop/summon/CriticalSummonScript.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

static constexpr size_t noCard = ElevenSummonScript::MaxCardCount;

void ElevenSummonScript::onCreated() {
    MessageBox::hideCards = tied([this](bool hidden) { hidden ? HideCards() : UnhideCards(); });
}
void ElevenSummonScript::onDestroyed() {
    MessageBox::hideCards = nullptr;
    Tutorial::SendTutorialMessage("EVENT_SUMMON_HERO_BACK");
}

void ElevenSummonScript::Initialize(const SummonedHeroes& summoned) {
    heroes = summoned.heroes;
    summonType = summoned.type;
    const bool isSpecial =
        summonType == SUMMON_TYPE::CRYSTAL_SCROLL_10 || summonType == SUMMON_TYPE::CRYSTAL_SCROLL_10_1;
    goodStarRateMin = isSpecial ? 4 : 3;
    isSelectMode = false;
    ShowButtons(false);
}

// ---- The cards ----

// Creates heroes for a screen that was opened without a summon. Returns none if there is a server: only the emulated
// account can create heroes by itself.
static std::vector<Shared<CharacterInformation>> sampleHeroes() {
    std::vector<Shared<CharacterInformation>> heroes;
    auto* device = dynamic_cast<UserDataManagerStandalone*>(UserDataManager::Instance.get());
    while (device && heroes.size() < ElevenSummonScript::MaxCardCount)
        heroes.push_back(device->CreateHero(0, gameRandom().range(3, 5)));
    return heroes;
}

void ElevenSummonScript::onStarted() {
    if (heroes.empty()) Initialize({sampleHeroes(), summonType});
    setShown(ButtonOpenAll, false);
    LayOut();
    start(Arrive());
    cancelCalls("InvokeButton");
    callLater("InvokeButton", 2);
}

void ElevenSummonScript::onFrame() { setShown(Veil, isWorking); }

void ElevenSummonScript::LayOut() {
    if (heroes.size() > MaxCardCount) log::warning("Why 11Gacha Heroes Data Count 12?");
    heroes.resize(std::min({heroes.size(), MaxCardCount, cardPositions.size()}));
    for (size_t i = 0; i < cards.size(); i++) {
        setShown(cards[i], i < heroes.size());
        if (i < selectedPositions.size()) setShown(selectedPositions[i], false);
    }
    with(lowerCards, [](Grid& row) { row.Reposition(); });
    cardObjects.clear();
    const bool isGeneral = summonType == SUMMON_TYPE::NORMAL_SCROLL_10;
    for (size_t i = 0; i < heroes.size(); i++) {
        const bool isGood = heroes[i]->star_rate >= goodStarRateMin;
        const auto& letter = isGeneral ? isGood ? goodGeneralCard : normalGeneralCard
                             : isGood  ? goodSpecialCard
                                       : normalSpecialCard;
        if (!letter || !cardPositions[i]) {
            cardObjects.emplace_back();
            continue;
        }
        Object& copy = clone(*letter, *cardPositions[i]);
        copy.show();
        cardObjects.emplace_back(copy);
        // When the card is open, the button in `copy` covers `cards[i]`, so both must call OnTouch.
        if (Button* hero = copy.below<Button>(Hidden::Include))
            hero->onClick.add([this, card = cards[i]] { OnTouch(card.get()); });
        Widget* light = nullptr;
        const auto rank = static_cast<size_t>(std::max(heroes[i]->star_rate - 3, 0));
        if (!rankColors.empty() && UtilFunctions::GetChildComponentByName(&copy, "Rays", light))
            light->color = rankColors[std::min(rank, rankColors.size() - 1)];
    }
}

static void play(const Ref<SoundClip>& sound) {
    if (sound) SoundManager::Instance().PlaySound(sound, {}, 1, true);
}

// Plays a sound for each card, in the rhythm in which the cards appear.
Task<> ElevenSummonScript::Arrive() {
    for (size_t i = 0; i < heroes.size(); i++) {
        co_await seconds(0.05f);
        if (!arrivals.empty()) play(arrivals[i % arrivals.size()]);
        if (heroes[i]->star_rate >= goodStarRateMin) play(goodArrival);
    }
}

void ElevenSummonScript::InvokeButton() { setShown(ButtonOpenAll, true); }

size_t ElevenSummonScript::IndexOf(const Object* card) const {
    const std::string_view name = card ? std::string_view(card->name()) : "";
    const int number = name.size() > 2 ? toIntOr(name.substr(name.size() - 2), 0) : 0;
    const auto index = static_cast<size_t>(number - 1);
    return index < heroes.size() ? index : noCard;
}

bool ElevenSummonScript::IsOpened(Object* card) const {
    const Object* open = UtilFunctions::FindChild(card, "TouchEffect");
    return !open || open->isShown();
}

void ElevenSummonScript::Open(Object* card) {
    const size_t index = IndexOf(card);
    if (index == noCard || IsOpened(card)) return;
    Object* open = UtilFunctions::FindChild(card, "TouchEffect");
    open->show(); // the tweens of this part turn the card over
    if (HeroSlot* slot = open->component<HeroSlot>()) slot->Initialize(heroes[index]);
    const auto rank = static_cast<size_t>(std::max(heroes[index]->star_rate - 3, 0));
    if (!openings.empty()) play(openings[std::min(rank, openings.size() - 1)]);
    if (Object* back = UtilFunctions::FindChild(card, "Letter")) beginTween<TweenScale>(*back, 0.12f, Vector3{0, 1, 1});
}

// ---- Opening cards ----

void ElevenSummonScript::OnTouch(Object* card) {
    if (isCallPending("InvokeButton")) {
        cancelCalls("InvokeButton");
        InvokeButton();
    }
    if (IndexOf(card) == noCard || isWorking) return;
    if (!IsOpened(card)) OnOpen(card);
    else if (isSelectMode) Select(card);
}

void ElevenSummonScript::OnOpen(Object* card) {
    if (const size_t index = IndexOf(card); index != noCard && !bOpenAll && !isWorking) start(OpenOne(index));
}

Task<> ElevenSummonScript::Reveal(size_t index) {
    if (heroes[index]->star_rate >= 4 && CriticalSummonPrefab) {
        const Ref<Object> entrance = CriticalSummonScript::Show(*CriticalSummonPrefab, heroes[index], summonType);
        co_await until([entrance] { return !entrance; });
    }
    Open(cards[index].get());
}

Task<> ElevenSummonScript::OpenOne(size_t index) {
    const During working(isWorking);
    co_await Reveal(index);
    EndOpening();
}

void ElevenSummonScript::OnOpenAll() {
    if (bOpenAll || isWorking) return;
    bOpenAll = true;
    setShown(ButtonOpenAll, false);
    start(OpenAllProcess());
}

Task<> ElevenSummonScript::OpenAllProcess() {
    const During working(isWorking);
    for (size_t i = 0; i < heroes.size(); i++) {
        if (!cards[i] || IsOpened(cards[i].get())) continue;
        co_await Reveal(i);
        co_await seconds(0.1f);
    }
    EndOpening();
}

void ElevenSummonScript::EndOpening() {
    for (size_t i = 0; i < heroes.size(); i++)
        if (cards[i] && !IsOpened(cards[i].get())) return;
    setShown(ButtonOpenAll, false);
    setShown(ButtonClose, true);
    ShowSelectMode();
}

// ---- Picking heroes ----

bool ElevenSummonScript::IsMarked(size_t index) const {
    return index < selectedPositions.size() && selectedPositions[index] && selectedPositions[index]->isShown();
}
std::vector<size_t> ElevenSummonScript::Marked() const {
    std::vector<size_t> marked;
    for (size_t i = 0; i < heroes.size(); i++)
        if (IsMarked(i)) marked.push_back(i);
    return marked;
}

void ElevenSummonScript::ShowButtons(bool isSelecting) {
    const bool hasMarks = isSelecting && !Marked().empty();
    setShown(ButtonSelectAll, isSelecting);
    setShown(ButtonSell, hasMarks);
    setShown(ButtonSellDisable, isSelecting && !hasMarks);
    setShown(ButtonSoulExtraction, hasMarks);
    setShown(ButtonSoulExtractionDisable, isSelecting && !hasMarks);
    setShown(SoulStoneAmountContainer, isSelecting);
}

void ElevenSummonScript::ShowSelectMode() {
    isSelectMode = true;
    for (auto& mark : selectedPositions) setShown(mark, false);
    for (auto& card : cardObjects)
        if (Button* hero = card ? card->below<Button>() : nullptr) hero->setEnabled(true);
    SetSoulStoneCurrentAmountLabels();
    ShowMarks();
}

void ElevenSummonScript::ShowMarks() {
    ShowButtons(true);
    setText(SelectAllLabel, localized(Marked().size() == heroes.size() ? "Text_DeselectAll" : "Text_SelectAll"));
    SetSoulStoneSelectedAmountLabels();
}

void ElevenSummonScript::Select(Object* card) {
    const size_t index = IndexOf(card);
    if (index >= selectedPositions.size()) return;
    setShown(selectedPositions[index], !IsMarked(index));
    ShowMarks();
}

void ElevenSummonScript::OnSelectAll() {
    if (isWorking) return;
    const bool all = Marked().size() < heroes.size();
    for (size_t i = 0; i < heroes.size() && i < selectedPositions.size(); i++) setShown(selectedPositions[i], all);
    ShowMarks();
}

void ElevenSummonScript::SetSoulStoneCurrentAmountLabels() {
    const auto& stock = user().userSummonResourceInformation;
    if (!stock) return;
    for (size_t i = 0;
         auto& label : {FireStoneAmount, WaterStoneAmount, ForestStoneAmount, LightStoneAmount, DarkStoneAmount}) {
        const int count = i < stock->soul_stones.size() ? stock->soul_stones[i] : 0;
        setText(label, std::to_string(count));
        setColor(label, count == Constants::MAX_SOULSTONE_COUNT ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1});
        i++;
    }
}

void ElevenSummonScript::SetSoulStoneSelectedAmountLabels() {
    std::vector<Shared<CharacterInformation>> marked;
    for (size_t i : Marked()) marked.push_back(heroes[i]);
    const auto gains = soulYieldOf(marked).stones;
    const Color gained{1, 214 / 255.0f, 23 / 255.0f, 1};
    for (size_t i = 0; auto& label : {FireStoneEarnAmount, WaterStoneEarnAmount, ForestStoneEarnAmount,
                                      LightStoneEarnAmount, DarkStoneEarnAmount}) {
        setText(label, gains[i] > 0 ? format("(+{0})", gains[i]) : "");
        setColor(label, gained);
        i++;
    }
}

// ---- Selling, soul stones ----

void ElevenSummonScript::SayFarewell(Farewell way) {
    if (!isWorking && !Marked().empty()) start(FarewellProcess(way));
}

const Ref<Object>& ElevenSummonScript::EffectOf(Farewell way, size_t index) const {
    static const Ref<Object> none;
    if (way == Farewell::Sale) return SellEffect;
    const auto kind = GameDataTable::Instance().GetHeroInfo(heroes[index]->vnum);
    const Ref<Object>* effects[] = {&ExtractEffectFire,  &ExtractEffectWater, &ExtractEffectForest,
                                    &ExtractEffectLight, &ExtractEffectDark,  &none};
    return *effects[kind ? soulStoneOf(kind->Prop).value_or(5) : 5];
}

Task<> ElevenSummonScript::FarewellProcess(Farewell way) {
    const During working(isWorking);
    std::vector<size_t> marked = Marked();
    if (way == Farewell::SoulStones) std::erase_if(marked, [&](size_t i) { return !givesSoulStones(*heroes[i]); });
    std::vector<Shared<CharacterInformation>> leaving;
    for (size_t i : marked) leaving.push_back(heroes[i]);
    if (!co_await agreeTo(way, leaving)) co_return;
    ShowButtons(false);
    setShown(ButtonClose, false);
    setShown(SoulStoneAmountContainer, way == Farewell::SoulStones);
    const std::string result = resultOf(way, leaving);
    HideCards();
    const bool haveLeft = co_await carryOut(way, leaving);
    UnhideCards();
    if (!haveLeft) {
        isWorking = false;
        Close();
        co_return;
    }
    SetSoulStoneCurrentAmountLabels();
    for (size_t i : marked) {
        co_await seconds(cardEffectTerm);
        const auto& effect = EffectOf(way, i);
        if (!effect || !cardPositions[i]) continue;
        Object& copy = clone(*effect, *cardPositions[i]);
        copy.show();
        setShown(selectedPositions[i], false);
        if (auto* motion = copy.component<TransformCurveAnimation>()) motion->target = cardObjects[i];
    }
    co_await seconds(resultPopUpTerm);
    if (way == Farewell::Sale) co_await MessageBox::Tell(result);
    isWorking = false;
    Close();
}

// ---- Message boxes ----

void ElevenSummonScript::HideCards() {
    if (std::exchange(isHidden, true)) return;
    setShown(CardUiRoot, false);
    wasSelectMode = std::exchange(isSelectMode, false);
}
void ElevenSummonScript::UnhideCards() {
    if (!isHidden || MessageBox::waitCount > 0) return;
    isHidden = false;
    setShown(CardUiRoot, true);
    isSelectMode = wasSelectMode;
}

void ElevenSummonScript::Close() {
    if (!isWorking) object().destroy();
}

REGISTER(ElevenSummonScript, Component) {
    FIELDS(CardUiRoot, lowerCards, cards, cardPositions, selectedPositions, CriticalSummonPrefab, normalSpecialCard,
           goodSpecialCard, normalGeneralCard, goodGeneralCard, ButtonOpenAll, ButtonClose, ButtonSelectAll, ButtonSell,
           ButtonSellDisable, ButtonSoulExtraction, ButtonSoulExtractionDisable, SelectAllLabel, UiPanel, Veil,
           SellEffect, ExtractEffectFire, ExtractEffectWater, ExtractEffectForest, ExtractEffectLight,
           ExtractEffectDark, SoulStoneAmountContainer, FireStoneAmount, WaterStoneAmount, ForestStoneAmount,
           LightStoneAmount, DarkStoneAmount, FireStoneEarnAmount, WaterStoneEarnAmount, ForestStoneEarnAmount,
           LightStoneEarnAmount, DarkStoneEarnAmount, cardEffectTerm, resultPopUpTerm, rankColors, arrivals,
           goodArrival, openings);
    OPERATIONS(Initialize, OnTouch, OnOpen, OnOpenAll, InvokeButton, OnSelectAll, OnSellSelected, OnSoulExtractSelected,
               HideCards, UnhideCards, Close);
}

} // namespace game
