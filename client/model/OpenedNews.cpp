#include "client/model/OpenedNews.h"

#include <utility>

#include "client/model/PlayerSession.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static const SessionState forgets(OpenedNews::keys, OpenedNews::arePostponed);

std::string OpenedNews::take() {
    auto texts = std::exchange(keys, {});
    for (auto& text : texts) text = localized(text);
    return joined(texts, "\n\n");
}

} // namespace game
