#pragma once

#include "client/battle/orders/Post.h"
#include "client/battle/statuses/EffectType.h"

namespace game {

class PlayerController;

// A lantern that burns while a hero stands beside it, and burns down when it is alone. While it is out, all heroes
// suffer from the dark, and monsters are larger and stronger. A hero beside it lights it again.
class WatchedLantern : public Post {
public:
    float BurnsAlone = 14; // seconds until the flame is out, while nobody stands beside the lantern
    float Kindles = 1.5f; // seconds that a hero needs to light it again
    // The status of all heroes while the lantern is out. It gets the amount 0, so choose a status that needs no amount.
    EffectType Dark{};
    float Shelter = 0.4f; // share of each blow's damage that the heroes beside the lantern are spared
    float EyesAdapt = 30; // seconds after which the dark has no effect any more
    Ref<Object> Light; // the flame, which gets lower as it burns down
    Ref<Object> Gloom; // shown while the lantern is out

    float Flame() const { return flame; } // 0 to 1
    bool IsOut() const { return isOut; }
    bool IsWatched() const;
    bool HasKeeper() const; // a hero whom the player has sent to the lantern stands beside it
    bool IsDark() const; // the lantern is out, and heroes still suffer from the dark
    bool IsKindled() const { return isOut && IsWatched(); } // a hero is lighting the lantern again
    // Called by an enemy. Heroes beside the lantern run away, and one has to come back to light it.
    void PutOut();

    Vector3 Top() const override;
    void onCreated() override;
    void onPhysicsStep() override;

private:
    void GoOut();
    void Burn();
    void Show();
    void AskForHelp(bool isWatched);
    void Protect();
    void Darken();

    float flame = 1;
    float renewedAt = 0, wentOutAt = 0; // battle time
    bool isOut = false, wasPutOut = false; // wasPutOut: an enemy has put the lantern out
    float asksAt = 0; // battle time at which a hero next asks the player to send somebody to the lantern
    Ref<PlayerController> lastKeeper; // the hero whom an enemy has driven away from the lantern
    float usualLight = 0; // intensity of the lamp while the lantern burns
};

bool isDark(); // the heroes suffer from the dark, since a lantern is out

} // namespace game
