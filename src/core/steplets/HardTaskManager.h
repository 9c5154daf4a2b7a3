// Runs work that would hold up a frame beside the main thread:
//
//   HardTaskManager::runHardTask([text] { return parse(text); }, {this, &Loader::onParsed});
//
// The callback gets the result on the main thread, in a later frame. When the work throws, the error is logged and
// the callback isn't called. See Workers for what such work may touch.
#pragma once

#include "core/game.h"
#include "engine/base/Workers.h"

namespace game {

class HardTaskManager {
    template<class Result> struct Callback { using type = Action<Result>; };

public:
    template<class Work, class Result = std::invoke_result_t<Work&>>
    static Job runHardTask(Work work, std::type_identity_t<typename Callback<Result>::type> cb = {}) {
        return Workers::run(std::move(work), [cb = std::move(cb)](const auto& result) {
            if constexpr (std::is_void_v<Result>) {
                result.value();
                cb();
            } else {
                cb(result.value());
            }
        });
    }
};
template<> struct HardTaskManager::Callback<void> { using type = Action<>; };

}
