// One game that the bot plays, without pictures and as fast as can be. The same game comes out the same each time.
#pragma once

#include "engine/Engine.h"
#include "tools/runs/BoardWatch.h"

namespace game {

class BotPlayer;

// Where games are played one after the other.
struct BotStage {
    explicit BotStage(uint64_t seed, std::string playersFolder = "");
    Engine engine;
    Ref<SceneNode> camera;
};

struct BotGame {
    int level = 1;
    uint64_t seed = 1;
    std::string pack = {};  // the live event whose level it is; empty: one of the main way
    std::string board = {}; // the file of a level text that takes the place of the level's own
    // A resource of the player by whose boost the bot helps itself, so often, or begins with.
    const char* tool = "";
    int uses = 0;
    std::string chooser = {}; // of the swaps: "search", "estimate" or "chance"; empty: the bot's own taste
    float randomChance = 0;   // of any swap at all
    bool isUntilWon = false;  // there are always more moves, and more time
    bool hasSlices = false;   // as while the Orange Hunt runs
    // How the level adapts: by this karma, and in this way. Without either it plays plainly.
    std::optional<float> karma = {};
    int adaptivity = 0; // a version, see AdaptivityVersionModel

    std::function<void(const Ref<FMInGameCycleController>&)> onBegin = {}; // who else watches or takes part

    // Plain data, so that it can come from another process.
    struct Result {
        bool isWon = false, isFaulty = false;
        int moves = 0, movesLeft = 0; // left: or seconds
        int movesTotal = 0;           // with which the level began; 0 against the clock
        int gold = 0;                 // that it earns
        float progress = 0;
        BoardWatch::Notes board = {};
    };
    Result play() const { // what is wrong with the game is printed
        BotStage stage(seed);
        return playOn(stage);
    }
    Result playOn(BotStage& stage) const;          // goes on with the chance of the game before
    std::vector<Result> playMany(int count) const; // with this seed, and those after it

    // The board, for who plays it in another way.
    void load(const Ref<FMInGameCycleController>& session) const;

private:
    std::shared_ptr<InGameModel> readLevel() const;
    void adapt(const InGameModel& level) const;
    void choosePlayer(BotPlayer& bot, SceneNode& session) const;
};

}
