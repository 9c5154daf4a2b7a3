// How the power of bonuses looks and sounds: what lights up, bursts, and what that does to the rest of the board.
// The larger the blast, the larger the show. BoardView puts it on its node.
#pragma once

#include "level/blocks/bonus/BonusEffects.h"
#include "presentation/board/GridShaker.h"
#include "presentation/looks/BoardEffects.h"
#include "presentation/looks/BoardVeil.h"

namespace game {

class VacuumBombBlock;

class BonusShow : public Scriptlet {
public:
    float vibrationTime = 0.03f; // seconds, at the blast of the smallest bomb

    void onCreate() override;
    static void describe(Describe<BonusShow>&);

private:
    using Pose = std::function<void(SceneNode&, float share)>;

    void onPreDestroy(const Ref<MagicCandyBlock>& bonus);
    void startVacuum(const VacuumBombBlock& vacuum);
    void onBlast(const Blast& blast);
    void onCombo(const Ref<CellPosition>& target, const Ref<CellPosition>& other, double seconds);
    void onLineBlast(const Line& line);

    void rainbow(Vec3 place);
    bool mayShine(float area);
    void shake(float force); // 1: of the smallest bomb
    void pushAway(Vec3 place, int radius);
    void animate(const Block& block, double seconds, double delay, Pose pose);

    Ref<BonusEffects> effects_;
    Ref<GridShaker> shaker_;
    Ref<SceneNode> home_;
    Ref<BoardVeil> veil_;
    std::unique_ptr<BoardEffects> particles_;
    double lastBlast_ = -1; // game time
    struct Light {
        double time; // game time
        float area;
    };
    std::vector<Light> lights_; // of blasts that still shine
    bool isRainbow_ = false;    // the next blast is that of two multicolour blocks
};

}
