// Runs code on the main thread, from any thread. On the main thread itself it runs at once.
#pragma once

#include "core/game.h"
#include "engine/base/Workers.h"

#include <future>

namespace game {

class InGThreadInvoker {
public:
    // In the next frame. What it throws is logged.
    static void runInGThreadAsync(Action<> code) {
        if (Workers::isMainThread())
            code();
        else
            Workers::post(std::move(code));
    }

    // Waits for the result. What the code throws comes out here, and an error when the program ends before it ran.
    template<class Code> static std::invoke_result_t<Code&> runInGThread(Code code) {
        if (Workers::isMainThread()) return code();
        auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Code&>()>>(std::move(code));
        auto result = task->get_future();
        Workers::post([task = std::move(task)] { (*task)(); });
        return result.get();
    }
};

}
