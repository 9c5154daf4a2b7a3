// A key that goes on as long as it is held, as in any text that somebody writes.
#pragma once

namespace engine {

enum class Key;

class HeldKey {
public:
    bool isPressed(Key key); // or held for a while; to be asked in each frame

private:
    Key held_{};
    double nextRepeat_ = 0;
};

}
