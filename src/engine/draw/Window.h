// The window that a person plays in. It has a painter and passes on what the person does.
#pragma once

#include "engine/draw/Painter.h"

namespace engine {

class Window {
public:
    static bool isPossible(); // is there a display?
    // Throws when none can be had.
    static std::unique_ptr<Window> open(const std::string& title, int width, int height);
    // Waits until the player has read it. For when there is no game that could show it.
    static void showMessage(const std::string& title, const std::string& text);
    virtual ~Window() = default;

    // Whose end() shows the frame. Another one after takeEvents(), if the graphics card was lost.
    virtual Painter& painter() = 0;
    // Pictures a second of the screen, if the painter waits for it; 0: it doesn't.
    virtual int screenRate() const = 0;

    // Hands input and size on to Input and Screen.
    struct News {
        bool isClosed = false;
        std::optional<bool> isHidden, hasFocus; // since the last time; empty: no change
    };
    virtual News takeEvents() = 0;
};

}
