#include "client/net/NetworkForm.h"

#include "client/net/NetworkUtilFunctions.h"
#include "engine/base/Log.h"

namespace game {

void NetworkForm::AddField(const std::string& key, std::string value) {
    if (key.ends_with(']')) {
        arrayDict[key].push_back(std::move(value));
        return;
    }
    if (dict.contains(key)) log::warning("[NetworkForm] overwrite key {0}", key);
    dict.set(key, std::move(value));
}

// The server must read act, pzguid and reqKey before it knows the session, so these fields are scrambled with the fixed
// key, like the whole version check. Other fields are scrambled with the session key. Lists are not scrambled. The last
// two fields show the server which keys the client has.
std::vector<HttpField> NetworkForm::MakeForm(bool ignoreCrypt) const {
    const std::string& fixed = NetworkUtilFunctions::DefaultCryptKey();
    bool allFixed = GetField("act") == "checkVersion";
    std::vector<HttpField> form;
    for (auto& [key, value] : dict) {
        bool underFixed = allFixed || key == "act" || key == "pzguid" || key == "reqKey";
        form.push_back(
            {key, ignoreCrypt ? value : NetworkUtilFunctions::EncodeString(value, underFixed ? fixed : std::string())});
    }
    for (auto& [key, values] : arrayDict)
        for (auto& value : values) form.push_back({key, value});
    form.push_back({"v_fk", NetworkUtilFunctions::EncodeString("valid", fixed)});
    form.push_back({"v_vk", NetworkUtilFunctions::EncodeString("valid")});
    return form;
}

} // namespace game
