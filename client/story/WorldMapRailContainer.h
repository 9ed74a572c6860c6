#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// The stages of an act on its island of the story's map. The touch layer WorldRailTouchScript draws their marks.
class WorldMapRailContainer : public Component {
public:
    // Set by the template; all are optional.
    Ref<Object> railContainerObject;
    std::vector<Ref<Object>> rails; // positions of the stages on the island; hidden while a stage is closed
    Ref<Object> closed_object;      // shown over a closed act; the texts in its child "ConditionLabel" say why
    Ref<Object> cursor;             // stands at the last open stage; hidden once the act is won
    Ref<Object> bossIconObject, hellIconObject;
    Ref<ParticleTerminator> hellIconEffect, LandEffect;
    Color bgColor{1, 1, 1, 1}, MapColor{1, 1, 1, 1}, hellColor{1, 1, 1, 1}, hellMapColor{0.5f, 0.5f, 0.5f, 1};

    int ACT() const { return Act; }
    bool CLOSED() const { return bClosed; }
    float railAlpha() const { return alpha; } // opacity of the marks: 1 in mid-screen, 0 half an island away
    Color GetBGColor(DUNGEON_DIFFICULTY difficulty) const;

    void Initialize(int act, DUNGEON_DIFFICULTY difficult);
    bool IsOpen(int stage) const; // whether the player may enter the stage
    void OpenStageFromTouch(int stage);
    void SetRailAlpha(float distance); // from the island to the middle of the screen, in islands
    void PlayLandEffect();
    void StopLandEffect();
    void SetClosed();

private:
    void ShowRails();
    void ShowCondition();
    void ShowLook();

    bool bClosed = false;
    int Act = 0;
    DUNGEON_DIFFICULTY currentDifficult{};
    float alpha = 1;
};

} // namespace game
