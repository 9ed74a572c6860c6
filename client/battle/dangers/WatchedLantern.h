#pragma once

#include "client/battle/orders/Post.h"
#include "client/battle/statuses/EffectType.h"

namespace game {

class PlayerController;

// A lantern that burns as long as a hero stays with it. Alone it burns down. When it is out, all heroes suffer from the
// dark, until somebody has stood beside it for a moment, and their foes are larger and stronger. It belongs to a zone:
// place it below one of the scene's "Hours".
class WatchedLantern : public Post {
public:
    float BurnsAlone = 14; // seconds
    float Kindles = 1.5f; // seconds until it burns again
    EffectType Dark{}; // what everybody has while it is out; one that needs no strength
    float Shelter = 0.4f; // share of each blow that its watchers do not feel: they stand among the enemies
    float EyesAdapt = 30; // seconds in the dark after which nobody suffers from it any more
    Ref<Object> Light; // as high as what is left of the flame
    Ref<Object> Gloom; // shown while it is out

    float Flame() const { return flame; } // 0 to 1
    bool IsOut() const { return isOut; }
    bool IsWatched() const;
    bool HasKeeper() const; // whom the player has sent
    bool IsDark() const; // it is out, and somebody still suffers from that
    bool IsKindled() const { return isOut && IsWatched(); } // the flame grows
    void PutOut(); // by a foe: whoever watches it runs off, and somebody has to come and kindle it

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
    bool isOut = false, wasPutOut = false; // the latter by a foe
    float asksAt = 0; // battle time: somebody calls for it again
    Ref<PlayerController> lastKeeper; // who was driven away
    float usualLight = 0; // of its lamp
};

bool isDark(); // no lantern burns where one should

} // namespace game
