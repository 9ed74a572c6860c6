#pragma once

#include <string>

#include "client/records/CharacterInformation.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
class Texture;
class TextureWidget;
} // namespace engine

namespace game {

// An entry of a plain list of heroes: face, name, level, stars and some stats. All widgets are optional.
class CharacterSlot : public Component {
public:
    // Set by templates.
    Ref<TextureWidget> faceTex;
    Ref<Label> nameLabel, levelLabel, hpValue, atkValue, defValue, speedValue, atkSpeedValue, concentrateLabel;
    Ref<Sprite> starSprite, bgSprite;
    Ref<Object> arrowSprite, partyLabel, selectedBG, disableBG, playerLeaderMarker;

    void Initialize(const Shared<CharacterInformation>& hero, bool bNoThumbnail = false);
    void Initialize(const Shared<CharacterStatInfo>& stats, bool bNoThumbnail = false);
    void Reset();

    void SetDisable(bool on);
    void SetSelected(bool on);
    void SetThumbnail(const Ref<Texture>& texture);
    void ShowArrow();
    void ShowArrowIf(int modelId); // shows the arrow if modelId is the number of the shown hero
    void HideArrow();
    void OnLocalize();
    void onFrame() override;

    int64_t ID = 0; // id of the hero
    Shared<CharacterStatInfo> StatInfo;
    bool Selected = false;
    std::string ExploreID;

private:
    void ShowParts(bool on);
    bool showsFace = false;
};

} // namespace game
