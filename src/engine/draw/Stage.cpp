#include "engine/draw/Stage.h"

#include "engine/device/Screen.h"
#include "engine/draw/FramePace.h"
#include "engine/draw/SoftPainter.h"
#include "engine/scene/Time.h"

namespace engine {

Stage::Stage(const Options& options) {
    if (options.display == Display::Window) {
        window_ = Window::open(options.title, options.width, options.height);
        if (window_) painter_ = &window_->painter();
    } else if (options.display == Display::Picture) {
        memory_ = std::make_unique<SoftPainter>(options.width, options.height);
        painter_ = memory_.get();
    }
}

Stage::~Stage() = default;

Window::News Stage::takeEvents() { return window_ ? window_->takeEvents() : Window::News(); }

void Stage::draw() {
    int width = int(Screen::size().x), height = int(Screen::size().y);
    if (memory_ && (memory_->width() != width || memory_->height() != height)) memory_->resize(width, height);
    drawing_.frame(painter_);
}

void Stage::show() {
    if (painter_) painter_->end();
    shown_ = std::chrono::steady_clock::now();
}

std::chrono::duration<double> Stage::pace(std::chrono::steady_clock::time_point begin) const {
    int target = Time::targetFrameRate();
    FramePace pace{target > 0 ? target : 60, window_ ? window_->screenRate() : 0};
    std::chrono::duration<double> shown = shown_ - begin;
    return std::chrono::duration<double>(pace.seconds(shown.count()));
}

void Stage::setDrawn(bool isDrawn) {
    if (memory_) painter_ = isDrawn ? memory_.get() : nullptr;
}

Picture Stage::capture() {
    return painter_ ? painter_->capture() : Picture(int(Screen::size().x), int(Screen::size().y));
}

}
