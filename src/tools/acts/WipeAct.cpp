/*
 * Asks Deletion to delete the player's progress, then leaves a steplet polling for the outcome.
 * Once the wipe has run, the game quits; a failure that comes first only logs a warning, and the
 * game goes on.
 */
#include "core/acts/Act.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/wipe/Wipe.h"
#include "engine/base/Awaited.h"
#include "engine/base/Describe.h"
#include "engine/device/Device.h"
#include "social/consent/Deletion.h"

namespace game {

namespace {

// The same deletion as the player's own, without its last window.
class WipeAct : public Act {
public:
    WipeAct() : Act("wipe", "forgets the player's progress, on the game server, too; then the game ends") {}
    std::string obstacle() const override { return D::i<Deletion>() ? "" : "the game hasn't started yet"; }
    void begin() override {
        Awaited<> failure;
        D::i<Deletion>()->begin(Deletion::What::Progress, failure);
        wiping_ = StepletRunner::immortalInstance()->runSteplet(quitAfterwards(failure));
    }
    // Stays endless until the steplet has either quit the game or logged the warning.
    int reaching() const override { return wiping_.isRunning() ? endless : 0; }
    static void describe(Describe<WipeAct>&);

private:
    // The Awaited is taken by value, because the steplet lives on after begin() and its local are
    // gone.
    static Steplet quitAfterwards(Awaited<> failure) {
        while (!Wipe::hasRunLast() && !failure.hasCome()) co_yield nullptr;
        // The wipe is asked first: if both have come, the game still quits.
        if (Wipe::hasRunLast())
            Device::quit();
        else
            Toast::logWithConsole("The game server didn't delete the progress; all is as before.",
                                  Toast::LogLevel::Warning, 4);
    }

    Steplet wiping_;
};

DESCRIBE(WipeAct) { d.base<Act>().creates<Act>(); }

}

}
