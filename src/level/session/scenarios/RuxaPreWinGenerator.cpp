/*
 * Splits the remaining seconds into bonuses of five seconds each and decides by a table how many
 * of them are bombs; the others are fireworks.
 */
#include "level/session/scenarios/RuxaPreWinGenerator.h"

namespace game {

RuxaPreWinGenerator::Bonuses RuxaPreWinGenerator::bonusesFor(int seconds) {
    int bonuses = seconds / secondsPerBonus, bombs = bombsAmong(bonuses);
    return {bombs, bonuses - bombs};
}

int RuxaPreWinGenerator::bombsAmong(int bonuses) {
    static constexpr std::array bombs{0, 1, 1, 1, 2, 2, 2, 3, 3, 3, 3, 3, 4, 4, 4, 5,  5,  5,
                                      5, 6, 6, 6, 7, 7, 7, 7, 8, 8, 8, 9, 9, 9, 9, 10, 10, 10};
    // Counts what lies beyond the table's last index, 35. For 40 bonuses it is 5, which gives 10 +
    // 0 + 1 + 1 = 12 bombs; each full seven adds two.
    int more = bonuses - int(bombs.size()) + 1;
    if (more <= 0) return bombs[size_t(bonuses)];
    return bombs.back() + more / 7 * 2 + (more % 7 >= 4) + (more % 7 >= 5);
}

}
