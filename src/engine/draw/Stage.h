// Where the game is shown: a window, memory, or nowhere. Without a display all goes on alike, only nothing is drawn.
#pragma once

#include "engine/base/Options.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Window.h"

namespace engine {

class SoftPainter;

class Stage {
public:
    explicit Stage(const Options& options); // throws when no window can be had for it
    ~Stage();

    Window::News takeEvents();
    void draw(); // what the cameras see; more may be painted over it until show()
    void show();
    // How long a frame takes that began then; see FramePace.
    std::chrono::duration<double> pace(std::chrono::steady_clock::time_point begin) const;
    void setDrawn(bool isDrawn); // only what is drawn into memory can do without

    Painter* painter() const; // null: nothing is drawn
    Picture capture();        // blank when nothing is drawn

private:
    std::unique_ptr<Window> window_;
    std::unique_ptr<SoftPainter> memory_;
    bool isDrawn_ = true;
    std::chrono::steady_clock::time_point shown_; // the last picture
    Drawing drawing_;
};

}
