// Does acts as the command line does, but without the pauses for who looks on. One that can't be done throws an Error.
#pragma once

#include "core/acts/ActScript.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

inline void playActs(TestEngine& engine, const std::string& text) {
    ActScript acts(Act::read(text), false);
    for (int frame = 0; frame < 6000 && !acts.isPlayed(); ++frame) {
        acts.play();
        engine.frames(1);
    }
    EXPECT_TRUE(acts.isPlayed()) << text << ": " << acts.rest();
}

}
