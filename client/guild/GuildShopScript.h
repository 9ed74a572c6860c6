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

// The shop where members pay with guild points. While it is open, the bar at the top shows the player's guild points.
class GuildShopScript : public Component {
public:
    Ref<RowList> grid; // each row is a GuildShopSlotScript
    Ref<GuildShopBuyPopupScript> buyPopup;
    Ref<Object> hubHead; // title bar of the guild screen; hidden while the shop is open, since the shop has its own
    Ref<MyInfoScript> myTopInfoScript; // the bar at the top; if null, ShowGuildPoints() uses the lobby's bar

    void Initialize();
    void Refresh();
    void ShowProducts(); // updates prices and names, and keeps the scroll position
    void Clear();
    void OnClose();
    void OnTopAgain() { ShowProducts(); }
    void onFrame() override; // loads the purchase limits again when a new day begins
    void onEnabled() override;
    void onDisabled() override;

private:
    void ShowGuildPoints(bool on);
    Task<> BeginDay();

    DayWatch day;
};

} // namespace game
