// What bonuses do to the board, alone and in combos: blasts that spread, blocks that are thrown, towels that roll out.
// Positions stay locked as long as something is on its way to them. Found through the scene's registry. Rockets are sent by
// InGameHelperBlockController.
//
// The times are the game's, whether anybody shows it or not. Who does listens to the events.
#pragma once

#include "level/blocks/bonus/MagicCandyBlock.h"
#include "level/board/InGameGrid.h"

namespace game {

struct Blast {
    Vec3 place = {};
    int radius = 0;        // in cells
    std::string look = {}; // that the row of its bomb names; of two bombs that join, the stronger one's
    bool isCombo = false;
    bool takesAll = false; // of the board
    bool laysMat = false;  // also when its centre has none
};

struct Projectile {
    enum class Kind { rocket, ray, block };

    Kind kind = Kind::rocket;
    Vec3 from;
    Ref<CellPosition> target;
    double seconds = 0;
    std::string load = {};    // the view of what it carries there, or none
    bool isStray = false;     // a rocket that helps no goal
    LifeRef<Block> lies = {}; // the load when it is there already, to be seen once it lands
};

struct Line {
    Ref<CellPosition> centre;
    bool isVertical = false;
    int width = 1;
};

struct RollingTowel {
    Vec3 from, to;
    double seconds = 0;
};

class BonusEffects : public Scriptlet {
public:
    double fuse = 0.14, ringDelay = 0.06; // seconds
    double repulsionDuration = 0.14;      // seconds of a leap
    float repulsionForce = 0.45f;         // its height, in cells
    float velocity = 6;                   // of a rocket, in world units a second
    double shortestFlight = 0.4, longestFlight = 0.9;
    float rollVelocity = 5; // of towels

    // The positions around the centre by their distance: a piece of the sector or, with -1, all of it.
    static std::vector<CellPositions> rings(const CellPosition& centre, int radius, bool isSquare = false);

    void explode(LifeRef<MagicCandyBlock> bonus);
    // Of the given radius, look and kind. Without a time for each ring it spreads as usual.
    StartedSteplet blast(Ref<CellPosition> centre, Blast blast, double secondsPerRing = 0);
    // The blocks leap as the blast reaches that ring, and fall from there.
    void throwUp(CellPositions positions, int ring) { startSteplet(runThrowUp(std::move(positions), ring)); }
    // A new block flies there. It replaces what it finds, or covers it from the start.
    enum class Landing { replaces, covers };
    void carry(Vec3 from, Ref<CellPosition> target, std::shared_ptr<const BlockModel> model,
               Landing landing = Landing::replaces) {
        startSteplet(runCarry(from, std::move(target), std::move(model), landing));
    }
    // Towels roll from there to the four ends of the row and the column, over what is in their way.
    void rollOut(const Ref<CellPosition>& centre);

    double flightTime(Vec3 from, const CellPosition& target) const; // of a rocket

    // Bonuses that were set off may still hit something.
    bool isAtWork() const { return work_.isLocked(); }
    [[nodiscard]] Lock startWork() { return work_.lock(); }

    Event<Ref<MagicCandyBlock>> preDestroyStarted; // it goes off when the fuse has burnt
    Event<Blast> blastStarted;
    Event<Line> lineBlastStarted;
    Event<Projectile> projectileLaunched;
    Event<RollingTowel> towelStarted;
    Event<Ref<CellPosition>, Ref<CellPosition>, double> comboStarted; // two that join, after so many seconds

    void onStart() override;
    static void describe(Describe<BonusEffects>&);

private:
    Steplet runExplosion(LifeRef<MagicCandyBlock> bonus);
    Steplet damageWaves(std::vector<CellPositions> waves, std::vector<double> delays, bool makeCarpet,
                        int deathColor);
    Steplet runThrowUp(CellPositions positions, int ring);
    Steplet runCarry(Vec3 from, Ref<CellPosition> target, std::shared_ptr<const BlockModel> model,
                     Landing landing);
    Steplet rollTowel(CellPositions way, int direction);

    Lockable work_;
};

}
