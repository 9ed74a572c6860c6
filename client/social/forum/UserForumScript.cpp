#include "client/social/forum/UserForumScript.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/SocialRecords.h"
#include "client/social/forum/UserForumSlot.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/TextInput.h"

namespace game {

void UserForumScript::Initialize(int vnum) {
    const auto kind = GameDataTable::Instance().GetHeroInfo(vnum);
    if (!kind && contentId == 0) return OnClose();
    if (!kind) return;
    if (contentId != vnum) ProcessHeroGrade(0, 0); // clears the rating of the hero who was shown before
    contentId = vnum;
    setShown(evaluationPopup, false);
    setShown(prevButton, vnum % 10 > 0 && GameDataTable::Instance().GetHeroInfo(vnum - 1));
    const auto transcended = GameDataTable::Instance().GetFindTransHero(vnum);
    setShown(nextButton, kind->AwakeDest != 0 || (kind->trans_to != 0 && transcended && transcended->Appearance));
    ShowHero();
    InitializePropList();
    ShowBoard();
}

void UserForumScript::ShowHero() {
    const GameDataTable& tables = GameDataTable::Instance();
    const auto kind = tables.GetHeroInfo(static_cast<int>(contentId));
    auto hero = make<CharacterInformation>();
    hero->vnum = kind->vnum;
    if (isTranscendedForm(kind->vnum)) {
        hero->star_rate = Constants::MAX_STARS;
        hero->trans_level = Constants::TRANSCENDENCE_MAX_LEVEL;
        hero->level = hero->MAX_LEVEL();
    } else {
        hero->star_rate = kind->StartStarRate;
        hero->level = tables.GetMaxLevel(kind->StartStarRate) - tables.GetMinLevel(kind->StartStarRate) + 1;
    }
    with(heroInfo, [&](HeroSlot& card) { card.Initialize(hero); });
}

// ---- Other forms and elements ----

void UserForumScript::OnPrevButton() { Initialize(static_cast<int>(contentId) - 1); }
void UserForumScript::OnNextButton() { Initialize(static_cast<int>(contentId) + 1); }

void UserForumScript::InitializePropList() {
    const auto shown = GameDataTable::Instance().GetHeroInfo(static_cast<int>(contentId));
    std::set<PROPERTY_TYPE> elements;
    for (auto& hero : GameDataTable::Instance().GetHeroInfos())
        if (hero->Kind == shown->Kind && hero->Appearance && hero->Awaken == shown->Awaken) elements.insert(hero->Prop);
    for (auto& veil : propDisableList) {
        Button* button = veil ? veil->parent()->component<Button>() : nullptr;
        const auto element = button ? tryEnum<PROPERTY_TYPE>(button->object().name()) : std::nullopt;
        if (!element) continue;
        veil->show(!elements.contains(*element));
        button->setEnabled(elements.contains(*element) && element != shown->Prop);
    }
}

void UserForumScript::OnPropertyList(Button* button) {
    const auto shown = GameDataTable::Instance().GetHeroInfo(static_cast<int>(contentId));
    const auto element = tryEnum<PROPERTY_TYPE>(button->object().name());
    int found = 0;
    for (auto& hero : GameDataTable::Instance().GetHeroInfos())
        if (element && hero->Kind == shown->Kind && hero->Awaken == shown->Awaken &&
            hero->vnum % 10 == shown->vnum % 10 && hero->Prop == *element)
            found = hero->vnum;
    if (found != 0) Initialize(found);
}

// ---- The rating ----

void UserForumScript::ShowSummary(const UserForumInformation& summary) {
    ProcessHeroGrade(summary.Point_TotalCount, summary.Point_UserCount);
}

void UserForumScript::ProcessHeroGrade(int total, int voters) {
    const float stars = voters != 0 ? static_cast<float>(total) / static_cast<float>(voters) : 0;
    setText(heroGrade, format("({0})", std::round(stars * 100) / 100));
    const bool isShown = stars >= 0 && stars <= 5;
    const float part = stars - std::floor(stars);
    const auto full = isShown ? static_cast<size_t>(std::nearbyint(stars)) : 0; // 2.5 becomes 2, and 3.5 becomes 4
    for (size_t i = 0; i < starSprite.size(); i++) setShown(starSprite[i], i < full);
    for (size_t i = 0; i < halfStarSprite.size(); i++)
        setShown(halfStarSprite[i], isShown && part > 0 && part < 0.5f && i == static_cast<size_t>(stars));
}

void UserForumScript::OpenEvaluation() {
    CurStarScore = 0; // clears a score that was chosen but not sent
    setShown(evaluationPopup, true);
    for (auto& star : starScoreSprite) setShown(star, false);
    setEnabled(rateButton, false); // until the player has chosen
}
void UserForumScript::CloseEvaluation() { setShown(evaluationPopup, false); }

void UserForumScript::OnGiveScore(Button* button) {
    CurStarScore = toIntOr(split(button->object().name(), '_').front(), 0);
    for (size_t i = 0; i < starScoreSprite.size(); i++)
        setShown(starScoreSprite[i], static_cast<int>(i) < CurStarScore);
    setEnabled(rateButton, CurStarScore > 0);
}

void UserForumScript::OnEvaluation() {
    if (!isRating) start(ProcessEvaluation(CurStarScore));
}
Task<> UserForumScript::ProcessEvaluation(int score) {
    const During rating(isRating);
    int total = 0, voters = 0;
    {
        BusySign busy;
        std::tie(total, voters) = co_await user().social().VoteUserForumPoint(contentId, score);
    }
    if (voters > 0) ProcessHeroGrade(total, voters); // after a refusal the old rating stays
    CurStarScore = 0;
    CloseEvaluation();
}

void UserForumScript::OnClose() {
    UILoadManager::Instance().Close(object());
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) panels->Release("UserForum");
}

REGISTER(UserForumScript, Component) {
    FIELDS(forumListScroll, forumListTable, baseSlot, moreShowBtn, CommentInput, propDisableList, starSprite,
           halfStarSprite, starScoreSprite, rateButton, evaluationPopup, heroInfo, heroGrade, prevButton, nextButton);
    OPERATIONS(Initialize, OnPrevButton, OnNextButton, OnPropertyList, OnMoreShowForum, OnWrite, OnDelete,
               OpenEvaluation, OnGiveScore, OnEvaluation, CloseEvaluation, OnClose, BringToFront);
}

} // namespace game
