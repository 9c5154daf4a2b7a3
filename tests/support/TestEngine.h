// A headless engine for tests, with the steps that they need.
#pragma once

#include "engine/Engine.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class TestEngine : public Engine {
public:
    explicit TestEngine(Options options = Options::test()) : Engine(std::move(options)) {}

    void frames(int count, double dt = 1 / 64.0) {
        for (int i = 0; i < count; ++i) step(dt);
    }
    // In frames of 1/64 s, which sum up exactly.
    void seconds(double seconds) { frames(int(std::ceil(seconds * 64))); }
};

}
