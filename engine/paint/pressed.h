#pragma once

namespace engine {

class Widget;

bool isPressed(const Widget& widget);  // the finger that began on it is on it now

}  // namespace engine
