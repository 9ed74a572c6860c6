#include "client/check/CardGallery.h"

#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/UserDataManager.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"

namespace game {

namespace {

struct ShownHero {
    int vnum, level, star;
    void (*mark)(HeroSlot&) = nullptr;
    int costume = 0;
    int transcendence = 0;
};

const ShownHero heroes[] = {
    // One to six stars, then awakened heroes.
    {11100, 7, 1},
    {3100, 12, 2},
    {1100, 24, 3},
    {39500, 3, 4},
    {87400, 8, 5},
    {54200, 99, 6},
    {95501, 6, 5},
    {87401, 99, 6},
    {90102, 5, 5},
    {89202, 99, 6},
    // Costumes and transcended heroes.
    {1100, 9, 3, nullptr, 1101},
    {3100, 9, 4, nullptr, 1102},
    {11100, 99, 5, nullptr, 1103},
    {54203, 4, 6, nullptr, 0, 1},
    {87403, 99, 6, nullptr, 0, 2},
    // States.
    {90103, 99, 6, [](HeroSlot& card) { card.ShowSelectMarker(0, true); }, 0, 2},
    {95502, 9, 5, [](HeroSlot& card) { card.ShowSelectMarker(1, true); }},
    {92502, 9, 5, [](HeroSlot& card) { card.SetLock(true); }},
    {1102, 9, 5, [](HeroSlot& card) { card.SetJoin(true); }},
    {39502, 9, 5, [](HeroSlot& card) { card.SetNew(true); }},
    {3102, 9, 5, [](HeroSlot& card) { card.SetRepresentativeIcon(true); }},
    {11102, 9, 5, [](HeroSlot& card) { card.SetArenaIcon(true); }},
    {54202, 9, 5, [](HeroSlot& card) { card.SetDisable(true); }},
    {89202, 9, 5, [](HeroSlot& card) { card.SetBanned(true); }},
    {87402, 9, 5, [](HeroSlot& card) { card.SetFriendMarker(true); }},
    {90103, 99, 6,
     [](HeroSlot& card) {
         card.SetLock(true);
         card.SetJoin(true);
         card.SetArenaIcon(true);
         card.SetRepresentativeIcon(true);
     },
     0, 2},
};

} // namespace

void CardGallery::Initialize() {
    card->object().hide();
    for (auto& hero : heroes) {
        auto& shown = *row->addChild(card->object()).component<HeroSlot>();
        shown.Initialize(hero.vnum, hero.level, hero.star, true, false, false, hero.transcendence != 0,
                         hero.transcendence, hero.costume);
        if (hero.mark) hero.mark(shown);
    }
    std::vector<Shared<CharacterInformation>> owned;
    for (auto& [id, hero] : *UserDataManager::Instance->charInfo) owned.push_back(hero);
    list->Initialize(owned, true);
}

REGISTER(CardGallery, Component) {
    FIELDS(row, card, list);
    OPERATIONS(Initialize);
}

} // namespace game
