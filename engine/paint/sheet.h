#pragma once

#include "engine/paint/pixels.h"

#include <map>
#include <string>

namespace engine {

// The pictures of a sheet by name. `page` is its texture; empty: "x.pvr.ccz" or else "x.png" beside "x.plist".
std::map<std::string, Patch, std::less<>> readSheet(const std::string& plist, const std::string& page = {});

}  // namespace engine
