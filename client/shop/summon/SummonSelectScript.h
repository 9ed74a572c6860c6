#pragma once

#include <map>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
} // namespace engine

namespace game {

class CSUIElementViewGrid;
class CharacterInformation;
class HeroSlot;
struct MailInformation;

// A mail that lets the player choose a hero.
class SummonSelectScript : public Component {
public:
    // Set by the template.
    Ref<Toggle> firstToggle; // all jobs; the toggles are named like the jobs
    Ref<CSUIElementViewGrid> elementViewScript;
    Ref<HeroSlot> heroInfo; // the chosen hero
    Ref<HeroSlot> heroBase; // copied for each hero in the list
    Ref<Object> heroPopup, messagePopup;
    Ref<HeroSlot> popupHeroInfo;
    Ref<Object> criticalSummon; // template of his entrance

    void Initialize(const Shared<MailInformation>& mail);
    void OnJobType(Toggle* toggle);
    void Refresh(JOB_TYPE job);
    void OnSelectHero(HeroSlot* card);
    void OnDetailInfo();
    void OnHeroForum();
    void OnSummonMessagePopup();
    void OnCloseMessagePopup();
    void OnSummonHero();
    void OnClose();

private:
    Task<> UseSelectScroll();
    void Refuse(const char* why);
    Shared<CharacterInformation> Chosen() const;
    int ChosenVnum() const; // 0: none

    Shared<MailInformation> mailInfo;
    std::vector<Ref<Object>> selectHeroList;
    // From the shown form to the base form, which the server expects. The choice can come from a list shown before.
    std::map<int, int> lookupVnum;
    Ref<HeroSlot> lastSelectedSlot;
    bool useSelectScrollProcessing = false;
};

} // namespace game
