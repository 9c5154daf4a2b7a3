// A test engine for game code: the services that a test registers, and the language that it chooses, end with it.
#pragma once

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "tests/support/TestEngine.h"

namespace game {

class TestGame : public TestEngine {
public:
    using TestEngine::TestEngine;
    // With all that ships, as the build has packed it.
    static Options withContent() {
        Options options = Options::test();
        options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
        return options;
    }
    ~TestGame() {
        ComponentProvider::Clear();
        Localization::Reset();
    }
};

}
