#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/store/TextAsset.h"

namespace game {

// The tables with all texts of the game. The title screen calls InitializeLocalization.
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
    Ref<TextAsset> Tutor_HK; // replaces Tutor in the Hong Kong edition
    Ref<TextAsset> HeroTalkBox;
    Ref<TextAsset> Help;
    Ref<TextAsset> Transcendence;

    void InitializeLocalization(); // loads the texts, then destroys this object
};

} // namespace game
