/*
 * Shows the panel, fills the hero's card and passes the card's UID on for stats and skills, so the
 * card must be initialized first; without a card nothing is filled.
 */
#include "client/heroes/HeroInfoScript.h"

#include "client/heroes/HeroInformationScript.h"
#include "client/heroes/HeroSlot.h"
#include "engine/core/Object.h"

namespace game {

void HeroInfoScript::Open(const Shared<CharacterInformation>& info) {
    object().show();
    HeroSlot* card = object().component<HeroSlot>();
    if (!card) return;
    card->Initialize(Shared<BaseInformation>(info));
    if (auto* information = object().component<HeroInformationScript>()) information->ShowInformation(card->UID);
    ResetPosition();
}

REGISTER(HeroInfoScript, BaseInfoScript) { OPERATIONS(Open); }

} // namespace game
