#pragma once

#include <vector>

#include "client/Game.h"
#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

// A test bench for battles: the camera follows one unit, and buttons let it attack, take damage and die. The buttons
// are visible in developer mode only.
class TestCenter : public Component {
public:
    std::vector<Ref<Object>> players, monsters;
    int curPlayer = 0; // index in `players`

    Object* CurPlayer() const;
    void SetTestPlayers(Name tag);
    void SetCurPlayer(Object& player);
    void NextPlayer();
    void SetCamera(int index);

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    void Hit(HitInfo::DamageType type, int damage = 0);
    void Cast(PlayerController& unit);

    int casts = 0;
};

} // namespace game
