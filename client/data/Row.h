#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

namespace game {

// A shared, read-only row of the game's tables; nullptr if there is no such row.
template <class T>
using Row = Shared<const T>;

template <class T>
using Rows = std::vector<Row<T>>;

} // namespace game
