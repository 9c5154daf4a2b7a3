// Tells something and asks for nothing: its button ends it. An arrow points at what it is about beside the board.
#pragma once

#include "presentation/hints/ArrowHintPointer.h"
#include "presentation/hints/InGameHintBlob.h"

namespace game {

class RuxaMessageHintBlob : public InGameHintBlob {
public:
    Ref<ArrowHintPointer> arrow;

    void init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session,
              std::vector<Ref<SceneNode>> widgets) override;
    std::vector<Rect> pointers() const override;
    void hide() override;

    static void describe(Describe<RuxaMessageHintBlob>&);

protected:
    void point() override;
};

}
