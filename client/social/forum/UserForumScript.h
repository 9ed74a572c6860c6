#pragma once

#include "client/social/forum/ForumBoard.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace game {

class HeroSlot;

// The board on which players write about a hero and rate him. Buttons open the boards about his other forms and
// elements.
class UserForumScript : public ForumBoard {
public:
    // Set by the template.
    std::vector<Ref<Object>> propDisableList; // cover the buttons of elements in which the hero does not exist
    std::vector<Ref<Object>> starSprite, halfStarSprite; // show the average rating
    std::vector<Ref<Object>> starScoreSprite;            // show the score that the player chooses
    Ref<Button> rateButton;                              // sends the score
    Ref<Object> evaluationPopup;
    Ref<HeroSlot> heroInfo;
    Ref<Label> heroGrade;
    Ref<Object> prevButton, nextButton;

    void Initialize(int vnum);
    void OnPrevButton();
    void OnNextButton();
    void OnPropertyList(Button* button);
    void OpenEvaluation();
    void OnGiveScore(Button* button); // the button's name begins with the score
    void OnEvaluation();
    void CloseEvaluation();
    void OnClose();

    int64_t contentId = 0; // vnum of the hero
    int CurStarScore = 0;

protected:
    int64_t ContentId() const override { return contentId; }
    void ShowSummary(const UserForumInformation& summary) override;

private:
    void ShowHero();
    void InitializePropList();
    void ProcessHeroGrade(int total, int voters);
    Task<> ProcessEvaluation(int score);
    bool isRating = false;
};

} // namespace game
