// A routine that was started on a component and gives a result: the last value that it yielded.
//
//   auto loading = StepletWithData(*this, bundles->loadAsset(name));
//   co_yield loading.steplet();
//   if (!loading.ex()) show(loading.result().as<Ref<Sprite>>());
//
// Copies stand for the same routine.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class StepletWithData {
public:
    StepletWithData() = default; // has ended, without a result
    StepletWithData(Scriptlet& owner, Steplet target);

    const Steplet& steplet() const { return steplet_; } // to wait for
    Value result() const { return ex() ? nullptr : target_.current(); }
    const std::exception* ex() const { return error_ ? error_->ex : nullptr; }

private:
    struct Caught {
        std::exception_ptr owner;
        const std::exception* ex = nullptr;
    };
    static Steplet run(Steplet target, std::shared_ptr<Caught> error);

    Steplet target_, steplet_;
    std::shared_ptr<Caught> error_;
};

}
