#pragma once

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace engine {
class RowList;
}

namespace game {

class GuildShopBuyPopupScript;
class MyInfoScript;

// What the guild sells for guild points. Meanwhile the bar at the top shows the player's points.
class GuildShopScript : public Component {
public:
    Ref<RowList> grid; // of GuildShopSlotScript
    Ref<GuildShopBuyPopupScript> buyPopup;
    Ref<Object> hubHead; // of the panel below: the shop has its own
    Ref<MyInfoScript> myTopInfoScript; // null: that of the lobby

    void Initialize();
    void Refresh();
    void ShowProducts(); // again, in their places: prices and names may have changed
    void Clear();
    void OnClose();
    void OnTopAgain() { ShowProducts(); }
    void onFrame() override; // limits end with the day
    void onEnabled() override;
    void onDisabled() override;

private:
    void ShowGuildPoints(bool on);
    Task<> BeginDay();

    DayWatch day;
};

} // namespace game
