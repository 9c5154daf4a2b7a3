// How the loading of entities or of the player's data goes.
#pragma once

#include "core/game.h"

namespace game {

enum class LoadingState { inProgress, complete, failed };

struct LoadingEventArgs {
    LoadingState state = LoadingState::inProgress;
    std::string lastErrorMsg; // when it failed
};

}
