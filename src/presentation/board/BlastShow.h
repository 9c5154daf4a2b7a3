// How blasts look and sound. A bomb goes off in one round blast, dynamite in three cracks, a powder crate in a pillar of
// fire, a whirl in violet light; of two that join, the stronger one gives the look. It goes beside the BonusShow.
#pragma once

#include "core/game.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "presentation/board/GridShaker.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class BlastShow : public Scriptlet {
public:
    float vibrationTime = 0.03f; // seconds, at the blast of the smallest bomb

    void shake(float force); // 1: of the smallest bomb
    // What stands around so many cells is thrown back and springs home.
    void pushAway(Vec3 place, int radius, float force = 1);

    void onCreate() override;
    static void describe(Describe<BlastShow>&);

private:
    void onPreDestroy(const Ref<MagicCandyBlock>& bonus);
    void onBlast(const Blast& blast);

    void bomb(Vec3 place, float force, bool isBright);
    void dynamite(const Blast& blast);
    void powderCrate(const Blast& blast);
    void spreadFire(Vec3 place);
    void flashCells(Vec3 place, int radius);
    void heave();
    void leanTowards(Vec3 place, int radius);
    bool mayShine(float area);
    void later(double seconds, Action<> action) { Tween::call(node(), seconds, std::move(action)); }

    Ref<BonusEffects> effects_;
    Ref<GridShaker> shaker_;
    std::unique_ptr<BoardEffects> particles_;
    struct Light {
        double time; // game time
        float area;
    };
    std::vector<Light> lights_; // of blasts that still shine
};

}
