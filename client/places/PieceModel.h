#pragma once

#include <memory>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Mesh.h"

namespace game {

// Shows the PlacePiece of its object without a PlaceGround. Used for fighters and other things that move: a PlaceGround
// merges its pieces into meshes that stand still.
//
//     [Body]  turn=0,180,0 : PlacePiece kind=Idol : PieceModel
class PieceModel final : public Component {
public:
    void onCreated() override;

private:
    std::vector<std::unique_ptr<Mesh>> meshes;
};

} // namespace game
