// Dims the board, or lights it up, for a moment. What shall shine out of it takes a higher order among the blocks.
#pragma once

#include "core/game.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"

namespace game {

class BoardVeil : public Scriptlet {
public:
    static constexpr int order = 50;

    // The seconds until it is there, for which it stays, and until it is gone. A new one takes over.
    void show(Colour colour, double in, double stay, double out);
    void hide(double seconds); // before its time; goes on while the game stands

    void onCreate() override;
    static void describe(Describe<BoardVeil>&);

private:
    Ref<SpriteRenderer> picture_;
    Tween veiling_;
};

}
