/*
 * Starts and stops the system's text input through SDL, after telling it which field has to stay
 * visible.
 */
#include "engine/device/Keyboard.h"

#include "engine/device/Screen.h"

#include <SDL2/SDL_keyboard.h>

namespace engine {

void Keyboard::open(const Rect& field) {
    if (SDL_Window* window = SDL_GetKeyboardFocus()) {
        int width = 0, height = 0; // in the system's units, from the upper left
        SDL_GetWindowSize(window, &width, &height);
        // Scales by the width: in a window 400 units wide with a screen of 800 pixels, 100 pixels
        // are 50 units.
        auto units = [&](float pixels) { return int(std::lround(pixels * float(width) / Screen::size().x)); };
        // The top edge, max().y, becomes the upper-left corner once it is taken from the height.
        SDL_Rect place{units(field.x), height - units(field.max().y), units(field.width),
                       units(field.height)};
        SDL_SetTextInputRect(&place);
    }
    SDL_StartTextInput();
}

void Keyboard::close() {
    if (SDL_HasScreenKeyboardSupport()) SDL_StopTextInput(); // a desktop's is always there
}

}
