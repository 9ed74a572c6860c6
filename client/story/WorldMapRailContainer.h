#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// The stages of an act on its island of the story's map. WorldRailTouchScript draws a mark over each stage.
class WorldMapRailContainer : public Component {
public:
    // Set by the template; all are optional.
    Ref<Object> railContainerObject;
    std::vector<Ref<Object>> rails; // positions of the stages on the island; each is hidden while its stage is locked
    Ref<Object> closed_object;      // shown over a locked act; the texts in its child "ConditionLabel" say why
    Ref<Object> cursor;             // stands at the last open stage; hidden once the act is won
    Ref<Object> bossIconObject, hellIconObject;
    Ref<ParticleTerminator> hellIconEffect, LandEffect;
    Color bgColor{1, 1, 1, 1}, MapColor{1, 1, 1, 1}, hellColor{1, 1, 1, 1}, hellMapColor{0.5f, 0.5f, 0.5f, 1};

    int ACT() const { return Act; }
    bool CLOSED() const { return bClosed; }
    // Opacity of the island's marks. They fade out when the island leaves the middle of the screen.
    float railAlpha() const { return alpha; }
    Color GetBGColor(DUNGEON_DIFFICULTY difficulty) const;

    void Initialize(int act, DUNGEON_DIFFICULTY difficult);
    bool IsOpen(int stage) const; // whether the player may enter the stage
    void OpenStageFromTouch(int stage);
    // Fades the marks by the island's distance from the middle of the screen. 1 is the distance between two islands.
    void SetRailAlpha(float distance);
    void PlayLandEffect();
    void StopLandEffect();
    void SetClosed();

private:
    void ShowRails();
    void ShowCondition();
    void ShowColours();

    bool bClosed = false;
    int Act = 0;
    DUNGEON_DIFFICULTY currentDifficult{};
    float alpha = 1;
};

} // namespace game
