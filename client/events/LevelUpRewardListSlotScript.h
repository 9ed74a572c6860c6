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

// A level with its reward.
class LevelUpRewardListSlotScript : public Component {
public:
    // Set by templates.
    Ref<Label> Title, Level;
    Ref<Sprite> IconSprite;         // of the atlas "RewardIcon_Atlas"
    Ref<Object> ClearObject;        // the player has reached the level
    Ref<TweenScale> tweenScale;     // the pulse of ClearObject: just now
    Ref<Object> StarContainer_4, StarContainer_5;

    void Initialize(const Row<CUserExpData>& Data, bool bLevelUpOpen);

private:
    void SpriteInit();
    void LabelUpdate();
    void PlayAni();
    void StarContainerSetting(int StarIndx);

    Row<CUserExpData> Info;
    bool bLevelup = false; // opened by a new level
};

} // namespace game
