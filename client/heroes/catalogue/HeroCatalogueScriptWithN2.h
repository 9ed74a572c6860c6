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

// The catalogue of all heroes in the game, in a scene of its own. It groups the heroes by their initial stars, and
// shows the chosen hero's figure, stats and skills. Closing the catalogue leads back to the town.
class HeroCatalogueScriptWithN2 : public Component {
public:
    static inline int firstHero = 0; // number of the hero who is chosen when the catalogue opens; 0: the first hero

    // Set by the template.
    Ref<HeroFigure> heroSpot;
    Ref<ScrollView> heroScrollView;
    Ref<CSUIElementView> elementViewScript;
    Ref<Widget> heroContainer;
    Ref<Label> heroCount;
    Ref<HeroCatalogueTitleSlot> titleBase;
    int titleHeight = 50;
    Ref<HeroSlot> heroBase;
    // heroColumnSize is the minimum: wide screens get more columns.
    int heroWidth = 118, heroHeight = 122, heroColumnSize = 3;
    std::vector<Ref<Toggle>> toggles; // with names like Filter_Forest or Filter_Named; toggles[1] is on at first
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

    // The listed heroes by group: 5 to 1 for their initial stars, 0 for heroes of legend.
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
