// A text that is shown for many frames: laid out and drawn into a picture only when something has changed.
#pragma once

#include "engine/base/Affine.h"
#include "engine/draw/TextPicture.h"

namespace engine {

class Brush;

class DrawnText {
public:
    // Cheap when nothing has changed.
    void set(const std::string& text, const TextStyle& style, Vec2 box);
    const TextLayout& layout() const { return layout_; }

    // `place`: where the lower left of the box lies.
    void draw(Brush& brush, const Affine& place, TextLook look);

private:
    std::optional<std::string> text_;
    TextStyle style_;
    Vec2 box_;
    TextLayout layout_;

    TextPicture picture_;
    TextLook look_;
    float scale_ = 0;     // of the picture; 0: there is none yet
    float lastScale_ = 0; // that was asked for
};

}
