#pragma once

#include "app/GameSceneLoader.h"
#include "tools/runs/BotPlayer.h"

namespace game {

// As long as it lives the bot plays each level in place of a person.
struct BotPlays {
    BotPlays() { BotPlayer::playEachLevel(); }
    BotPlays(const BotPlays&) = delete;
    ~BotPlays() { GameSceneLoader::bot = nullptr; }
};

}
