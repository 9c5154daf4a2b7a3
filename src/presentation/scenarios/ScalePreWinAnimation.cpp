/*
 * Sorts the positions of the current sector into square rings around its middle, gives each ring a
 * delay and a duration, and scales the nodes to 0 accordingly. The base class hides its parts
 * first; the returned time covers both, so a caller can wait for the end.
 */
#include "presentation/scenarios/ScalePreWinAnimation.h"

#include "engine/motion/Tween.h"
#include "presentation/board/BoardView.h"

namespace game {

DESCRIBE(ScalePreWinAnimation) {
    d.base<BasePreWinAnimation>();
    d.field("timeToCell", &ScalePreWinAnimation::timeToCell);
    d.field("timeToWave", &ScalePreWinAnimation::timeToWave);
    d.field("isAcceleration", &ScalePreWinAnimation::isAcceleration);
    d.field("hideWaveSpeed", &ScalePreWinAnimation::hideWaveSpeed);
    d.field("hideWaveAcceleration", &ScalePreWinAnimation::hideWaveAcceleration);
    d.field("cellCollapseSpeed", &ScalePreWinAnimation::cellCollapseSpeed);
    d.field("cellCollapseAcceleration", &ScalePreWinAnimation::cellCollapseAcceleration);
}

// An even size has two middles, and the nearer one counts: of 8 places, 3 and 4 are both 0, and 2
// is 1. Of 9 places only 4 is 0. The larger of both distances makes the rings square.
int ScalePreWinAnimation::ringOf(int column, int row, int width, int height) {
    auto fromMiddle = [](int place, int size) {
        return std::min(std::abs(place - (size - 1) / 2), std::abs(place - size / 2));
    };
    return std::max(fromMiddle(column, width), fromMiddle(row, height));
}

std::vector<ScalePreWinAnimation::Ring> ScalePreWinAnimation::rings(int count) const {
    std::vector<Ring> rings;
    double wave = hideWaveSpeed, cell = cellCollapseSpeed, delay = 0;
    for (int ring = 0; ring < count; ++ring) {
        if (!isAcceleration) {
            rings.push_back({timeToWave * ring, timeToCell});
            continue;
        }
        // With the default values ring 0 gets delay 0 and 1/3 s, ring 1 gets delay 0.1 and 1/3.3
        // s. The cell speed must grow before the wave speed, since both use the time 1 / wave of
        // the step just made.
        rings.push_back({delay, 1 / cell});
        delay += 1 / wave;
        cell += cellCollapseAcceleration / wave;
        wave += hideWaveAcceleration / wave;
    }
    return rings;
}

double ScalePreWinAnimation::hideIngameParts() {
    double longest = BasePreWinAnimation::hideIngameParts();
    auto grid = InGameGrid::live();
    if (!grid) return longest;
    auto& sector = grid->currentSector();
    // More rings than needed, as ringOf stays within half the larger side; so the index below is
    // in range.
    auto times = rings(std::max(sector.width(), sector.height()));
    for (auto& position : sector.allCellPositionList()) {
        auto& ring = times[size_t(ringOf(position->currentSectorLocalCol, position->currentSectorLocalRow,
                                         sector.width(), sector.height()))];
        Tween::scale(position->node(), 0, ring.duration).delay(ring.delay).ease(Ease::InBack);
        longest = std::max(longest, ring.delay + ring.duration);
    }
    if (auto view = grid->node()->inParents<BoardView>()) view->fadeFrame(longest - timeToCell, timeToCell);
    return longest;
}

}
