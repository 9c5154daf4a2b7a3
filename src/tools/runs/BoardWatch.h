// Notes what happens on the board of one game, for those who tune levels.
#pragma once

#include "level/session/FMInGameCycleController.h"

namespace game {

class BoardWatch : public Scriptlet {
public:
    static constexpr int maxColours = 16, maxGoals = 16, points = WinConditionModel::targetProgressLength;

    // Plain data, so that it can come from another process.
    struct Notes {
        int cascades = 0; // matches that the player didn't make
        int mixes = 0;    // of the whole board
        // By colour: the new blocks, and how many the chances of the generators let expect.
        std::array<int, maxColours> newBlocks{};
        std::array<float, maxColours> expected{};
        // Of each goal, at as many points of the level's course as its band has: as a move begins to count, and when all
        // that it brought has come.
        using Progress = std::array<std::array<float, points>, maxGoals>;
        Progress early{}, late{};
    };

    void init(Ref<FMInGameCycleController> session); // once the board is there
    Notes notes() const;                             // when the game is over

    void onFrame() override;
    static void describe(Describe<BoardWatch>&);

private:
    using Shares = std::array<float, maxColours>;

    void onMatch(const CellPositions& positions);
    void onBlockCreated(const Ref<Block>& block);
    void onBlockEntered(const Shares& shares);
    Shares sharesOf(const BlockGeneratorCell& generator) const;
    float course() const; // 0 at the start of the level, 1 when moves or time have run out

    Ref<FMInGameCycleController> session_;
    Notes notes_;
    bool isPlayersMatch_ = false;
    int colour_ = -1; // of the latest block
    // The progress of the goals, by the course of the level.
    using Course = std::map<float, std::vector<float>>;
    void read(const Course& course, Notes::Progress& progress) const;
    Course early_, late_;
};

}
