#include "client/ui/HeroMarks.h"

#include <string_view>

#include "engine/core/Template.h"

namespace game {

const char* elementSprite(PROPERTY_TYPE element) {
    switch (element) {
        case PROPERTY_TYPE::Water: return "element.water";
        case PROPERTY_TYPE::Fire: return "element.fire";
        case PROPERTY_TYPE::Forest: return "element.wood";
        case PROPERTY_TYPE::Light: return "element.light";
        case PROPERTY_TYPE::Dark: return "element.dark";
        case PROPERTY_TYPE::None: break;
    }
    return "";
}

Color elementColor(PROPERTY_TYPE element) {
    const std::string_view sprite = elementSprite(element);
    return themeColor(sprite.empty() ? "mist" : sprite.substr(sprite.find('.') + 1));
}

const char* jobSprite(JOB_TYPE job) {
    switch (job) {
        case JOB_TYPE::Healer: return "icon.healing";
        case JOB_TYPE::Ranged: return "icon.bow";
        case JOB_TYPE::Support: return "icon.staff";
        case JOB_TYPE::Melee: return "icon.sword";
        case JOB_TYPE::Tanker: return "icon.shield";
        default: return "";
    }
}

} // namespace game
