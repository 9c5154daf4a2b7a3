// An answer on a screen with animators. What isn't spoken stands in italics.
#pragma once

#include "dialogue/ui/screen/ResponseButton.h"

namespace game {

class VexelUIResponseButton : public ResponseButton {
public:
    void setFormattedText(const FormattedText& text) override;
    static void describe(Describe<VexelUIResponseButton>&);
};

}
