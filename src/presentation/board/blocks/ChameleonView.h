// Its tail has the colour that it gives next.
#pragma once

#include "presentation/board/blocks/PhaseBlockView.h"

namespace game {

class ChameleonView : public PhaseBlockView {
public:
    Ref<SpriteRenderer> tail;

    void onFrame() override;
    static void describe(Describe<ChameleonView>&);
};

}
