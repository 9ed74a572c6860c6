#include "client/settings/KVGlobalGO.h"

#include "engine/core/World.h"

namespace game {

KVGlobalGO* KVGlobalGO::Instance() {
    static Ref<KVGlobalGO> instance;
    if (!instance && World::isRunning()) {
        Object& object = World::make("KVGlobalGO");
        object.keep();
        instance = object.add<KVGlobalGO>();
    }
    return instance.get();
}

Object* KVGlobalGO::GetGlobalGO(const std::string& key) const { return objects.valueOr(key, nullptr).get(); }
void KVGlobalGO::SetGlobalGO(const std::string& key, Object* go) { objects.set(key, go); }
void KVGlobalGO::AllClearGlobalGO() { objects.clear(); }

REGISTER(KVGlobalGO, Component) {}

} // namespace game
