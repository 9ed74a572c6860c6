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

// Shows one to five heroes on the places that a party of this size takes, for those who choose the places.
class HeroPlaces : public Component {
public:
    Ref<PlacePicture> stage; // has a LobbyHeroPosition_Tester

    Task<> Initialize();
    void OnCount(Toggle* count); // its object has the number as its name
    void OnClose();

private:
    void Show();

    std::vector<Ref<Object>> heroes;
    size_t shown = 3;
};

} // namespace game
