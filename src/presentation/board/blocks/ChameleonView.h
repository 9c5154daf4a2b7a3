#pragma once

#include "presentation/board/blocks/PhaseBlockView.h"

namespace game {

// Its tail has the colour that it gives next.
class ChameleonView : public PhaseBlockView {
public:
    Ref<SpriteRenderer> tail;

    void onFrame() override;
    static void describe(Describe<ChameleonView>&);
};

}
