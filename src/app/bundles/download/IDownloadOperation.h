// One attempt to get a bundle onto the device. It ends with the object.
#pragma once

#include "core/util/IAwaitable.h"

namespace game {

class IDownloadOperation : public IAwaitable {
public:
    // Bytes. The total is 0 as long as it isn't known.
    virtual double progress() const = 0;
    virtual double total() const = 0;
    // Its last value is true when the bundle is there, and whole.
    Steplet execute() override = 0;
    virtual void tryCancel() = 0;
};

}
