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

// A plain entry about a hero: face, name, level, stars and some stats. Only faceTex is required.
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
    void ShowArrowIf(int modelId); // a hero number
    void HideArrow();
    void OnLocalize();
    void onFrame() override;

    int64_t ID = 0; // of the hero
    Shared<CharacterStatInfo> StatInfo;
    bool Selected = false;
    std::string ExploreID; // for the screen that uses the entry

private:
    void ShowParts(bool on);
    bool showsFace = false;
};

} // namespace game
