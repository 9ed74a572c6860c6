#pragma once

#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Reports milestones of the player, such as the first login, to an analytics service.
class AdBrixPlatform : public Component {
public:
    // plugin calls a function of the service's library by its name. It is null on machines without that library: then
    // nothing is sent.
    using Argument = std::variant<int, std::string>;
    using Plugin = std::function<void(const std::string& name, const std::vector<Argument>& arguments)>;
    static inline Plugin plugin;

    static AdBrixPlatform& Instance(); // created at the first call; outlives scenes

    void SetAge(int age) { Call("setAge", {age}); }
    void SetGender(int gender) { Call("setGender", {gender}); }
    void SetUserId(const std::string& id) { Call("setUserId", {id}); }
    void FirstTimeExperience(const std::string& name) { Call("firstTimeExperience", {name}); }
    void FirstTimeExperienceWithParam(const std::string& name, const std::string& parameter) {
        Call("firstTimeExperience", {name, parameter});
    }
    void Retention(const std::string& name) { Call("retention", {name}); }
    void RetentionWithParam(const std::string& name, const std::string& parameter) {
        Call("retention", {name, parameter});
    }

private:
    static void Call(const std::string& name, const std::vector<Argument>& arguments) {
        if (plugin) plugin(name, arguments);
    }
};

} // namespace game
