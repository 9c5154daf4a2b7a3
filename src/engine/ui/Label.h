// A text on a canvas. See TextLayout for its tags.
#pragma once

#include "engine/draw/DrawnText.h"
#include "engine/ui/Graphic.h"

namespace engine {

class Label : public Graphic {
public:
    std::string text;
    float size = 30;
    Align align = Align::Centre;
    bool wrap = false;
    bool shrink = false; // to smaller letters until the text fits
    Ref<Font> font;      // none: the main one

    int lineCount() const { return drawn().layout().lineCount(); }
    Vec2 textSize() const { return drawn().layout().size(); }
    float letterSize() const { return drawn().layout().letterSize(); } // after shrinking

    static void describe(Describe<Label>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;
    Vec2 ownSize() const override { return {}; }

private:
    DrawnText& drawn() const; // up to date
    mutable DrawnText drawn_;
};

}
