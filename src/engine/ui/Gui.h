// Widgets without nodes, for developers: they exist as long as the code that draws them runs, in a component's onGui hook.
//
//   void CheatPanel::onGui() {
//       if (Gui::button({10, 10, 160, 40}, "Win")) session->win();
//       speed = Gui::slider({10, 60, 160, 30}, speed, 0, 4);
//   }
//
// Places are pixels from the upper left, y down; `matrix` may move and scale them. All is drawn over the game, and
// touches that begin on a widget don't reach what is below. Without a display everything works alike, unseen.
#pragma once

#include "engine/base/Affine.h"
#include "engine/base/Colour.h"
#include "engine/base/Rect.h"

namespace engine {

class Painter;

class Gui {
public:
    static inline Affine matrix;
    static inline Colour colour; // tints what follows

    static void box(const Rect& area, std::string_view text = {});
    static void label(const Rect& area, std::string_view text);
    static bool button(const Rect& area, std::string_view text); // true in the frame of the press
    // These give the value as the player has left it.
    static std::string textField(const Rect& area, std::string text); // one line
    static std::string textArea(const Rect& area, std::string text);
    static float slider(const Rect& area, float value, float min, float max);

    // Draws the body with its places counted from the window's corner. Gives where the player has moved it. Beside a
    // modal one nothing else takes touches.
    static Rect window(int id, const Rect& area, std::string_view title, const std::function<void()>& body,
                       bool isModal = false);

    // Places side by side: take(width) gives one after another.
    static void beginRow(const Rect& area, float gap = 4);
    static Rect take(float width);
    static void endRow();

    // Shows a part of a larger sheet; the player drags it. Gives the new offset. What follows is placed on the sheet.
    static Vec2 beginScroll(const Rect& area, Vec2 offset, Vec2 sheet);
    static void endScroll();

    static void line(Vec2 from, Vec2 to, float width = 1);

    // Presses the button with this text in the next frame, for tests.
    static void press(std::string caption);

private:
    friend class Engine;
    static void takeTouches(); // those that begin on what the last frame showed
    static void begin(Painter* painter);
    static void end();
};

}
