// How the power of bonuses looks and sounds: what lights up, bursts, and what that does to the rest of the board.
// The larger the blast, the larger the show. BoardView puts it on its node.
#pragma once

#include "level/blocks/bonus/BonusEffects.h"
#include "presentation/board/BlastShow.h"
#include "presentation/looks/BoardEffects.h"
#include "presentation/looks/BoardVeil.h"

namespace game {

class VacuumBombBlock;

class BonusShow : public Scriptlet {
public:
    void startFirework(Vec3 middle, const std::vector<Colour>& colours); // a second before it goes off

    void onCreate() override;
    static void describe(Describe<BonusShow>&);

private:
    void onPreDestroy(const Ref<MagicCandyBlock>& bonus);
    void startVacuum(const VacuumBombBlock& vacuum);
    void onBlast(const Blast& blast);
    void onCombo(const Ref<CellPosition>& target, const Ref<CellPosition>& other, double seconds);
    void onLineBlast(const Line& line);

    void rainbow(Vec3 place);

    Ref<BonusEffects> effects_;
    Ref<BlastShow> blasts_;
    Ref<SceneNode> home_;
    Ref<BoardVeil> veil_;
    std::unique_ptr<BoardEffects> particles_;
    bool isRainbow_ = false; // the next blast is that of two multicolour blocks
};

}
