/*
 * Runs the target inside a second routine, which keeps a std::exception instead of letting it out.
 */
#include "core/steplets/StepletWithData.h"

namespace game {

// The error record is shared with the routine, so a failure after construction still shows here
// and in copies.
StepletWithData::StepletWithData(Scriptlet& owner, Steplet target)
    : target_(std::move(target)), error_(std::make_shared<Caught>()) {
    steplet_ = owner.startSteplet(run(target_, error_));
}

Steplet StepletWithData::run(Steplet target, std::shared_ptr<Caught> error) {
    try {
        co_yield target;
    } catch (const std::exception& ex) {
        *error = {std::current_exception(), &ex};
    }
}

}
