#include "client/platform/AdBrixPlatform.h"

#include "engine/core/Class.h"
#include "engine/core/World.h"

namespace game {

AdBrixPlatform& AdBrixPlatform::Instance() {
    static Ref<AdBrixPlatform> instance;
    if (!instance) {
        Object& object = World::make("AdBrixPlatform");
        object.keep();
        instance = object.add<AdBrixPlatform>();
    }
    return *instance;
}

REGISTER(AdBrixPlatform, Component) {}

} // namespace game
