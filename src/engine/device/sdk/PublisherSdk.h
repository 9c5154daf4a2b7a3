// The kit of the game's publisher, which starts the services that it has agreed on. This stand-in has none, and is ready at once.
#pragma once

#include "engine/base/Event.h"
#include "engine/device/sdk/LateAnswers.h"

namespace engine {

class PublisherSdk : protected LateAnswers {
public:
    virtual ~PublisherSdk() = default;
    // `initialized` follows in a later frame.
    virtual void start() {
        later([this] { initialized.raise(); });
    }

    virtual void stop() {} // with all that it has started

    Event<> initialized;
};

}
