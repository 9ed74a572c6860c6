#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/store/TextAsset.h"

namespace game {

// Brings the texts of the game, on a template of their own. The title screen clones it and asks it to hand them over.
class LocalizationTable : public Component {
public:
    Ref<TextAsset> CharacterName;
    Ref<TextAsset> SkillDesc;
    Ref<TextAsset> StageName;
    Ref<TextAsset> Item;
    Ref<TextAsset> Rune;
    Ref<TextAsset> Etc;
    Ref<TextAsset> Scenario;
    Ref<TextAsset> Tips;
    Ref<TextAsset> Quest;
    Ref<TextAsset> ShopProduct;
    Ref<TextAsset> Tutor;
    Ref<TextAsset> Tutor_HK; // in place of Tutor in the edition for Hong Kong
    Ref<TextAsset> HeroTalkBox;
    Ref<TextAsset> Help;
    Ref<TextAsset> Transcendence;

    void InitializeLocalization(); // its object goes afterwards
};

} // namespace game
