#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/web/Http.h"

namespace game {

// The fields of one request, in the order in which they were added. Lists, whose keys end in "[]", come last. There is
// no AddField for bool, because some requests expect "1" and "0", others "True" and "False".
class NetworkForm {
public:
    NetworkForm() = default;
    explicit NetworkForm(std::string act) { AddField("act", std::move(act)); }

    void AddField(const std::string& key, std::string value);
    void AddField(const std::string& key, const char* value) { AddField(key, std::string(value)); }
    template <std::integral T>
        requires(!std::same_as<T, bool>)
    void AddField(const std::string& key, T value) {
        AddField(key, std::to_string(value));
    }
    template <NamedEnum T> // sends the name of the enum value
    void AddField(const std::string& key, T value) {
        AddField(key, enumText(value));
    }
    template <class T>
    void AddField(const std::string& key, const std::vector<T>& values) {
        for (auto& value : values) AddField(key, value);
    }

    void SetField(const std::string& key, std::string value) { dict.set(key, std::move(value)); } // replaces the value

    bool ContainKey(const std::string& key) const { return dict.contains(key); }
    std::string GetField(const std::string& key) const { return dict.valueOr(key, {}); }
    std::vector<HttpField> MakeForm(bool ignoreCrypt) const; // ignoreCrypt: the caller's fields stay plain text

private:
    OrderedMap<std::string, std::string> dict;
    OrderedMap<std::string, std::vector<std::string>> arrayDict;
};

struct RequestOptions {
    bool ignoreDecoding = false; // form and answer are plain text
    bool ignoreHandling = false; // the answer is not checked for errors
    bool ignoreNID = false; // the form does not name the player
};

} // namespace game
