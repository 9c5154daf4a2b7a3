#include "engine/draw/DrawnText.h"

#include "engine/draw/Brush.h"

namespace engine {

void DrawnText::set(const std::string& text, const TextStyle& style, Vec2 box) {
    if (text == text_ && style == style_ && box == box_) return;
    text_ = text;
    style_ = style;
    box_ = box;
    layout_ = TextLayout(text, style, box);
    scale_ = 0;
}

void DrawnText::draw(Brush& brush, const Affine& place, TextLook look) {
    if (layout_.letters().empty()) return;
    Colour fade(1, 1, 1, std::exchange(look.colour.a, 1.f)); // needs no new picture
    constexpr float blurred = 1.4f;                          // stretched by more
    // While the text grows or shrinks its picture is stretched; once it rests it becomes sharp.
    float scale = brush.pixelsPerUnit(place);
    bool rests = scale == std::exchange(lastScale_, scale);
    if (scale <= 0) return;
    if (scale_ == 0 || look != look_ || (rests && scale != scale_) || scale > scale_ * blurred) {
        picture_ = TextPicture::draw(layout_, look, scale);
        look_ = look;
        scale_ = scale;
    }
    brush.drawSharp(picture_.picture, place, picture_.corner, scale_, fade);
}

}
