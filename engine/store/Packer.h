#pragma once

#include <string>
#include <vector>

#include "engine/store/Bundle.h"

namespace engine {

// The result of packContent. In a content folder, bundles.txt assigns files to bundles by the start of their paths:
//
//     # bundle       paths
//     icon           pictures/icons/ atlases/icons
//     heroes*        models/heroes/*/ templates/heroes/*/
//
// A file belongs to the first bundle that matches. Files without a match, or in the bundle "-", belong to the
// application. With "*", each folder gets its own bundle: models/heroes/1/ belongs to heroes1.
struct PackedContent {
    struct Bundle {
        std::string name; // lower case
        std::string bytes;
        size_t files;
    };
    std::vector<Bundle> bundles;
    std::string application; // a bundle with the files that belong to none of `bundles`
    BundleManifest manifest; // which bundles each bundle needs, and which bundle contains each template
};

// Packs a content folder, which must be one of the sources in use. Its loaded assets are deleted and loaded again.
// Throws a FormatError that lists all faults in the content.
PackedContent packContent(ContentFolder& content);

// Returns all faults, such as "templates/Box.txt:7: Label has no field \"txt\"".
std::vector<std::string> checkContent(ContentFolder& content);

} // namespace engine
