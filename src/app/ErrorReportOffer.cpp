/*
 * A start service whose steplet waits for a failure, then for a quiet moment, and opens the popup.
 * It ends there, so one start asks at most once.
 */
#include "app/ErrorReportOffer.h"

#include "app/focus/QuietMoment.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/StepletRunner.h"
#include "net/reports/CrashReporter.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ErrorReportOffer) { d.implements<IStartService>().creates<IStartService>(); }

void ErrorReportOffer::make() {
    // Checked before the steplet starts, because waitForFailure() uses the reporter without asking
    // whether it exists.
    if (!CustomBuildSettings::instance()->supportAddress.empty() && D::i<CrashReporter>())
        StepletRunner::immortalInstance()->runSteplet(waitForFailure());
}

Steplet ErrorReportOffer::waitForFailure() {
    while (!D::i<CrashReporter>()->hasFailed()) co_yield nullptr;
    co_yield QuietMoment();
    D::i<IPopupManager>()->openPopup("SendErrorMessagePopup");
}

}
