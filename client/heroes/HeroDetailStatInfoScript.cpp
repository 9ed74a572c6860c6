#include "client/heroes/HeroDetailStatInfoScript.h"

#include "client/heroes/StatLines.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

// Returns how much equipment, runes and costume add to a stat, for example "▲12", or an empty text if they add nothing.
// "MAX" means that the stat can't rise further.
static std::string gainText(const StatLine& line, const CharacterStatInfo& all, const CharacterStatInfo& pure) {
    if (line.value(all) >= line.limit) return "MAX";
    const double gain = line.value(all) - line.value(pure);
    const bool isSpeed = !line.isRate && gain != static_cast<int64_t>(gain);
    if (gain < (isSpeed ? 0.005 : 1)) return {};
    return isSpeed ? format("▲{0:F2}", gain) : format("▲{0:N0}{1}", static_cast<int64_t>(gain), line.isRate ? "%" : "");
}

void HeroDetailStatInfoScript::OnOpen() {
    if (object().isActive()) return OnClose();
    const WorldInventoryScript* hub = object().above<WorldInventoryScript>();
    object().show();
    with(Tween, [](TweenScale& tween) { tween.PlayForward(); });
    OnSeletedHeroID(hub ? hub->SelectedCharacterID : 0);
}

void HeroDetailStatInfoScript::OnSeletedHeroID(int64_t heroID) {
    if (!object().isActive()) return;
    curHeroID = heroID;
    ShowInformation();
}

void HeroDetailStatInfoScript::ShowInformation() {
    const auto hero = ownHero(curHeroID);
    if (!hero || !rows) return;
    const auto stats = hero->STAT(), pure = hero->PureSTAT();
    for (const StatLine& line : StatLine::all(SpecialMode)) {
        Object* row = rows->find(line.name);
        if (!row) continue;
        auto label = [&](std::string_view name) {
            Object* found = row->find(name);
            return Ref<Label>(found ? found->component<Label>() : nullptr);
        };
        const std::string gain = gainText(line, *stats, *pure);
        setText(label("value"), line.text(*stats));
        setShown(label("increase"), !gain.empty());
        setText(label("increase"), gain);
    }
}

void HeroDetailStatInfoScript::OnClose() {
    if (object().isActive()) start(CloseProcess());
}
Task<> HeroDetailStatInfoScript::CloseProcess() {
    with(Tween, [](TweenScale& tween) { tween.PlayReverse(); });
    co_await realSeconds(0.2f);
    object().hide();
}

REGISTER(HeroDetailStatInfoScript, Component) {
    FIELDS(rows, Tween, SpecialMode);
    OPERATIONS(OnOpen, OnClose);
}

} // namespace game
