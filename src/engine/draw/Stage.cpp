/*
 * Chooses between window, memory and nothing at the start, then runs each frame through the
 * painter of that choice. A frame is draw(), then show(), which ends the painting and notes the
 * time that pace() measures with.
 */
#include "engine/draw/Stage.h"

#include "engine/device/Screen.h"
#include "engine/draw/FramePace.h"
#include "engine/draw/SoftPainter.h"
#include "engine/scene/Time.h"

namespace engine {

Stage::Stage(const Options& options) {
    if (options.display == Display::Window)
        window_ = Window::open(options.title, options.width, options.height);
    else if (options.display == Display::Picture)
        memory_ = std::make_unique<SoftPainter>(options.width, options.height);
}

// Stands here because the header only declares SoftPainter, and deleting one needs its whole type.
Stage::~Stage() = default;

Window::News Stage::takeEvents() { return window_ ? window_->takeEvents() : Window::News(); }

void Stage::draw() {
    int width = int(Screen::size().x), height = int(Screen::size().y);
    // Resizing makes a new bitmap, so it is done only when the size has changed.
    if (memory_ && (memory_->width() != width || memory_->height() != height)) memory_->resize(width, height);
    drawing_.frame(painter());
}

void Stage::show() {
    if (painter()) painter()->end();
    shown_ = std::chrono::steady_clock::now();
}

std::chrono::duration<double> Stage::pace(std::chrono::steady_clock::time_point begin) const {
    int target = Time::targetFrameRate();
    // A target of 0 or less means 60; without a window the screen's rate is given as 0.
    FramePace pace{target > 0 ? target : 60, window_ ? window_->screenRate() : 0};
    std::chrono::duration<double> shown = shown_ - begin;
    return std::chrono::duration<double>(pace.seconds(shown.count()));
}

void Stage::setDrawn(bool isDrawn) { isDrawn_ = isDrawn; }

// A window makes itself a new one when it has lost the graphics card.
Painter* Stage::painter() const {
    if (window_) return &window_->painter();
    return isDrawn_ ? memory_.get() : nullptr;
}

Picture Stage::capture() {
    return painter() ? painter()->capture() : Picture(int(Screen::size().x), int(Screen::size().y));
}

}
