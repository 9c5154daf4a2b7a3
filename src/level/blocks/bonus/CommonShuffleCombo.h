// What a swap with a bonus sets off. BaseShuffleComboFactoryController makes it; it holds the positions that it works on
// until it has ended.
#pragma once

#include "level/blocks/bonus/BonusEffects.h"

namespace game {

enum class ComboEffectType {
    alone,   // the target goes off as always
    both,    // so does the other one
    blast,   // both join in one large blast
    rockets, // both send rockets, which carry a blast along
    rays, // the target reaches for every block of a colour. A bonus beside it makes them bonuses of its kind first
};

struct ComboRule {
    std::string_view target, other; // views; "colour" any that matches, "any" whatever can be swapped
    ComboEffectType effect;
    int radius = 0; // -1: the whole sector
    int rockets = 0;
};

class CommonShuffleCombo : public std::enable_shared_from_this<CommonShuffleCombo> {
public:
    static constexpr double stillness = 0.3; // seconds before two that join
    static constexpr double waveDelay = 0.1; // between the rings when the whole sector goes
    static constexpr double aim = 0.1, spawnDuration = 1, projectileFlightTime = 0.4; // of rays
    static constexpr double burstDelay = 0.09; // between bonuses that a ray has made

    CommonShuffleCombo(const ComboRule& rule, Ref<CellPosition> targetCellPos,
                       Ref<CellPosition> otherCellPos);

    bool isOfTwo() const { // they join
        return rule_.effect != ComboEffectType::alone && rule_.effect != ComboEffectType::both;
    }
    void removeCellPositions(const CellPositions& positions); // others see to these. Before Activate
    void activate();

    Event<> comboCompleted;

private:
    Steplet run();
    Steplet reachAll();
    Steplet reach(Ref<CellPosition> position);
    void consume(CellPosition& position);
    bool laysMat() const; // a mat under either of the two is enough

    const ComboRule& rule_;
    Ref<CellPosition> targetCellPos_, otherCellPos_;
    CellPositions targets_;                     // of rays
    std::shared_ptr<const BlockModel> becomes_; // what rays make of them
    Ref<BonusEffects> effects_;
};

}
