/*
 * Fills an entry of a hero list and switches its marks. The overload for a hero sets the id,
 * leader mark and level and leaves the rest to the overload for stats, which keeps them in
 * StatInfo. onFrame and OnLocalize later take the face and the name from there.
 */
#include "client/heroes/CharacterSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/heroes/StatLines.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "engine/base/Number.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void CharacterSlot::Initialize(const Shared<CharacterInformation>& hero, bool bNoThumbnail) {
    ID = hero->id;
    auto* account = UserDataManager::Instance ? user().userinfo.get() : nullptr;
    // An ID of 0 never gets the mark, even if the account's leaderHeroID is 0, too. Without a
    // UserDataManager there is no account to compare with.
    setShown(playerLeaderMarker, account && ID != 0 && account->leaderHeroID == ID);
    Initialize(hero->STAT(), bNoThumbnail);
    setText(levelLabel, std::to_string(hero->level));
}

void CharacterSlot::Initialize(const Shared<CharacterStatInfo>& stats, bool bNoThumbnail) {
    StatInfo = stats;
    ShowParts(true);
    OnLocalize();
    // Each star adds 44 to the width, so a rate of 3 gives 132.
    with(starSprite, [&](Sprite& stars) { stars.width = 44 * stats->STAR_RATE; });
    setText(hpValue, std::to_string(stats->HPMaximum));
    setText(atkValue, std::to_string(stats->ATK));
    setText(defValue, std::to_string(shownDefence(*stats)));
    setText(speedValue, statNumber(stats->MoveSpeed));
    setText(atkSpeedValue, statNumber(stats->AtkSpeed));
    setText(concentrateLabel, std::to_string(cutToInt(stats->CriRate)));
    showsFace = !bNoThumbnail;
    // onFrame fills only an empty texture, so the old face has to go first. With bNoThumbnail, the
    // texture is left alone, and SetThumbnail can supply it.
    if (showsFace) setTexture(faceTex, nullptr);
    onFrame();
}

void CharacterSlot::onFrame() {
    // While the texture is null, each frame asks again. Once it is set, this costs only the check.
    if (showsFace && StatInfo && faceTex && !faceTex->texture)
        faceTex->texture = LoadFaceIcons().GetFace(StatInfo->face_path);
}

void CharacterSlot::OnLocalize() {
    if (StatInfo) setText(nameLabel, localized(StatInfo->NAME));
}

void CharacterSlot::ShowParts(bool on) {
    for (const Ref<Component>& part :
         {Ref<Component>(faceTex), Ref<Component>(nameLabel), Ref<Component>(levelLabel), Ref<Component>(starSprite),
          Ref<Component>(bgSprite), Ref<Component>(hpValue), Ref<Component>(atkValue), Ref<Component>(defValue),
          Ref<Component>(speedValue), Ref<Component>(atkSpeedValue), Ref<Component>(concentrateLabel)})
        setEnabled(part, on);
}

// Leaves StatInfo and the marks for selection, disabling and the arrow as they are. The next
// Initialize switches the parts on again.
void CharacterSlot::Reset() {
    ID = 0;
    setShown(partyLabel, false);
    setShown(playerLeaderMarker, false);
    ShowParts(false);
}

void CharacterSlot::SetDisable(bool on) { setShown(disableBG, on); }
void CharacterSlot::SetSelected(bool on) {
    Selected = on;
    setShown(selectedBG, on);
}
void CharacterSlot::SetThumbnail(const Ref<Texture>& texture) { setTexture(faceTex, texture); }
void CharacterSlot::ShowArrow() { setShown(arrowSprite, true); }
void CharacterSlot::HideArrow() { setShown(arrowSprite, false); }
// Compares the number of the hero's kind, not the ID, so two heroes of one kind both match.
// Another number doesn't hide an arrow that is already shown.
void CharacterSlot::ShowArrowIf(int modelId) {
    if (StatInfo && StatInfo->No == modelId) ShowArrow();
}

REGISTER(CharacterSlot, Component) {
    FIELDS(faceTex, nameLabel, levelLabel, hpValue, atkValue, defValue, speedValue, atkSpeedValue, concentrateLabel,
           starSprite, bgSprite, arrowSprite, partyLabel, selectedBG, disableBG, playerLeaderMarker);
    OPERATIONS(ShowArrow, HideArrow, OnLocalize);
}

} // namespace game
