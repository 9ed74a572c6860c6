#pragma once

namespace engine {

bool isHastyPress(); // the last press of the pointer followed another one as fast as in a double click

} // namespace engine
