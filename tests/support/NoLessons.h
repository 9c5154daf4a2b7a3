// As long as it lives nothing is explained, so that no lesson waits for a touch. A base that comes before the game.
#pragma once

#include "app/GameSceneLoader.h"

namespace game {

struct NoLessons {
    NoLessons() { GameSceneLoader::hasNoLessons = true; }
    NoLessons(const NoLessons&) = delete;
    ~NoLessons() { GameSceneLoader::hasNoLessons = false; }
};

}
