// The letters to come are there from the beginning, but transparent: no word jumps to the next row while it grows.
#pragma once

#include "dialogue/ui/text/TypewriterEffect.h"

namespace game {

class TransparentTypewriterEffect : public TypewriterEffect {
public:
    float charPerSecond = 60;
    static void describe(Describe<TransparentTypewriterEffect>&);

protected:
    float lettersPerSecond() const override { return charPerSecond; }
    std::string compose(const std::string& text, int letters) const override;
};

}
