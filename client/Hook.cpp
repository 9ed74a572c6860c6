/*
 * Registers a single function with the world that, at a reset, resets all hooks.
 */
#include "client/Hook.h"

#include "engine/core/World.h"

namespace game {

static const bool listed = (World::addReset([] {
                                for (AnyHook* hook : AnyHook::all()) hook->reset();
                            }),
                            true);

} // namespace game
