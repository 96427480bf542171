#pragma once

namespace engine {

// What was read from a package, when another one takes its place.
void forgetPictures();
void forgetFonts();
void forgetPictureFonts();
void forgetTexts();

}  // namespace engine
