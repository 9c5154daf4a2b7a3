// A text of many lines that somebody writes in, such as a level's. Its lines have numbers, and its font letters of one width.
//
// A touch places the caret, a movement marks letters, which the next ones replace. Arrows, Home, End, the pages' keys and the
// wheel move in it; with Shift they mark. Copy, cut, paste and "select all" are the desktop's.
#pragma once

#include "engine/base/Event.h"
#include "engine/draw/DrawnText.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/HeldKey.h"
#include "engine/ui/IPointer.h"

namespace engine {

class TextArea : public Graphic, public virtual IPointer {
public:
    // How a line stands out.
    struct Mark {
        Colour ground{0, 0, 0, 0}, letterGround{0, 0, 0, 0};
        std::set<size_t> letters = {}; // that have a ground of their own, by their places in the line
        std::string note = {};         // below it
    };

    Ref<Font> font;
    float size = 14, lineHeight = 24;
    Colour numberColour{0.8f, 0.6f, 0.36f}, noteColour{0.82f, 0.13f, 0.24f}, caretColour{0, 0, 0};
    std::string cut;              // lines that begin so fade out at the edge, unless the caret is in them
    Colour paper{1, 1, 1};        // into which they fade
    std::map<size_t, Mark> marks; // by line, from 0

    Event<std::string> onChange; // somebody wrote

    std::string text() const;
    void setText(const std::string& text); // raises nothing; the caret stays in its line
    void show(size_t line);                // scrolls until it is seen
    bool isFocused() const { return isFocused_; }

    void onDown(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onUp(const PointerEvent&) override { isPressed_ = false; }
    void onFrame() override;
    void onDisable() override { isFocused_ = isPressed_ = false; }
    static void describe(Describe<TextArea>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    struct Spot {
        size_t line = 0, column = 0;
        friend auto operator<=>(const Spot&, const Spot&) = default;
    };
    struct Row { // of the screen: a piece of a line, or its note
        size_t line, from, to;
        bool isNote = false;
    };

    bool isCut(size_t line) const;
    std::vector<Row> rows() const;
    size_t rowOf(const std::vector<Row>& rows, Spot spot) const;
    size_t rowsShown() const;
    float letterWidth() const;
    float indent(const Row& row) const; // of a row that goes on with a line
    Spot spotAt(const PointerEvent& event) const;
    void scroll(int rows);
    void followCaret();

    void write();
    void move();
    void moveBy(int rows);
    void copy() const; // what is marked
    void replaceMarked(const std::u32string& text);
    void fill(Brush& brush, const Rect& area, const Colour& colour) const;
    void fade(Brush& brush, const Rect& area, const Colour& colour) const; // from nothing to it
    void paintRow(Brush& brush, const Row& row, size_t index, float top, const Colour& shown);

    std::vector<std::u32string> lines_{1};
    Spot caret_, anchor_; // what lies between them is marked
    size_t top_ = 0;      // the first row that is seen
    bool isFocused_ = false, isPressed_ = false;
    HeldKey keys_;
    std::vector<DrawnText> drawn_, numbers_; // by row of the screen
};

}
