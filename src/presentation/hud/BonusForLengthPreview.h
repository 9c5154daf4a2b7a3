// A light that flies over the board to where a bonus is about to appear.
//
//   BonusForLengthPreview::send(counter->position(), *position);
#pragma once

#include "level/board/CellPosition.h"

namespace game {

class BonusForLengthPreview : public Scriptlet {
public:
    static constexpr double stillness = 0.1, flight = 0.5; // seconds

    static void send(Vec3 from, const CellPosition& to);

    void setPropability(float propability); // that the bonus comes: the more, the less one sees through
    static float getBonusPreviewRendererAlpha(float propability);
    void flyTo(Vec3 position, double duration); // and away

    static void describe(Describe<BonusForLengthPreview>&);
};

}
