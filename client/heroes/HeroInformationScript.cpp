#include "client/heroes/HeroInformationScript.h"

#include "client/heroes/HeroDetailStatInfoScript.h"

namespace game {

void HeroInformationScript::ShowInformation(int64_t) {}
void HeroInformationScript::OnCloseDetailStatInfo() {}

REGISTER(HeroInformationScript, Component) {
    FIELDS(heroDetailStatInfoScript);
    OPERATIONS(OnCloseDetailStatInfo);
}

} // namespace game
