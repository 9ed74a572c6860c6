#include "client/shop/summon/SummonSelectScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/HeroSlot.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/shop/summon/SummonMail.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UILoadManager.h"
#include "engine/base/Text.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void SummonSelectScript::Initialize(const Shared<MailInformation>& mail) {
    mailInfo = mail;
    lookupVnum.clear();
    with(heroInfo, [](HeroSlot& card) { card.SetEmpty(); });
    if (!firstToggle) Refresh(JOB_TYPE::None);
    else firstToggle->choose(); // calls OnJobType, which fills the list
}

void SummonSelectScript::OnJobType(Toggle* toggle) {
    if (toggle->isOn()) Refresh(tryEnum<JOB_TYPE>(toggle->object().name()).value_or(JOB_TYPE::None));
}

// ---- The list ----

void SummonSelectScript::Refuse(const char* why) {
    MessageBox::Tell(why);
    OnClose();
}

// Returns the last form to which a hero can awaken.
static int awakened(int vnum) {
    const GameDataTable& tables = GameDataTable::Instance();
    for (int steps = 0; steps < 10; steps++) {
        const auto kind = tables.GetHeroInfo(vnum);
        if (!kind || kind->AwakeDest == 0) break;
        vnum = kind->AwakeDest;
    }
    return vnum;
}

void SummonSelectScript::Refresh(JOB_TYPE job) {
    clearSlots(selectHeroList);
    lastSelectedSlot = nullptr;
    if (!mailInfo) return; // toggles report their state before Initialize is called
    const RewardInfo* scroll = findScroll(*mailInfo, REWARD_TYPE::SELECT_SCROLL);
    if (!scroll) return Refuse("ERR_NO_SELECT_SCROLL_MAIL");
    const auto stars = tryInt64(scroll->value0), form = tryInt64(scroll->value1);
    if (!stars) return Refuse("ERR_UNKNOWN_SELECT_SCROLL_VALUE");
    if (!form) return Refuse("ERR_UNKNOWN_SELECT_SCROLL_TYPE");

    const bool isBase = *form == 0 || *form == 1;
    with(elementViewScript, [](CSUIElementViewGrid& list) { list.Initialize(); });
    fillSlots(selectHeroList, heroBase, GameDataTable::Instance().GetSelectHeroData_Job(static_cast<int>(*stars), job),
              [&](HeroSlot& card, auto& row) {
                  const int shown = isBase ? row->vnum : awakened(row->vnum);
                  lookupVnum[shown] = row->vnum;
                  card.Initialize(shown, 1, isBase ? row->StartStarRate : 4);
              });
    with(elementViewScript, [](CSUIElementViewGrid& list) {
        list.Reposition();
        with(list.scrollView, [](ScrollView& view) { view.ResetPosition(); });
    });
}

void SummonSelectScript::OnSelectHero(HeroSlot* card) {
    if (lastSelectedSlot) lastSelectedSlot->ShowSelectMarker(0, false);
    lastSelectedSlot = card;
    card->ShowSelectMarker(0, true);
    with(heroInfo, [&](HeroSlot& shown) { shown.Initialize(card->GetCharacterInformation()); });
}

// ---- The chosen hero ----

Shared<CharacterInformation> SummonSelectScript::Chosen() const {
    return heroInfo ? heroInfo->GetCharacterInformation() : nullptr;
}

static void askForAHero() { MessageBox::Tell("Text_SelectHero_NotSelect", "Text_OK"); }

void SummonSelectScript::OnDetailInfo() {
    const auto hero = Chosen();
    if (!hero) return askForAHero();
    if (Object* popup = InfoPopup::Open(heroPopup)) popup->send("Initialize", HeroPopupInfo{.hero = hero});
}
void SummonSelectScript::OnHeroForum() {
    const auto hero = Chosen();
    if (!hero) return askForAHero();
    if (Object* board = OpenScreen("UserForum", hero->vnum))
        raiseAbove(*board, object()); // in a battle, this screen would cover the forum
}

void SummonSelectScript::OnSummonMessagePopup() {
    if (ChosenVnum() == 0) return askForAHero();
    setShown(messagePopup, true);
    with(popupHeroInfo, [&](HeroSlot& card) { card.Initialize(Chosen()); });
}
void SummonSelectScript::OnCloseMessagePopup() { setShown(messagePopup, false); }
void SummonSelectScript::OnSummonHero() {
    OnCloseMessagePopup();
    if (!useSelectScrollProcessing) start(UseSelectScroll());
}

int SummonSelectScript::ChosenVnum() const {
    const auto hero = Chosen();
    if (!hero) return 0;
    const auto base = lookupVnum.find(hero->vnum);
    return base == lookupVnum.end() ? 0 : base->second;
}

Task<> SummonSelectScript::UseSelectScroll() {
    const During claiming(useSelectScrollProcessing);
    const int vnum = ChosenVnum();
    if (vnum == 0) co_return;
    const bool isShown = co_await claimHero(mailInfo, REWARD_TYPE::SELECT_SCROLL, std::to_string(vnum),
                                            SUMMON_TYPE::SELECT_SCROLL, criticalSummon);
    if (!isShown) co_await MessageBox::Tell("Text_Error_Select_Scroll");
    OnClose();
}

void SummonSelectScript::OnClose() {
    useSelectScrollProcessing = false;
    UILoadManager::Instance().Close(object());
    object().destroy();
}

REGISTER(SummonSelectScript, Component) {
    FIELDS(firstToggle, elementViewScript, heroInfo, heroBase, heroPopup, messagePopup, popupHeroInfo, criticalSummon);
    OPERATIONS(Initialize, OnJobType, OnSelectHero, OnDetailInfo, OnHeroForum, OnSummonMessagePopup,
               OnCloseMessagePopup, OnSummonHero, OnClose);
}

} // namespace game
