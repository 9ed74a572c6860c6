#pragma once

#include <limits>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/battle/statuses/StatusEffectManager.h"
#include "engine/base/Vector.h"
#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {
class Grid;
class Label;
class ProgressBar;
class Sprite;
class Widget;
} // namespace engine

namespace game {

struct UnitSign;

// The bar over a unit's head: its health, the icons of its statuses, and a sign. HudBars.cpp updates and places it.
struct HPBarInfo {
    HPBarInfo() = default;
    HPBarInfo(Object& panel, bool beyond);
    static std::vector<Ref<Sprite>> PiecesOf(Object* gauge); // the parts HP1 to HP4 of a gauge; empty: it is whole

    Ref<Object> Panel;
    Ref<Widget> uiSpr;
    Ref<Object> Gauges;
    Ref<ProgressBar> Loss; // marks the health that the unit has just lost
    Ref<Sprite> HPBar, SPBar;
    Ref<Sprite> Coat; // shows how much damage the unit's shield still absorbs
    std::vector<Ref<Sprite>> HPBars; // the health in several pieces, if there is no HPBar
    Color HealthColor, HealthLowerColor; // usual colours of HPBar at its upper and its lower edge
    Ref<Object> LevelFrame;
    Ref<Label> LevelLabel;
    Ref<Sprite> PropertySpr;
    Ref<Object> AggroMarker;
    Ref<Object> Badge; // shows a sign that the player can react to, see UnitSign
    bool isWarning = false; // the badge announces a blow
    // Game time of the last frame in which there was a reason to show the bar, see Prominence.
    double LastTime = std::numeric_limits<double>::lowest();
    float Share = 1; // share of the health in the last frame
    bool isFoe = false;
    bool isSmall = false; // the bar is smaller than usual, since many units fight
    bool isQuiet = false; // shows only statuses that the player can react to
    bool tellsValues = true; // also shows statuses that only change values, such as the speed
    bool isWeak = false;
    float FullCoat = 0; // amount of the shield when it was new; 0: none
    double DeathTime = 0; // game time; 0 while the unit lives
    Vector3 Point; // the unit's head on the screen, in pixels
    float Lift = 0; // pixels by which the bar has moved up from Point to avoid others
    float Aside = 0; // screen units by which the bar has moved aside, so that it covers no face
    int UntoldDamage = 0, UntoldHealing = 0; // sums of hits and heals that were too small for a number

    // Icons of the unit's statuses. The members with "Progress" are their copies in the boss panel.
    Ref<Grid> StatusGrid, StatusProgressGrid;
    Ref<Object> StatusBase, StatusProgress; // hidden icons; the visible icons are copies of them
    bool bossHPProgress = false;
    std::vector<Ref<Object>> statusObjects, statusObjectsProgress;
    struct Sign { // one icon for all equal statuses
        EffectType type{};
        int strength = 0; // only for the status Addicted, which has an icon for each strength
        int count = 0;
        float amount = 0; // sum of the statuses' amounts
        float duration = 0; // seconds until the last of the statuses ends
    };
    std::vector<Sign> signs, shownSigns;
    // Shows icons for these statuses. `told`: an icon that is left out, since the badge shows it already.
    void UpdateStatus(const std::vector<StatusEffectManager::Status>& list,
                      const OrderedMap<EffectType, std::string>& names, const std::string& told = {});
    void SetHealth(float share);
    void SetCoat(float amount); // extra health, which absorbs damage first; 0: none
    float Prominence(float share, bool isAlwaysSeen); // returns the opacity of the bar
    void SetSmall(bool on, bool keepsSigns); // keepsSigns: still shows icons of statuses
    void SetWeak(bool on); // on: colours the bar amber, for a hero with little health left
    void ShowBadge(const UnitSign* sign, bool isUrgent); // null: hides the badge
    float BadgeRoom() const; // screen units from the gauge to the upper edge of the badge
    Rect Room() const; // area of the bar relative to its place, in screen units
    bool HasSigns() const;
};

} // namespace game
