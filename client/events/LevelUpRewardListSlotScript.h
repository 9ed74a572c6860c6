#pragma once

#include <string>

#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
class TweenScale;
} // namespace engine

namespace game {

struct CUserExpData;

// A row of the list of level gifts: a level and its gift.
class LevelUpRewardListSlotScript : public Component {
public:
    // Set by templates.
    Ref<Label> Title, Level;
    Ref<Sprite> IconSprite; // from the atlas RewardIcon_Atlas
    Ref<Object> ClearObject;        // shown if the player has reached the level
    Ref<TweenScale> tweenScale;     // lets ClearObject pulse if the player has just reached the level
    Ref<Object> StarContainer_4, StarContainer_5;

    void Initialize(const Row<CUserExpData>& Data, bool bLevelUpOpen);

private:
    void SpriteInit();
    void LabelUpdate();
    void PlayAni();
    void StarContainerSetting(int StarIndx);

    Row<CUserExpData> Info;
    bool bLevelup = false; // the list was opened because of a new level
};

} // namespace game
