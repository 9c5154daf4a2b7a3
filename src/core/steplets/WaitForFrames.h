// Lets a routine wait for some frames, at least one. It may be yielded again.
#pragma once

namespace game {

class WaitForFrames {
public:
    explicit WaitForFrames(int frames);
    bool keepWaiting();

private:
    int waitTill_;
    int frameCount_ = 0;
};

}
