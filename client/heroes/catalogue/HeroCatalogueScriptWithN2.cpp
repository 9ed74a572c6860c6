/*
 * Fills the hero list and shows the details of the hero chosen in it. A filter toggle leads to one
 * of the two Show methods, which sort the matching table rows into heroGroups; InitCurrentHeroes
 * then turns these groups into titles and rows of cards. It ends by passing the first card to
 * OnHero, the one place where the chosen hero changes. OnHero keeps the chosen card in lastSlot,
 * from which the forum and summon methods take their hero. FitColumns has to run before a list is
 * built, since titles and rows both depend on columns.
 */
#include "client/heroes/catalogue/HeroCatalogueScriptWithN2.h"

#include <algorithm>

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/heroes/HeroCatalogueTitleSlot.h"
#include "client/heroes/HeroFigure.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/catalogue/HeroCatalogueInformation.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/CSUIElementView.h"
#include "client/ui/MessageBox.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

static const SessionState forgets(HeroCatalogueScriptWithN2::firstHero);

void HeroCatalogueScriptWithN2::onStarted() { start(Start()); }
Task<> HeroCatalogueScriptWithN2::Start() {
    co_await nextFrame(); // the list has its size only after the first frame
    Initialize();
}

void HeroCatalogueScriptWithN2::Initialize() {
    setShown(summonHeroBtn, ServerInfo::Current().DevMode);
    setShown(summonPanel, false);
    FitColumns();
    // Reading the wish also resets it to 0, so the next opening starts with the first hero unless
    // somebody sets firstHero again.
    const int vnum = std::exchange(firstHero, 0);
    const auto wanted = vnum == 0 ? nullptr : GameDataTable::Instance().GetHeroInfo(vnum);
    // The result has to equal the name of a toggle's object: a named hero gives Filter_Named, a
    // Water hero Filter_Water. If no toggle matches, toggles[1] stays the choice.
    const std::string filter = !wanted ? "" : wanted->IS_NAMED() ? "Filter_Named" : "Filter_" + enumText(wanted->Prop);
    Toggle* first = toggles.size() > 1 ? toggles[1].get() : nullptr;
    for (auto& toggle : toggles)
        if (toggle && toggle->object().name() == filter) first = toggle.get();
    // Setting a toggle that is already on would change nothing, so the list is built directly in
    // that case. This branch lists Forest, which fits as long as the toggle that starts on is the
    // one for Forest.
    if (!first || first->isOn()) ShowCurrentHeroes(PROPERTY_TYPE::Forest);
    else first->set(true);
    // Building the list has already chosen its first card, and this replaces that choice. If the
    // wanted hero is not among the cards, the first one stays chosen.
    for (auto& card : cards)
        if (wanted && card && card->currentInfo->vnum == wanted->vnum) OnHero(card.get());
}

void HeroCatalogueScriptWithN2::FitColumns() {
    const float room = heroScrollView ? heroScrollView->panel().rect().width : 0;
    // With a width of 600 and heroWidth 118, five columns fit; a width of 300 has room for two,
    // which heroColumnSize raises to three. Without a scroll view the width counts as 0, so the
    // minimum applies. The inner max prevents a division by zero.
    columns = std::max(heroColumnSize, static_cast<int>(room) / std::max(heroWidth, 1));
    // Moves the first column left by half the distance between the first and the last one, so that
    // a full row is centred. Five columns of 118 give -236.
    if (elementViewScript) elementViewScript->offsetX = -0.5f * static_cast<float>(heroWidth * (columns - 1));
}

// ---- Who is listed ----

void HeroCatalogueScriptWithN2::OnToggleFilter(Toggle* toggle) {
    // Only a toggle that is on rebuilds the list; one that has just been switched off must not
    // replace the list of its successor.
    if (!toggle->isOn()) return;
    // The part after the underscore decides: Filter_Forest gives Forest. Renaming a toggle's
    // object therefore changes what it lists.
    const auto parts = split(toggle->object().name(), '_');
    const std::string filter = parts.size() > 1 ? parts[1] : "";
    setShown(HeroSkillInfoWindow, false);
    if (upper(filter) == "NAMED") ShowCurrentNamedHeroes();
    else ShowCurrentHeroes(toEnum<PROPERTY_TYPE>(filter));
}

// Gives the heroes that may be listed, either the named ones or all others. A hero is left out if
// his Appearance is unset, or if the tables have no character for him at level 1 with his initial
// stars. The rows are erased from a local list, so the callers can filter the result further.
static Rows<CHeroData> heroesInPlay(bool named) {
    const GameDataTable& tables = GameDataTable::Instance();
    Rows<CHeroData> heroes = tables.GetHeroInfos();
    std::erase_if(heroes, [&](auto& hero) {
        return !hero->Appearance || hero->IS_NAMED() != named ||
               !tables.GetCharacterInfo(hero->StartStarRate, hero->vnum, 1, false);
    });
    return heroes;
}

void HeroCatalogueScriptWithN2::ShowCurrentHeroes(PROPERTY_TYPE filter) {
    Rows<CHeroData> heroes = heroesInPlay(false);
    if (filter != PROPERTY_TYPE::None) std::erase_if(heroes, [&](auto& hero) { return hero->Prop != filter; });
    heroGroups.clear();
    // Adds the groups from five stars down to one, each in the order of the table. A group without
    // heroes is stored too; InitCurrentHeroes skips it and gives it no title.
    for (int stars = 5; stars > 0; stars--) {
        Rows<CHeroData> group;
        std::ranges::copy_if(heroes, std::back_inserter(group),
                             [&](auto& hero) { return hero->StartStarRate == stars; });
        heroGroups.set(stars, group);
    }
    InitCurrentHeroes(heroes.size());
}

void HeroCatalogueScriptWithN2::ShowCurrentNamedHeroes() {
    using enum PROPERTY_TYPE;
    static constexpr PROPERTY_TYPE order[] = {Forest, Water, Fire, Light, Dark};
    // Sorts by the position in order first and by number second, so a Forest hero with number 90
    // comes before a Water hero with number 20. An element that is missing from order gets -1 and
    // comes before Forest.
    auto orderOf = [](const Row<CHeroData>& hero) {
        const auto found = std::ranges::find(order, hero->Prop);
        const auto element = found == std::end(order) ? -1 : found - std::begin(order);
        return std::pair(element, hero->vnum);
    };
    Rows<CHeroData> heroes = heroesInPlay(true);
    std::ranges::stable_sort(heroes, {}, orderOf);
    heroGroups.clear();
    // Group 0 makes the title slot show the text for named heroes and no stars.
    heroGroups.set(0, heroes);
    InitCurrentHeroes(heroes.size());
}

// ---- The list ----

void HeroCatalogueScriptWithN2::InitCurrentHeroes(size_t count) {
    for (auto& card : cards)
        if (card) card->object().destroy();
    for (auto& title : titles)
        if (title) title->destroy();
    cards.clear();
    titles.clear();
    // Has to be cleared before OnHero runs below. Otherwise OnHero would still deal with a card of
    // the list that has just been destroyed.
    lastSlot = nullptr;
    setText(heroCount, std::to_string(count));
    // The count above is shown even if parts of the template are missing. In that case the list
    // stays empty and no hero is chosen.
    if (!elementViewScript || !heroContainer || !titleBase || !heroBase) return;

    CSUIElementView& list = *elementViewScript;
    list.Initialize();
    for (auto& [group, heroes] : heroGroups) {
        if (heroes.empty()) continue;
        // Measured before the title is added, so that the ground covers the title and all rows of
        // its group. SetBGHeight can only follow after AddHeroes, when the end of the group is
        // known. The gap of 30 is added last and so stays outside the ground.
        const float top = list.GetCurrentHeight();
        HeroCatalogueTitleSlot* title = AddTitle(group);
        AddHeroes(heroes);
        title->SetBGHeight(static_cast<int>(top - list.GetCurrentHeight()));
        list.AddHeight(30);
    }
    setShown(titleBase, false);
    setShown(heroBase, false);
    list.ApplyBounds();
    if (heroScrollView) heroScrollView->ResetPosition();
    // Makes the details match the new list. If the list is empty, the details of the hero chosen
    // before stay on the screen.
    if (!cards.empty()) OnHero(cards.front().get());
}

HeroCatalogueTitleSlot* HeroCatalogueScriptWithN2::AddTitle(int group) {
    Object& object = clone(titleBase->object(), heroContainer->object());
    titles.emplace_back(object);
    auto* title = object.component<HeroCatalogueTitleSlot>();
    title->Initialize(group);
    // The ground is as wide as a full row, even if the group has fewer heroes than columns: five
    // columns of 118 give 590.
    if (title->bgWidget) title->bgWidget->width = heroWidth * columns;
    elementViewScript->BeginPage();
    elementViewScript->AddChild(object);
    elementViewScript->AddHeight(static_cast<float>(titleHeight));
    elementViewScript->EndPage();
    return title;
}

// Shows a hero with his initial stars, at the highest level for them. A transcended form is shown fully grown instead.
static void fill(HeroSlot& card, const CHeroData& kind) {
    const GameDataTable& tables = GameDataTable::Instance();
    // An ordinary hero needs only his number, level and stars. The fields of a transcended form
    // are filled in one by one below, because its transcendence and skill levels have to be set
    // too.
    if (!isTranscendedForm(kind.vnum))
        return card.Initialize(kind.vnum, tables.GetStarMaxLevel(kind.StartStarRate, 0), kind.StartStarRate, false);
    auto hero = make<CharacterInformation>();
    hero->vnum = kind.vnum;
    hero->star_rate = Constants::MAX_STARS;
    hero->trans_level = Constants::TRANSCENDENCE_MAX_LEVEL;
    hero->level = tables.GetStarMaxLevel(Constants::MAX_STARS, Constants::TRANSCENDENCE_MAX_LEVEL);
    if (const auto skills = tables.GetSkillSlotInfo(kind.vnum)) {
        // Each skill gets its highest level both as its current level and as its limit. Without an
        // entry in the skill table these fields keep their initial values.
        hero->skill_level_0 = hero->skill_max_level_0 = skills->active_max_0;
        hero->skill_level_1 = hero->skill_max_level_1 = skills->active_max_1;
        hero->skill_level_2 = hero->skill_max_level_2 = skills->active_max_2;
    }
    card.Initialize(Shared<BaseInformation>(hero));
}

void HeroCatalogueScriptWithN2::AddHeroes(const Rows<CHeroData>& heroes) {
    std::vector<Object*> row;
    for (size_t i = 0; i < heroes.size(); i++) {
        Object& object = clone(heroBase->object(), heroContainer->object());
        // heroBase is hidden once a list has been built, so each copy is shown explicitly.
        object.show();
        HeroSlot& card = *object.component<HeroSlot>();
        fill(card, *heroes[i]);
        cards.emplace_back(card);
        row.push_back(&object);
        // Collects cards until the row is full or the last hero is reached. Seven heroes in three
        // columns give rows of 3, 3 and 1; without the second condition the incomplete last row
        // would never be placed.
        if (static_cast<int>(row.size()) < columns && i + 1 < heroes.size()) continue;
        elementViewScript->BeginPage();
        elementViewScript->AddChild(row, static_cast<float>(heroWidth));
        elementViewScript->AddHeight(static_cast<float>(heroHeight));
        elementViewScript->EndPage();
        row.clear();
    }
}

// ---- The chosen hero ----

void HeroCatalogueScriptWithN2::OnHero(HeroSlot* slot) {
    const auto hero = slot->GetCharacterInformation();
    if (!hero) return;
    const auto stat = hero->STAT();
    with(summaryInfo, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(hero)); });
    with(HeroInformation, [&](HeroCatalogueInformation& panel) { panel.SetStatInfo(*stat, *hero); });
    // A tap on the card that is already chosen makes the figure react. This has to be tested
    // before lastSlot is overwritten below.
    if (lastSlot == slot) OnTouchAnim();
    // The old marker goes off before the new one goes on. In the other order, a second tap on the
    // same card would leave it without a marker.
    with(lastSlot, [](HeroSlot& last) { last.ShowSelectMarker(false); });
    slot->ShowSelectMarker(true);
    lastSlot = slot;
    // Bosses are shown at 0.6 of the scale that other heroes get.
    if (heroSpot) heroSpot->Show(stat->prefab_path, stat->Job == JOB_TYPE::Boss ? 0.6f : 1);
}
void HeroCatalogueScriptWithN2::OnRefresh() {
    if (heroSpot) heroSpot->Reload();
}
void HeroCatalogueScriptWithN2::OnDrag(Vector2 delta) {
    if (heroSpot) heroSpot->OnDrag(delta);
}
void HeroCatalogueScriptWithN2::OnTouchAnim() {
    if (heroSpot) heroSpot->OnTouchAnim();
}

void HeroCatalogueScriptWithN2::OnForum() {
    const auto hero = lastSlot ? lastSlot->GetCharacterInformation() : nullptr;
    const PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    if (!hero) return;
    // The forum opens only if its panel can be found among the prefabs; otherwise the player gets
    // a message.
    if (panels && panels->Exists("UserForum")) OpenScreen("UserForum", hero->vnum);
    else MessageBox::Tell("Text_NotYet");
}

// ---- For developers: the server gives them the shown hero ----

void HeroCatalogueScriptWithN2::OnSummonPopup() {
    const auto hero = lastSlot ? lastSlot->GetCharacterInformation() : nullptr;
    if (!hero || !summonPanel) return;
    summonPanel->show();
    // Suggests the stars of the shown hero, and level 1 instead of his level, which is the highest
    // for most cards.
    with(summonStarInput, [&](TextInput& input) { input.set(std::to_string(hero->star_rate)); });
    with(summonLevelInput, [](TextInput& input) { input.set("1"); });
}

void HeroCatalogueScriptWithN2::OnSummon() {
    setShown(summonPanel, false);
    const auto hero = lastSlot ? lastSlot->GetCharacterInformation() : nullptr;
    if (!hero || !summonStarInput || !summonLevelInput) return;
    // Text that is not a number becomes 0 and is turned down by the next check. The panel is
    // already closed by then, and no message appears.
    const int star = toIntOr(summonStarInput->text(), 0), level = toIntOr(summonLevelInput->text(), 0);
    if (star < 1 || level < 1) return;
    if (isTranscendedForm(hero->vnum)) {
        // For a transcended form the stars are forced into the range 1 to 2, so an input of 6 is
        // sent as 2. The level is passed on without an upper limit.
        start(SummonHero(hero->vnum, std::clamp(star, 1, 2), level));
        return;
    }
    // For other heroes the level must not exceed the maximum for the entered stars without
    // transcendence. Input beyond that is dropped, not corrected.
    const bool exists = star >= 1 && star <= Constants::MAX_STARS && level >= 1 &&
                        level <= GameDataTable::Instance().GetStarMaxLevel(star, 0);
    if (exists) start(SummonHero(hero->vnum, star, level));
}

Task<> HeroCatalogueScriptWithN2::SummonHero(int vnum, int star, int level) {
    auto& player = user();
    BusySign busy;
    // The request has to finish before the heroes are fetched again, or the fetched list would
    // lack the new one. The busy sign lives until the end of the task and so covers both.
    co_await player.account().TestSetup("hero", std::to_string(vnum), std::to_string(star), std::to_string(level), "");
    co_await player.heroes().GetCharacterInfo();
    co_await nextFrame();
}

// ---- Leaving ----

void HeroCatalogueScriptWithN2::OnClose() {
    float longest = 0;
    // Plays the opening animations backwards and waits for the longest: durations of 0.2 and 0.5
    // give a delay of 0.5. Tweens of other styles are left alone, as they would have no end to
    // wait for. Without any tween the delay is 0.
    for (Tween* tween : object().allBelow<Tween>()) {
        if (tween->style != TweenStyle::Once) continue;
        tween->PlayReverse();
        longest = std::max(longest, tween->duration);
    }
    // Closing again during the animation replaces the pending call instead of adding a second one.
    // The method is named by text here, so renaming it means changing both strings.
    cancelCalls("ClosePanel");
    callLater("ClosePanel", longest);
}
void HeroCatalogueScriptWithN2::ClosePanel() {
    // Both the delayed call and a direct one can end up here, but only the first starts the way
    // back. The flag is not reset, because the scene is being left.
    if (!std::exchange(isLeaving, true)) start(BackToWorldMap());
}

Task<> HeroCatalogueScriptWithN2::BackToWorldMap() {
    BusySign busy;
    // The menu is chosen before the lobby is entered, so that the lobby can already find it.
    LobbyMenu::current = ECurrentMenu::Town;
    PageDoorScript::LeaveForLobby();
    co_await nextFrame();
}

REGISTER(HeroCatalogueScriptWithN2, Component) {
    FIELDS(heroSpot, heroScrollView, elementViewScript, heroContainer, heroCount, titleBase, titleHeight, heroBase,
           heroWidth, heroHeight, heroColumnSize, toggles, summaryInfo, HeroInformation, HeroSkillInfoWindow,
           summonHeroBtn, summonPanel, summonStarInput, summonLevelInput);
    OPERATIONS(OnToggleFilter, OnHero, OnRefresh, OnDrag, OnTouchAnim, OnForum, OnSummonPopup, OnSummon, OnClose,
               ClosePanel);
}

} // namespace game
