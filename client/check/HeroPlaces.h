#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace engine {
class Toggle;
}

namespace game {

class PlacePicture;

// Shows one to five heroes at the positions of a party of this size, for developers who arrange these positions.
class HeroPlaces : public Component {
public:
    Ref<PlacePicture> stage; // its template has a LobbyHeroPosition_Tester, which places the heroes

    Task<> Initialize();
    void OnCount(Toggle* count); // the object of the toggle is named like the number of heroes: "3"
    void OnClose();

private:
    void Show();

    std::vector<Ref<Object>> heroes;
    size_t shown = 3;
};

} // namespace game
