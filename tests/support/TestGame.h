// A test engine for game code: the services that a test registers end with it.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "tests/support/TestEngine.h"

namespace game {

class TestGame : public TestEngine {
public:
    using TestEngine::TestEngine;
    ~TestGame() { ComponentProvider::Clear(); }
};

}
