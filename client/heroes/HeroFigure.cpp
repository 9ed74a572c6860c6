#include "client/heroes/HeroFigure.h"

#include "client/assets/AssetBundleManager.h"
#include "client/heroes/ShownFigure.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/draw/WarmUp.h"

namespace game {

void HeroFigure::Show(const std::string& model, float scale) {
    wanted = model;
    size = scale;
    if (!isLoading && wanted != loaded && object().isActive()) start(Load());
}
void HeroFigure::Reload() {
    loaded.clear();
    Show(wanted, size);
}
void HeroFigure::onEnabled() { Show(wanted, size); } // starts a load that hiding the object has stopped or prevented

// Loads the wanted figure. If Show is called for another hero meanwhile, his figure is loaded next.
Task<> HeroFigure::Load() {
    const During loading(isLoading);
    BusySign busy;
    while (wanted != loaded) {
        const std::string name = wanted;
        if (!name.empty()) co_await AssetBundleManager::Instance().ReadHeroAhead(name);
        const Ref<Object> source = name.empty() ? nullptr : co_await AssetBundleManager::Instance().LoadHero(name);
        if (source) co_await warmUpAll({source});
        if (name != wanted) continue;
        loaded = name;
        with(shown, [](Object& old) { old.destroy(); });
        if (source) {
            shown = showFigure(*source, object(), changeEffect);
            shown->transform().setLocalScale(shown->transform().localScale() * size);
        } else if (!name.empty()) {
            log::warning("[InitHero]{0} is not found", name);
        }
    }
}

void HeroFigure::OnDrag(Vector2 delta) {
    if (shown) shown->transform().turn(Vector3::up(), -delta.x);
}
void HeroFigure::OnTouchAnim() {
    if (shown) shown->send("Initialize"); // ModelTouchAnimSlot then lets the hero cheer
}

REGISTER(HeroFigure, Component) {
    FIELDS(changeEffect);
    OPERATIONS(OnDrag, OnTouchAnim);
}

} // namespace game
