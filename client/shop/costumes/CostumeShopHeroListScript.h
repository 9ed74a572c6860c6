#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class ScrollView;
}

namespace game {

class CSUIElementView;
class CostumeShopListScript;
class HeroCatalogueTitleSlot;
class HeroSlot;
struct CHeroData;
struct CShopCostumeData;

// Lists the heroes who can wear costumes, grouped by stars. The list can be limited to one kind of costume.
class CostumeShopHeroListScript : public Component {
public:
    // Set by the template.
    Ref<HeroSlot> heroBase;
    float heroWidth = 120, heroHeight = 124;
    int heroColumnSize = 8; // heroes per row
    Ref<HeroCatalogueTitleSlot> titleBase;
    float titleHeight = 60;
    Ref<CSUIElementView> elementViewScript;
    Ref<ScrollView> heroScrollView;
    Ref<Object> ListsContainer; // hidden while the costumes of one hero are shown
    Ref<CostumeShopListScript> costumeShopList;

    void Initialize();
    void Initialize_CostumeSelect(const std::string& iconName);
    void OnHero(HeroSlot* slot);
    void OnClose();

private:
    void Show(const Rows<CShopCostumeData>& costumes);
    void AddRank(int stars, const Rows<CHeroData>& heroes);

    std::map<int, Rows<CHeroData>, std::greater<>> heroGroups; // by stars
    std::vector<Ref<Object>> entries;
};

} // namespace game
