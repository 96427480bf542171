/*
 * Opens the one SDL window, copies finished pictures into it and turns SDL's events into calls of
 * the Host. Video is started by whichever of largest() and open() comes first, and close() shuts
 * it down. hand() empties the event queue once per frame; the left mouse button plays the part of
 * a finger, and pressing remembers whether it is down. An exposed window sets lost, which
 * wasLost() reports and resets.
 */
#include "engine/host/window.h"

#include "engine/host.h"
#include "engine/host/view.h"
#include "engine/words.h"

#include <SDL.h>
#include <algorithm>
#include <numeric>
#include <utility>

namespace engine {

namespace {

SDL_Window* window = nullptr;
// lost begins as true, so the first picture is shown whole.
bool pressing = false, lost = true;
constexpr int backKey = 27;  // Escape, in place of a phone's own

void handWindow(Host& host, const SDL_WindowEvent& event) {
    if (event.event == SDL_WINDOWEVENT_EXPOSED) lost = true;
    if (event.event == SDL_WINDOWEVENT_MINIMIZED) host.toBackground();
    if (event.event == SDL_WINDOWEVENT_RESTORED) host.toForeground();
    // The release may go to another window, so the touch is ended here, and only if one had begun.
    if (event.event == SDL_WINDOWEVENT_FOCUS_LOST && std::exchange(pressing, false))
        host.touch(TouchPhase::Cancelled, {});
}

void handKey(Host& host, const SDL_KeyboardEvent& event) {
    const SDL_Keycode key = event.keysym.sym;
    const bool down = event.type == SDL_KEYDOWN;
    // A held key repeats its down event; the game gets the first one.
    if (key == SDLK_ESCAPE && !event.repeat) host.key(backKey, down);
    // The editing keys count only while text is typed, and on the way down. Repeats pass, so a
    // held backspace goes on deleting.
    if (!down || !SDL_IsTextInputActive()) return;
    if (key == SDLK_BACKSPACE) host.deleteBackward();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) host.closeKeyboard();
}

// Where nobody sees anything, only who asks for it plays.
bool start() {
    // SDL counts the starts of a subsystem. Starting it just once lets the single quit in close()
    // match.
    if (SDL_WasInit(SDL_INIT_VIDEO)) return true;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    // SDL can end up with a driver that shows nothing. That is accepted only if the environment
    // names a driver.
    if (SDL_getenv("SDL_VIDEODRIVER") || (driver != "dummy" && driver != "offscreen")) return true;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    // Gives the log in open() a reason to print; the comma drops SDL_SetError's own result.
    return SDL_SetError("there is none"), false;
}

}  // namespace

Size Window::largest(Size shape) {
    SDL_Rect room;
    if (!start() || SDL_GetDisplayUsableBounds(0, &room) != 0) return shape;
    constexpr int frame = 40;  // the window's own title and borders
    // 720 x 1280 has the divisor 80 and so the proportion 9 x 16. In a room of 1920 x 1040 the
    // width allows 1880 / 9 = 208 steps and the height 1000 / 16 = 62, which gives 558 x 992.
    const int step = std::gcd(int(shape.width), int(shape.height));  // so that the proportion stays exact
    const int wide = int(shape.width) / step, high = int(shape.height) / step;
    const int steps = std::max(1, std::min((room.w - frame) / wide, (room.h - frame) / high));
    return {float(wide * steps), float(high * steps)};
}

bool Window::open(const std::string& title, Size pixels) {
    if (!start()) return log("[ Window ] no usable display: %s", SDL_GetError()), false;
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // the picture is finished: a graphics library only costs time
    const int width = int(pixels.width), height = int(pixels.height);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, 0);
    if (!window) return log("[ Window ] none could be opened: %s", SDL_GetError()), false;
    // SDL may start with text input on; typing has to wait for letType(true).
    SDL_StopTextInput();
    return true;
}

void Window::close() {
    if (window) SDL_DestroyWindow(window);
    window = nullptr;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::wasLost() { return std::exchange(lost, false); }

void Window::show(const Pixels& picture, const std::vector<Area>& changed) {
    // Asked for at each call, because SDL may replace the window's surface.
    SDL_Surface* const screen = window && !changed.empty() ? SDL_GetWindowSurface(window) : nullptr;
    if (!screen) return;
    // This surface borrows the picture's memory without copying it, so the picture has to stay
    // until the surface is freed. The cast is for SDL's signature; the blit only reads from it.
    SDL_Surface* const painted =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(picture.data.data()), picture.width, picture.height,
                                           32, picture.width * 4, SDL_PIXELFORMAT_RGB888);
    std::vector<SDL_Rect> parts;
    // right and bottom lie just outside the area, so the differences are its size.
    for (const Area& one : changed) parts.push_back({one.left, one.top, one.right - one.left, one.bottom - one.top});
    for (const SDL_Rect& part : parts) {
        // SDL_BlitSurface writes the clipped rectangle back into its last argument. The copy keeps
        // parts unchanged for the update below.
        SDL_Rect to = part;
        if (painted) SDL_BlitSurface(painted, &part, screen, &to);
    }
    SDL_FreeSurface(painted);
    SDL_UpdateWindowSurfaceRects(window, parts.data(), int(parts.size()));
}

void Window::hand(Host& host) {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
        case SDL_QUIT: Stage::quit(); break;
        case SDL_WINDOWEVENT: handWindow(host, event.window); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: handKey(host, event.key); break;
        case SDL_TEXTINPUT: host.type(event.text.text); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            pressing = event.type == SDL_MOUSEBUTTONDOWN;
            host.touch(pressing ? TouchPhase::Began : TouchPhase::Ended,
                       view().toDesign(float(event.button.x), float(event.button.y)));
            break;
        case SDL_MOUSEMOTION:
            // Motion without a pressed button is no touch and is dropped.
            if (pressing) host.touch(TouchPhase::Moved, view().toDesign(float(event.motion.x), float(event.motion.y)));
            break;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            // The place is not taken from the wheel event, so the pointer is asked for it.
            SDL_GetMouseState(&x, &y);
            host.wheel(view().toDesign(float(x), float(y)), event.wheel.preciseY);
            break;
        }
        default: break;
        }
    }
}

void Window::letType(bool open) {
    if (!window) return;
    if (open) SDL_StartTextInput();
    else SDL_StopTextInput();
}

}  // namespace engine
