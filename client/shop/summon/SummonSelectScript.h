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

// The screen on which the player chooses the hero whom a mail gives him.
class SummonSelectScript : public Component {
public:
    // Set by the template.
    Ref<Toggle> firstToggle; // the tab for all jobs; all tabs are named like the members of JOB_TYPE
    Ref<CSUIElementViewGrid> elementViewScript;
    Ref<HeroSlot> heroInfo; // the chosen hero
    Ref<HeroSlot> heroBase; // copied for each hero in the list
    Ref<Object> heroPopup, messagePopup;
    Ref<HeroSlot> popupHeroInfo;
    Ref<Object> criticalSummon; // template of the screen that presents the new hero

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
    int ChosenVnum() const; // 0: no hero is chosen

    Shared<MailInformation> mailInfo;
    std::vector<Ref<Object>> selectHeroList;
    // Key: the vnum with which the list shows a hero. Value: the vnum of the hero's base form, which the server
    // expects.
    std::map<int, int> lookupVnum;
    Ref<HeroSlot> lastSelectedSlot;
    bool useSelectScrollProcessing = false;
};

} // namespace game
