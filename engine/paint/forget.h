#pragma once

namespace engine {

// What was read from a package, when another one takes its place.
void forgetPictures();
void forgetFonts();
void forgetPictureFonts();
void forgetTexts();  // laid out in those fonts

}  // namespace engine
