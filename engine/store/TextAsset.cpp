#include "engine/store/TextAsset.h"

#include "engine/store/Content.h"

namespace engine {

const AssetKind textAssets(TextAsset::kind, "texts", {".csv", ".txt"},
                           [](std::string name, std::string text, const ContentSource&) {
                               return std::make_unique<TextAsset>(std::move(name), std::move(text));
                           });

} // namespace engine
