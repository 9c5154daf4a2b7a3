// What bonuses and special blocks send over the board: rockets, rays, blocks that are thrown, and mats that roll out.
#pragma once

#include "level/blocks/bonus/BonusEffects.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class BonusFlights : public Scriptlet {
public:
    static const std::array<Colour, 6> colours; // of the rainbow

    void onCreate() override;
    static void describe(Describe<BonusFlights>&);

private:
    void onProjectile(const Projectile& projectile);
    void onTowel(const RollingTowel& towel);
    void carry(const Projectile& projectile);
    void charge(Block& block);

    std::unique_ptr<BoardEffects> particles_;
    size_t rays_ = 0;
};

}
