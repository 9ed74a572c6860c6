/*
 * Hands the player's heroes and mails to the lists of two developer screens, turning each map into
 * a plain list first.
 */
#include "client/check/PlainLists.h"

#include "client/heroes/InventoryHeroSplitContainer.h"
#include "client/model/UserDataManager.h"
#include "client/records/SocialRecords.h"
#include "client/social/MailGridScript.h"
#include "client/ui/Screens.h"

namespace game {

template <class T>
static std::vector<Shared<T>> valuesOf(const ById<T>& things) {
    // Stays empty if the map has not been set. The list shares the player's records with the map.
    std::vector<Shared<T>> all;
    if (things)
        for (auto& [id, thing] : *things) all.push_back(thing);
    return all;
}

void PlainLists::Initialize() {
    const auto& player = user();
    for (auto& list : heroes) list->Initialize(valuesOf(player.charInfo));
    if (mails) mails->UpdateGrid(valuesOf(player.mailInfos));
}

void PlainLists::OnClose() { CloseScreen(object()); }

REGISTER(PlainLists, Component) {
    FIELDS(heroes, mails);
    OPERATIONS(Initialize, OnClose);
}

} // namespace game
