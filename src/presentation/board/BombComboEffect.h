// Counts bombs that go off in quick succession and says so at the upper edge of the board: x2, x3 … Goes below the board's
// node.
#pragma once

#include "engine/base/Lock.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/blocks/bonus/MagicCandyBlock.h"

namespace game {

class BombComboEffect : public Scriptlet {
public:
    double animationDurationSecond = 0.75; // after the latest fuse was lit; then the series is over
    Ref<SpriteRenderer> comboPicturePlace;
    std::vector<Ref<Sprite>> comboPicture;   // for two bombs, for three … The last one is for all beyond
    std::vector<Ref<Sprite>> russianPicture; // in its place, where the game speaks Russian

    void onCreate() override;
    static void describe(Describe<BombComboEffect>&);

private:
    void onBombDestroy(const Ref<MagicCandyBlock>& bomb);
    void move(float share);
    void onAnimationFinish();

    static constexpr int strength = 2; // see UpperEdge
    int bombFactor_ = 0;
    float size_ = 1; // for which there is room
    Lock edge_;
    Tween showing_;
};

}
