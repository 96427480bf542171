#pragma once

#include "engine/paint/pixels.h"

#include <string>

namespace engine {

// A PNG or JPEG of the package, whatever its name says, with one more pixel on each side. A PNG is read ahead: ask its
// page for nothing but the size before it is ready(). Null: missing, broken, or more than 8,192 pixels wide or high.
std::shared_ptr<const Pixels> readPicture(const std::string& file);

// The part of such a page that a sheet gives, in the picture's own pixels. Empty when it does not lie within.
Patch patchOf(const std::shared_ptr<const Pixels>& page, int x, int y, int width, int height);
Patch wholeOf(const std::shared_ptr<const Pixels>& page);

bool writePng(const Pixels& pixels, const std::string& path);  // without its opacity

}  // namespace engine
