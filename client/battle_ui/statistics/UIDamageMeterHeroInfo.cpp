#include "client/battle_ui/statistics/UIDamageMeterHeroInfo.h"

#include "client/assets/AssetBundleManager.h"
#include "client/data/UtilTexts.h"
#include "engine/widgets/Set.h"

namespace game {

static const char* frameOf(PROPERTY_TYPE element) {
    switch (element) {
        case PROPERTY_TYPE::Water: return "frame_color(3)";
        case PROPERTY_TYPE::Fire: return "frame_color(2)";
        case PROPERTY_TYPE::Forest: return "frame_color(4)";
        case PROPERTY_TYPE::Light: return "frame_color(5)";
        case PROPERTY_TYPE::Dark: return "frame_color(1)";
        default: return "";
    }
}

void UIDamageMeterHeroInfo::Init(const std::string& _face, PROPERTY_TYPE _prop, int level) {
    setTexture(faceTexture, AssetBundleManager::GetIcon(_face));
    setText(levelLabel, std::to_string(level));
    setSprite(propSprite, frameOf(_prop));
    setShown(propSprite, true);
    setFill(hp, 0);
    setText(damageLabel, "0");
}

void UIDamageMeterHeroInfo::UpdateDPS(float amount, int _damage) {
    setFill(hp, amount);
    damage = _damage;
    setShown(damageLabel, damage > 0);
    if (damage > 0) setText(damageLabel, UtilFunctions::GetMoneyUnit(damage));
}

void UIDamageMeterHeroInfo::UpdateDieHeroDPS(float _amount) { setFill(hp, _amount); }

REGISTER(UIDamageMeterHeroInfo, Component) {
    FIELDS(faceTexture, levelLabel, damageLabel, propSprite, disabelSprite, hp);
}

} // namespace game
