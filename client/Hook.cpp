#include "client/Hook.h"

#include <vector>

#include "engine/core/World.h"

namespace game {

static std::vector<AnyHook*>& hooks() {
    static auto* all = [] {
        World::addReset([] {
            for (AnyHook* hook : hooks()) hook->reset();
        });
        return new std::vector<AnyHook*>;
    }();
    return *all;
}

AnyHook::AnyHook() { hooks().push_back(this); }

} // namespace game
