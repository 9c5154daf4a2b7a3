#include "engine/draw/Stage.h"

#include "engine/device/Screen.h"
#include "engine/draw/SoftPainter.h"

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
}

void Stage::setDrawn(bool isDrawn) {
    if (memory_) painter_ = isDrawn ? memory_.get() : nullptr;
}

Picture Stage::capture() {
    return painter_ ? painter_->capture() : Picture(int(Screen::size().x), int(Screen::size().y));
}

}
