#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class ScrollView;
class TextInput;
class Toggle;
class Widget;
} // namespace engine

namespace game {

class CSUIElementView;
class CharacterInformation;
class HeroCatalogueInformation;
class HeroCatalogueTitleSlot;
class HeroFigure;
class HeroSlot;
struct CHeroData;

// The catalogue of all heroes in the game, in a scene of its own. It groups them by the stars with which they begin,
// and shows the chosen one as a living figure with his stats and skills. Closing it leads back to the town.
class HeroCatalogueScriptWithN2 : public Component {
public:
    static inline int firstHero = 0; // number of the hero who is chosen when the catalogue opens; 0: the first one

    // Set by the template.
    Ref<HeroFigure> heroSpot;
    Ref<ScrollView> heroScrollView;
    Ref<CSUIElementView> elementViewScript;
    Ref<Widget> heroContainer; // holds the entries of the list
    Ref<Label> heroCount;
    Ref<HeroCatalogueTitleSlot> titleBase;
    int titleHeight = 50;
    Ref<HeroSlot> heroBase;
    int heroWidth = 118, heroHeight = 122, heroColumnSize = 3; // wide screens get more columns
    std::vector<Ref<Toggle>> toggles; // named like Filter_Forest or Filter_Named; the second one is on at first
    Ref<HeroSlot> summaryInfo;
    Ref<HeroCatalogueInformation> HeroInformation;
    Ref<Object> HeroSkillInfoWindow;
    Ref<Object> summonHeroBtn, summonPanel; // for developers
    Ref<TextInput> summonStarInput, summonLevelInput;

    void Initialize();
    void OnToggleFilter(Toggle* toggle);
    void ShowCurrentHeroes(PROPERTY_TYPE filter); // None: all elements
    void ShowCurrentNamedHeroes();
    void OnHero(HeroSlot* slot);
    void OnRefresh();
    void OnDrag(Vector2 delta);
    void OnTouchAnim();
    void OnForum();
    void OnSummonPopup();
    void OnSummon();
    void OnClose();
    void ClosePanel();

    void onStarted() override;

    // The listed heroes by group: 5 to 1 for the stars with which they begin, 0 for heroes of legend.
    const OrderedMap<int, Rows<CHeroData>>& groups() const { return heroGroups; }

private:
    Task<> Start();
    void InitCurrentHeroes(size_t count);
    HeroCatalogueTitleSlot* AddTitle(int group);
    void AddHeroes(const Rows<CHeroData>& heroes);
    void FitColumns();
    Task<> SummonHero(int vnum, int star, int level);
    Task<> BackToWorldMap();

    OrderedMap<int, Rows<CHeroData>> heroGroups;
    std::vector<Ref<HeroSlot>> cards;
    std::vector<Ref<Object>> titles;
    Ref<HeroSlot> lastSlot;
    int columns = 3;
    bool isLeaving = false;
};

} // namespace game
