// A text put in lines, with the place of each letter. It takes no display and is the same without one.
//
// Tags: <b>, <i>, <color=#rrggbb> or <color=#rrggbbaa>, each with its end. Unknown ones are shown as they are.
#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Rect.h"
#include "engine/draw/Align.h"
#include "engine/draw/Letters.h"

namespace engine {

struct TextStyle {
    Ref<Font> font; // none: the project's main font
    float size = 30;
    Align align = Align::Centre;
    bool wrap = false;   // at the box's right edge, between words
    bool shrink = false; // to smaller letters until the text fits into the box

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

class TextLayout {
public:
    TextLayout() = default;
    // The box has its lower left at (0, 0); a text that doesn't fit reaches beyond it.
    TextLayout(std::string_view text, const TextStyle& style, Vec2 box);

    struct Letter {
        const Letters::Letter* shape;
        Vec2 place; // on the line
        bool isBold, isSlanted;
        std::optional<Colour> colour;
    };
    const std::vector<Letter>& letters() const { return placed_; }
    float letterSize() const { return size_; } // after shrinking
    int lineCount() const { return lineCount_; }
    Vec2 size() const { return extent_; } // of the lines

private:
    Ref<Font> font_;                   // stays loaded for who writes next
    std::shared_ptr<Letters> letters_; // whose shapes the placed ones are
    std::vector<Letter> placed_;
    float size_ = 0;
    int lineCount_ = 0;
    Vec2 extent_;
};

}
