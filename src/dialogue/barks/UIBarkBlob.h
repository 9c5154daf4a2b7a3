// A speech bubble that is as large as its text.
#pragma once

#include "dialogue/barks/AbstractBarkBlob.h"
#include "dialogue/barks/BubbleWidget.h"
#include "engine/ui/Label.h"

namespace game {

class UIBarkBlob : public AbstractBarkBlob {
public:
    Ref<BubbleWidget> bubble;
    Ref<Label> label;
    Vec2 padding{52, 40}; // around the text, in all

    void hide() override { bubble->disappear(); }
    static void describe(Describe<UIBarkBlob>&);

protected:
    void setupBlob() override;
    double appearAnimDuration() const override { return bubble->appearDuration(); }
};

}
