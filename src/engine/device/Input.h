// Fingers, mouse and keys in this frame. Points are pixels from the lower left of the screen.
//
// A touch is still listed in the frame in which it ends. One that begins and ends between two frames shows its
// beginning in the first and its end in the next.
#pragma once

#include "engine/device/InputEvent.h"
#include "engine/device/Touch.h"

namespace engine {

class InputScript;

class Input {
public:
    static const std::vector<Touch>& touches();

    // The primary pointer: the mouse, or the first finger.
    static Vec2 pointer();
    static bool isDown(), wentDown(), wentUp();
    static bool hasMouse(), hasTouch();
    static void showPointer(bool shown);
    static bool isPointerShown();

    static bool key(Key key);
    static bool keyWentDown(Key key);
    static const std::string& typed(); // in this frame
    static Vec2 wheel();               // steps in this frame

    // Mouse buttons by number (0 left); buttons and axes by name, which code may press: "Submit", "Cancel".
    static bool button(int number);
    static bool button(const std::string& name);
    static void setButton(const std::string& name, bool down);
    static float axis(const std::string& name); // "Horizontal" or "Vertical": -1 to 1 by the arrow keys

    // Drives the game as a person would, for tests and the demo player.
    static InputScript& simulate();

    // For those who bring input, and for the widgets, which claim touches.
    static void add(InputEvent event);
    static void claim(int finger);

private:
    friend class Engine;
    static void reset();
    static void advance();
};

}
