#pragma once

#include <vector>

#include "client/battle/statuses/EffectType.h"

namespace game {

// A list of effects of one type, with a fixed size. The game uses StatusEffectManager instead.
struct StatusEffect {
    struct Info {
        float amount = 0;
        float time = 0; // seconds left
        float param = 0;
        bool IsAlive() const { return time > 0; }
    };

    std::vector<Info> infos;
    bool isBuff = false;
    EffectType myType{};

    StatusEffect(EffectType status_type, int nCount, bool buff_type)
        : infos(nCount), isBuff(buff_type), myType(status_type) {}

    void Push(float inAmount, float inTime, float inParam); // a full list replaces its last entry
    void RemoveFirst();
    void DecAmount(float amount); // uses up the first entries first
    void IncTime(float time);
    void Clear();
    void Update(float deltaTime);

    int ActiveCount() const;
    bool isActive() const { return ActiveCount() > 0; }
    bool isFull() const { return ActiveCount() == static_cast<int>(infos.size()); }
    float RemainTime() const; // the longest time of all entries
    float Amount() const;
    float Param() const;
};

} // namespace game
