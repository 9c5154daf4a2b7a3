// The screen that the game is shown on. Sizes are pixels.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Rect.h"
#include "engine/base/Ref.h"

namespace engine {

class Texture;

enum class Orientation { Portrait, UpsideDown, LandscapeLeft, LandscapeRight };

class Screen {
public:
    static Vec2 size();
    static Rect safeArea(); // free of notches and rounded corners
    // Takes it away from the screen that there is: left, bottom, right, top.
    static void setNotch(const std::array<int, 4>& notch);
    static float dpi();
    static Orientation orientation(); // by the shape of the window
    static void allow(std::set<Orientation> orientations);
    static const std::set<Orientation>& allowed();
    static void keepAwake(bool awake);
    static bool isKeptAwake();

    // What is on the screen; ask in a routine after EndOfFrame. Blank without a display.
    static Ref<Texture> capture();

    static inline Event<> resized, turned;

    // For the window.
    static void resize(Vec2 size, Rect safeArea, float dpi);
    static void captureWith(std::function<Ref<Texture>()> capture);

private:
    friend class Engine;
    static void reset(Vec2 size);
};

}
