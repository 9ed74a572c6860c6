#pragma once

#include <string>
#include <vector>

#include "engine/store/Bundle.h"

namespace engine {

// Turns a content folder into bundles. Which file goes where stands in its bundles.txt:
//
//     # bundle       how the paths begin that belong to it
//     icon           pictures/icons/ atlases/icons
//     heroes*        models/heroes/*/ templates/heroes/*/
//
// A file goes to the first bundle that fits; the others, and those of "-", stay with the application. "*" is
// some part of a name, and makes a bundle for each: heroes1, heroes2.
struct PackedContent {
    struct Bundle {
        std::string name; // in lower case
        std::string bytes;
        size_t files;
    };
    std::vector<Bundle> bundles;
    std::string application; // the bytes of a bundle with all the others
    BundleManifest manifest; // follows from what was found to need what
};

// The folder must be among the sources in use; all that was loaded from it is loaded anew. Faults raise one
// FormatError.
PackedContent packContent(ContentFolder& content);

// What does not fit, told like "templates/Box.txt:7: Label has no field \"txt\"".
std::vector<std::string> checkContent(ContentFolder& content);

} // namespace engine
