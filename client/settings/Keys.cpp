#include "client/settings/Keys.h"

#include "engine/base/Log.h"
#include "engine/store/Content.h"
#include "engine/store/Json.h"

namespace game {

const Keys& Keys::Get() {
    static Keys keys;
    if (keys.crypt.empty()) {
        auto text = content::read("settings/keys.json");
        if (!text || !tryFromJson(*text, keys) || keys.crypt.empty())
            log::error("The packaged keys are missing: no server will answer");
        log::maskText(keys.crypt);
        log::maskText(keys.developer);
    }
    return keys;
}

RECORD(Keys) { FIELDS(crypt, developer, developerTables); }

} // namespace game
