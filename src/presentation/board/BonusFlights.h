// What bonuses and special blocks send over the board: rockets, rays, blocks that are thrown, and mats that roll out.
#pragma once

#include "engine/motion/BezierPath.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class BonusFlights : public Scriptlet {
public:
    static const std::array<Colour, 6> colours; // of the rainbow

    void onCreate() override;
    static void describe(Describe<BonusFlights>&);

private:
    void onCombo(const Ref<CellPosition>& target, const Ref<CellPosition>& other, double);
    void onProjectile(const Projectile& projectile);
    void sendRocket(const Projectile& projectile);
    void sendRay(const Projectile& projectile);
    static Vec3 addRound(BezierPath& path, Vec3 middle, float angle);
    static void addWobble(BezierPath& path, Vec3 from, Vec3 to);
    void showTarget(Vec3 place);
    static void end(const Ref<SceneNode>& flying);
    void onTowel(const RollingTowel& towel);
    void carry(const Projectile& projectile);
    void charge(Block& block);

    std::unique_ptr<BoardEffects> particles_;
    size_t rays_ = 0;
    size_t twins_ = 0; // rockets of two that are still to come
};

}
