#include "engine/draw/Atlas.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"

namespace engine {

static const AssetKind textures("texture", "pictures", {".png", ".jpg"},
                                [](std::string name, std::string bytes, const ContentSource&) {
                                    return std::make_unique<Texture>(std::move(name), std::move(bytes));
                                });

// The index stands beside its pages: icons.atlas, icons.0.png, icons.1.png ...
static const AssetKind atlases("atlas", "atlases", {".atlas"},
                               [](std::string name, std::string index, const ContentSource& from) {
                                   std::vector<std::string> pages;
                                   while (auto page = from.read("atlases/" + name + "." + std::to_string(pages.size()) + ".png"))
                                       pages.push_back(std::move(*page));
                                   return std::make_unique<Atlas>(std::move(name), index, std::move(pages));
                               });

} // namespace engine
