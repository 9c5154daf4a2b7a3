// The bubble that somebody has of their own, below their node, for single remarks.
#pragma once

#include "dialogue/lines/Subtitle.h"

namespace game {

class IBarkUI {
public:
    virtual ~IBarkUI() = default;
    virtual void bark(std::shared_ptr<Subtitle> subtitle) = 0; // it goes by itself
    virtual bool isPlaying() const = 0;
};

}
