// The letters to come are there from the beginning, in the colour of the ground.
#pragma once

#include "dialogue/spare/VexelUITypewriterEffect.h"

namespace game {

class ColorTypewriterEffect : public VexelUITypewriterEffect {
public:
    std::string showTextColor = "#442BA9", hideTextColor = "#FCE6CA";
    static void describe(Describe<ColorTypewriterEffect>&);

protected:
    std::string compose(const std::string& text, int letters) const override;
};

}
