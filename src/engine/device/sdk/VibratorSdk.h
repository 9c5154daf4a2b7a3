// The motor that shakes the device. This stand-in has none and remembers the last call.
#pragma once

namespace engine {

class VibratorSdk {
public:
    virtual ~VibratorSdk() = default;
    virtual bool isThere() const { return false; }
    virtual void vibrate(int64_t milliseconds) { last = milliseconds; }
    virtual void cancel() { last = 0; }

    int64_t last = -1; // 0: cancelled, below: never called
};

}
