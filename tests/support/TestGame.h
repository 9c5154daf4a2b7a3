// A test engine for game code: the services that a test registers, and the language that it chooses, end with it. Code
// that uses an object which is gone fails the test, though the game would only log it.
#pragma once

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Log.h"
#include "tests/support/TestEngine.h"

#include <filesystem>
#include <gtest/gtest.h>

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
        ComponentProvider::clear();
        Localization::reset();
        Log::received.remove(onLog_);
    }

private:
    static Action<std::string, std::string, Log::Level> listen() {
        Action<std::string, std::string, Log::Level> listener = [](const std::string& text,
                                                                   const std::string& stack, Log::Level) {
            if (text.starts_with("AbsentObject")) ADD_FAILURE() << text << "\n" << stack;
        };
        Log::received.add(listener);
        return listener;
    }
    const Action<std::string, std::string, Log::Level> onLog_ = listen();
};

}
