// Moves what is seen of a block, as long as it stays with the block.
#pragma once

#include "engine/motion/Tween.h"
#include "level/board/Block.h"

namespace game {

// The pose at share 1 is the last one.
inline void movePicture(const Block& block, double seconds, double delay,
                        std::function<void(SceneNode&, float share)> pose) {
    if (!block.view) return;
    auto picture = block.view->node();
    auto move = [picture, holder = picture->parent(), pose = std::move(pose)](float share) {
        if (picture->parent() == holder) pose(*picture, share);
    };
    Tween::value(picture, 0, 1, seconds, {picture, move}).delay(delay);
}

}
