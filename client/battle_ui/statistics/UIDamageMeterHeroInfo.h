#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

// A hero in the damage meter of the world boss.
class UIDamageMeterHeroInfo : public Component {
public:
    Ref<TextureWidget> faceTexture;
    Ref<Label> levelLabel, damageLabel;
    Ref<Sprite> propSprite;    // the hero's element
    Ref<Sprite> disabelSprite; // shown when the hero has died
    Ref<Sprite> hp;            // the bar of the hero's damage

    int damage = 0;
    bool bDie = false;

    void Init(const std::string& _face, PROPERTY_TYPE _prop, int level);
    void UpdateDPS(float amount, int _damage); // amount: fill of the bar, 0..1
    void UpdateDieHeroDPS(float _amount);
};

} // namespace game
